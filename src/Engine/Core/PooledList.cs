namespace Engine;

/// <summary>A list borrowed for the length of a <c>using</c>, for snapshots that must not allocate. Main thread only.</summary>
public readonly struct PooledList<T> : IDisposable
{
    private static readonly Stack<List<T>> s_free = new();

    private readonly List<T> _list;

    internal PooledList(out List<T> list) => _list = list = s_free.TryPop(out var free) ? free : [];

    public void Dispose()
    {
        _list.Clear();
        s_free.Push(_list);
    }
}

/// <summary>Lends lists: <c>using var _ = PooledList.Rent(out List&lt;Hit&gt; hits);</c></summary>
public static class PooledList
{
    public static PooledList<T> Rent<T>(out List<T> list) => new(out list);
}
