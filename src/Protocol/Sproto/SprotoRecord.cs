namespace Protocol;

/// <summary>The base of the classes generated from the record schema: it knows which of their fields are present.</summary>
public abstract class SprotoRecord
{
    /// <summary>How deep records may nest. Some hold their own kind, so neither bytes nor objects end by themselves.</summary>
    public const int MaxDepth = 64;

    // One bit a field, by its position in tag order. The generator refuses a record with more fields than fit.
    private UInt128 _present;

    /// <summary>The protocol's tag for its request and its response, -1 for any other record.</summary>
    public virtual int Tag() => -1;

    /// <summary>Appends the present fields, unpacked, and returns the number of bytes written.</summary>
    public abstract int encode(RecordStream stream);

    public byte[] encode()
    {
        var stream = new RecordStream();
        encode(stream);
        return stream.Written.ToArray();
    }

    /// <summary>Reads unpacked bytes into this record and returns how many it took. After a failure no field is present.</summary>
    public int Decode(ReadOnlySpan<byte> bytes)
    {
        Clear();
        try
        {
            var reader = new RecordReader(bytes, 0);
            decode(ref reader);
            return reader.Consumed;
        }
        catch (SprotoException)
        {
            Clear();
            throw;
        }
    }

    /// <summary>Makes every field absent. The values stay.</summary>
    public void Clear() => _present = 0;

    protected internal abstract void decode(ref RecordReader reader);

    protected bool IsPresent(int position) => (_present & (UInt128.One << position)) != 0;

    protected void SetPresent(int position, bool present)
    {
        var bit = UInt128.One << position;
        _present = present ? _present | bit : _present & ~bit;
    }
}
