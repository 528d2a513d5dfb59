namespace Client;

public enum ELandObjFuncType
{
    None,
    Refresh,
    Repos,
    LevelUI,
}

/// <summary>A piece of presentation that hangs on a node and goes with it. The map's loader does without them.</summary>
public abstract class LandObjFuncBase(LandObjNodeBase node, ELandObjFuncType type)
{
    public readonly LandObjNodeBase Node = node;
    public readonly ELandObjFuncType eType = type;

    public virtual void DoFunc()
    {
    }

    /// <summary>Fits the event of a <see cref="ReValue{T}"/>.</summary>
    public abstract void OnDirty<T>(T value, T before);

    public void Dispose() => OnDispose();

    protected virtual void OnDispose()
    {
    }
}
