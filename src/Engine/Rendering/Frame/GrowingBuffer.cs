/*
 * Items fill one array, which a larger one replaces when full; clearing keeps the array for the
 * next filling.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>An array that is filled anew each frame and keeps its memory in between.</summary>
internal struct GrowingBuffer<T>()
{
    private T[] _items = [];

    public int Count { get; private set; }

    public readonly Span<T> Items => _items.AsSpan(0, Count);

    /// <summary>
    /// Growth swaps the array, so a reference or span taken before it no longer reaches the buffer.
    /// </summary>
    public readonly ref T this[int index] => ref _items[index];

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Add(in T item)
    {
        if (Count == _items.Length)
            Grow(1);
        _items[Count] = item;
        return Count++;
    }

    /// <summary>Room for more items, holding whatever was there before.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Span<T> Append(int count)
    {
        if (Count + count > _items.Length)
            Grow(count);
        var room = _items.AsSpan(Count, count);
        Count += count;
        return room;
    }

    public void Clear()
    {
        // Drops references so the collector can free their objects; this must precede the reset,
        // since Items spans Count.
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            Items.Clear();
        Count = 0;
    }

    private void Grow(int more)
    {
        // With 16 items in a full 16, 100 more give max(116, 32) = 116.
        var larger = GC.AllocateUninitializedArray<T>(Math.Max(Count + more, Math.Max(16, _items.Length * 2)));
        Items.CopyTo(larger);
        _items = larger;
    }
}
