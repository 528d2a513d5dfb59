using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A <see cref="GrowingBuffer{T}"/> of megabytes. It lies outside the heap, where the system lets it grow in place: taking up as much fresh
/// memory again and copying everything there would stall the frame in which the view widens.
/// </summary>
internal sealed unsafe class NativeBuffer<T> where T : unmanaged
{
    private const int LeastCapacity = 1024;

    private T* _items;
    private int _capacity;

    ~NativeBuffer() => NativeMemory.Free(_items);

    public int Count { get; private set; }

    public Span<T> Items => new(_items, Count);

    /// <summary>Room for more items, holding whatever was there before.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Span<T> Append(int count)
    {
        if (Count + count > _capacity)
            Grow(count);
        var room = new Span<T>(_items + Count, count);
        Count += count;
        return room;
    }

    public void Clear() => Count = 0;

    private void Grow(int more)
    {
        var capacity = Math.Max(Count + more, Math.Max(LeastCapacity, _capacity * 2));
        _items = (T*)NativeMemory.Realloc(_items, (nuint)capacity * (nuint)sizeof(T));
        _capacity = capacity;
    }
}
