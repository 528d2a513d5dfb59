namespace Client;

/// <summary>The object pools by name. A pool's name is, as a rule, the name of its template.</summary>
public sealed class ObjectPoolMgr
{
    public const int m_default_max_spawn_number = 9999;

    /// <summary>Real seconds after its last return at which a pool that has not spawned since is emptied.</summary>
    public const float m_clean_pool_time = 60;

    private static readonly ObjectPoolMgr s_instance = new();

    private readonly Dictionary<string, ObjectPool> m_poolList = [];

    private ObjectPoolMgr()
    {
    }

    /// <summary>The parent of the idle objects.</summary>
    public SceneObject? m_handler { get; set; }

    public static ObjectPoolMgr GetInstance() => s_instance;

    /// <summary>The pool of that name, made if there is none.</summary>
    public ObjectPool GetPool(string name) => m_poolList.TryGetValue(name, out var pool) ? pool : m_poolList[name] = new ObjectPool(name);

    public void SetDontClean(string name) => GetPool(name).SetDontClear(true);

    public void SetForceFill(string name, bool forceFill) => GetPool(name).SetForceFill(forceFill);

    public void ClearPool(string name)
    {
        if (m_poolList.Remove(name, out var pool))
            pool.Clear();
    }

    public void ClearAllPool()
    {
        foreach (var name in m_poolList.Keys.ToArray())
            ClearPool(name);
    }

    public void TryCleanPool()
    {
        using var _ = PooledList.Rent(out List<ObjectPool> pools);
        pools.AddRange(m_poolList.Values);
        foreach (var pool in pools)
            pool.TryClean();
    }
}
