namespace Engine;

/// <summary>Refers to one use of an object: once that is destroyed or back in its pool, the handle is missing for good.</summary>
public readonly struct Handle(EngineObject? target)
{
    private readonly int _spawnNumber = target?.SpawnNumber ?? 0;

    public bool IsMissing => target.IsMissing() || target.SpawnNumber != _spawnNumber;

    /// <summary>True if the handle was made for an object and that has gone. Work without an owner never ends this way.</summary>
    public bool HasEnded => target != null && IsMissing;

    /// <summary>The object, or null when missing.</summary>
    public EngineObject? Target => IsMissing ? null : target;

    public T? As<T>() where T : EngineObject => Target as T;
}
