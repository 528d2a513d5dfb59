namespace Protocol;

/// <summary>The growing buffer that records are encoded into.</summary>
public sealed class RecordStream
{
    private const int RefusedCapacity = 16 * 1024 * 1024;

    private byte[] _buffer = new byte[128];

    public int Position { get; internal set; }

    /// <summary>Valid until the next write.</summary>
    public Span<byte> Written => _buffer.AsSpan(0, Position);

    /// <summary>How many records are open around the one being written.</summary>
    internal int Depth { get; set; }

    /// <summary>Moves on by so many bytes and returns them to be filled.</summary>
    internal Span<byte> Take(int count)
    {
        var end = (long)Position + count;
        var capacity = _buffer.Length;
        while (capacity < end)
        {
            capacity *= 2;
            if (capacity >= RefusedCapacity)
                throw new SprotoException($"object is too large (>{RefusedCapacity})");
        }

        Array.Resize(ref _buffer, capacity);
        Position += count;
        return _buffer.AsSpan(Position - count, count);
    }
}
