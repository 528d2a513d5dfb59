using System.Numerics;

namespace Client;

/// <summary>Entities, which are only ids, and the components that they have. Ids count from 0, and no entity is ever removed.</summary>
public sealed class EcsWorld
{
    private static int s_kinds;

    private Pool?[] m_pools = [];
    private ulong[] m_kinds = new ulong[64];

    public int Count { get; private set; }

    internal ReadOnlySpan<ulong> Kinds => m_kinds.AsSpan(0, Count);

    public EcsEntity NewEntity()
    {
        if (Count == m_kinds.Length)
            Array.Resize(ref m_kinds, Count * 2);
        return new EcsEntity(this, Count++);
    }

    internal static ulong BitOf<T>() where T : struct => 1ul << Kind<T>.Index;

    internal bool Has<T>(int id) where T : struct => (m_kinds[id] & BitOf<T>()) != 0;

    /// <summary>Adds the component, zeroed, if it is missing. The reference ends with the next component of this kind that is added.</summary>
    internal ref T Get<T>(int id) where T : struct
    {
        var pool = PoolOf<T>();
        if (id >= pool.Values.Length)
            Array.Resize(ref pool.Values, m_kinds.Length);
        if (!Has<T>(id))
            pool.Values[id] = default;
        m_kinds[id] |= BitOf<T>();
        return ref pool.Values[id];
    }

    internal void Remove<T>(int id) where T : struct => m_kinds[id] &= ~BitOf<T>();

    private Pool<T> PoolOf<T>() where T : struct
    {
        var index = Kind<T>.Index;
        if (index >= m_pools.Length)
            Array.Resize(ref m_pools, (int)BitOperations.RoundUpToPowerOf2((uint)index + 1));
        return (Pool<T>)(m_pools[index] ??= new Pool<T>());
    }

    private static class Kind<T>
    {
        public static readonly int Index = s_kinds++;
    }

    private abstract class Pool;

    private sealed class Pool<T> : Pool
    {
        public T[] Values = [];
    }
}
