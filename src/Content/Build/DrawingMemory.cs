using System.Runtime.InteropServices;

namespace Content;

/// <summary>
/// What a drawing needs only while it is at work. It is given back at once, where the collector would let hundreds of megabytes lie; and a
/// drawing waits until there is room, so that the build needs no more memory with more cores.
/// </summary>
internal sealed unsafe class DrawingMemory : IDisposable
{
    /// <summary>The bytes of all drawings at work. A single one may have more.</summary>
    private const long Most = 320_000_000;

    private static readonly object s_queue = new();
    private static long s_taken, s_lastTicket, s_admitted;

    private readonly long _size;
    private byte* _next;
    private byte* _start;

    public DrawingMemory(long size)
    {
        _size = size;
        lock (s_queue)
        {
            // In the order of coming, or a large one would wait until all the small ones are done.
            var ticket = ++s_lastTicket;
            while (ticket != s_admitted + 1 || (s_taken > 0 && s_taken + size > Most))
                Monitor.Wait(s_queue);
            s_admitted = ticket;
            s_taken += size;
            Monitor.PulseAll(s_queue);
        }

        _start = _next = (byte*)NativeMemory.AllocZeroed((nuint)size);
    }

    /// <summary>The next part of the memory, all zeros.</summary>
    public Part<T> Take<T>(int length) where T : unmanaged
    {
        var part = _next;
        _next += (long)length * sizeof(T);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(_next - _start, _size, nameof(length));
        return new Part<T>((T*)part, length);
    }

    public void Dispose()
    {
        if (_start == null)
            return;
        NativeMemory.Free(_start);
        _start = null;
        lock (s_queue)
        {
            s_taken -= _size;
            Monitor.PulseAll(s_queue);
        }
    }

    /// <summary>An array in this memory, which must not be used after it.</summary>
    public readonly struct Part<T>(T* start, int length) where T : unmanaged
    {
        public Span<T> Span => new(start, length);

        public ref T this[int index]
        {
            get
            {
                if ((uint)index >= (uint)length)
                    throw new IndexOutOfRangeException();
                return ref start[index];
            }
        }
    }
}
