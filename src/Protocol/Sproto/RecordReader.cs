/*
 * Reads one encoded record from a span: a 16-bit count, that many 16-bit header entries, then the
 * data blocks, each behind a 32-bit length. The caller calls Next until it returns false and, for
 * a tag it wants, the Read method that fits the field's type. Next leaves the current field in
 * shared state, as a small number from the entry itself or as a block cut from the data, and the
 * Read methods only look at that state. A nested record gets its own reader, one level deeper.
 */
using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Protocol;

/// <summary>Walks the fields of one encoded record. A field that nobody reads is thereby skipped.</summary>
public ref struct RecordReader
{
    private const int EntrySize = 2;
    private const int LengthSize = 4;
    /// <summary>
    /// What entry 0 decodes to, as (0 / 2) - 1. It marks a value that lies in a data block; inline
    /// values start at 0.
    /// </summary>
    private const int NotInline = -1;

    private readonly int _length;
    private readonly int _depth;
    private ReadOnlySpan<byte> _entries;
    private ReadOnlySpan<byte> _rest;
    /// <summary>
    /// Next raises this before using it, so a first entry that is even belongs to tag 0.
    /// </summary>
    private long _tag = -1;
    private int _inline;
    private ReadOnlySpan<byte> _data;

    internal RecordReader(ReadOnlySpan<byte> bytes, int depth)
    {
        if (depth > SprotoRecord.MaxDepth)
            throw new SprotoException("records are nested too deeply.");
        // The count leaves out its own two bytes, hence 1 + count: three entries need at least 8
        // bytes.
        if (!TryReadUInt16LittleEndian(bytes, out var count) || bytes.Length < EntrySize * (1 + count))
            throw new SprotoException("invalid decode header.");

        _length = bytes.Length;
        _depth = depth;
        _entries = bytes.Slice(EntrySize, EntrySize * count);
        _rest = bytes[(EntrySize * (1 + count))..];
    }

    /// <summary>
    /// Blocks are cut only as Next reaches them, so this covers the whole record only once Next has
    /// returned false.
    /// </summary>
    internal readonly int Consumed => _length - _rest.Length;

    private readonly ReadOnlySpan<byte> Data => _inline == NotInline ? _data : throw new SprotoException("invalid data value.");

    private readonly ReadOnlySpan<byte> ArrayData => _inline == NotInline ? _data : throw new SprotoException("invalid array value.");

    /// <summary>Moves to the next field and gives its tag; false at the end of the header.</summary>
    public bool Next(out long tag)
    {
        while (!_entries.IsEmpty)
        {
            int entry = ReadUInt16LittleEndian(_entries);
            _entries = _entries[EntrySize..];
            _tag++;
            if (entry % 2 == 1)
            {
                // An odd entry is no field but a gap: after tag 0, entry 5 gives 0 + 1 + 2 = 3,
                // and the next field gets tag 4.
                _tag += entry / 2;
                continue;
            }

            _inline = (entry / 2) - 1;
            // Cut even if the caller ignores the field, or the next block would be read from the
            // wrong place.
            if (_inline == NotInline)
                _data = CutBlock(ref _rest, "invalid pos.", "invalid pos.");
            tag = _tag;
            return true;
        }

        tag = -1;
        return false;
    }

    public readonly long ReadInteger()
    {
        if (_inline != NotInline)
            return _inline;
        if (_data.Length is not (sizeof(int) or sizeof(long)))
            throw new SprotoException($"read invalid integer size ({_data.Length})");
        return ToInteger(_data);
    }

    public readonly bool ReadBoolean() => _inline != NotInline ? _inline != 0 : throw new SprotoException("read invalid boolean.");

    public readonly string ReadString() => Encoding.UTF8.GetString(Data);

    public readonly byte[] ReadBinary() => Data.ToArray();

    public readonly T ReadRecord<T>() where T : SprotoRecord, new() => ToRecord<T>(Data);

    public readonly List<long> ReadIntegers()
    {
        var data = ArrayData;
        if (data.IsEmpty)
            return [];

        // The first byte is the width of all the values: a block of 9 bytes that begins with 4
        // holds two.
        int width = data[0];
        data = data[1..];
        if (width is not (sizeof(int) or sizeof(long)))
            throw new SprotoException($"error intlen({width})");
        if (data.Length % width != 0)
            throw new SprotoException($"error array size({data.Length})@sizeof(Uint{width * 8})");

        var values = new List<long>(data.Length / width);
        for (; !data.IsEmpty; data = data[width..])
            values.Add(ToInteger(data[..width]));
        return values;
    }

    public readonly List<string> ReadStrings()
    {
        var values = new List<string>();
        var data = ArrayData;
        while (!data.IsEmpty)
            values.Add(Encoding.UTF8.GetString(CutElement(ref data)));
        return values;
    }

    public readonly List<T> ReadRecords<T>() where T : SprotoRecord, new()
    {
        var values = new List<T>();
        var data = ArrayData;
        while (!data.IsEmpty)
            values.Add(ToRecord<T>(CutElement(ref data)));
        return values;
    }

    /// <summary>
    /// Keys are not stored apart: keyOf takes them from the decoded elements. A repeated key fails
    /// instead of replacing the earlier element.
    /// </summary>
    public readonly Dictionary<long, T> ReadMap<T>(Func<T, long> keyOf) where T : SprotoRecord, new()
    {
        var values = new Dictionary<long, T>();
        var data = ArrayData;
        while (!data.IsEmpty)
        {
            var value = ToRecord<T>(CutElement(ref data));
            if (!values.TryAdd(keyOf(value), value))
                throw new SprotoException($"two elements of a map have the key {keyOf(value)}.");
        }

        return values;
    }

    /// <summary>
    /// Calls decode, not Decode, so a failure passes up to the outermost Decode, which clears its
    /// record. The depth limit is checked by the new reader.
    /// </summary>
    private readonly T ToRecord<T>(ReadOnlySpan<byte> bytes) where T : SprotoRecord, new()
    {
        var reader = new RecordReader(bytes, _depth + 1);
        var record = new T();
        record.decode(ref reader);
        return record;
    }

    /// <summary>
    /// Both widths are signed: four bytes of 0xFF give -1.
    /// </summary>
    private static long ToInteger(ReadOnlySpan<byte> bytes) =>
        bytes.Length == sizeof(int) ? ReadInt32LittleEndian(bytes) : ReadInt64LittleEndian(bytes);

    private static ReadOnlySpan<byte> CutElement(scoped ref ReadOnlySpan<byte> bytes) =>
        CutBlock(ref bytes, "error array size.", "error array object.");

    /// <summary>Takes a 32-bit length and that many bytes off the front.</summary>
    private static ReadOnlySpan<byte> CutBlock(scoped ref ReadOnlySpan<byte> bytes, string noLength, string tooLong)
    {
        if (!TryReadUInt32LittleEndian(bytes, out var length))
            throw new SprotoException(noLength);
        // Compared as long, so a length above int.MaxValue is refused here and the cast below
        // cannot overflow.
        if (length > bytes.Length - LengthSize)
            throw new SprotoException(tooLong);

        var block = bytes.Slice(LengthSize, (int)length);
        bytes = bytes[(LengthSize + block.Length)..];
        return block;
    }
}
