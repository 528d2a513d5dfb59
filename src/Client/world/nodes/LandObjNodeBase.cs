namespace Client;

/// <summary>One entity in the registry: its data, and the functions that show it.</summary>
public abstract class LandObjNodeBase(LandObjDataBase data)
{
    public readonly LandObjDataBase NodeData = data;

    public List<LandObjFuncBase> lstFuncs => field ??= [];

    public LandObjDataBase GetData() => NodeData;

    /// <summary>The entity leaves the registry. Its scene object is the loader's to destroy.</summary>
    public virtual void Dispose()
    {
        foreach (var function in lstFuncs)
            function.Dispose();
        NodeData.LoadStatus = LandObjLoadStatus.Removed;
    }
}

public abstract class LandObjNodeBase<T>() : LandObjNodeBase(new T()) where T : LandObjDataBase, new()
{
    public T tNodeData => (T)NodeData;
}
