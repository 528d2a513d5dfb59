/*
 * Appends one record to a RecordStream in the layout that RecordReader walks. The constructor
 * reserves the header, each Write puts an entry there and any data block at the stream's end, and
 * Close moves the data down over the unused header room. Close must therefore run once, after the
 * last field and before anything else is appended. Nested records go into the same stream, and
 * their length is filled in afterwards.
 */
using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Protocol;

/// <summary>Encodes one record: a count, that many 16-bit header entries, then the data parts. Fields come in tag order.</summary>
public ref struct RecordWriter
{
    private const int EntrySize = 2;
    private const int LengthSize = 4;
    /// <summary>
    /// One more, doubled, is 0xFFFE, the greatest even number that fits an entry.
    /// </summary>
    private const int LargestInlineValue = 0x7FFE;

    private readonly RecordStream _stream;
    private readonly int _start;
    private readonly int _dataStart;
    private int _entries;
    private int _lastTag = -1;

    /// <summary>Reserves room for the longest header that the record can need; <see cref="Close"/> gives back what is left.</summary>
    public RecordWriter(RecordStream stream, int maxFieldCount)
    {
        _stream = stream;
        _start = stream.Position;
        // Entries that skip tags need room too: tags 0 and 4 take three entries.
        stream.Take(EntrySize * (1 + maxFieldCount));
        _dataStart = stream.Position;
    }

    /// <summary>
    /// Always inline, as entry 2 or 4, which is the form that ReadBoolean accepts.
    /// </summary>
    public void Write(int tag, bool value) => Write(tag, value ? 1L : 0L);

    public void Write(int tag, long value)
    {
        if (value is >= 0 and <= LargestInlineValue)
        {
            // Adding 1 keeps entry 0 free to mean that a block follows: 0 becomes 2, and 3 becomes
            // 8.
            AddField(tag, ((int)value + 1) * 2);
            return;
        }

        AddField(tag, 0);
        var width = WidthOf(value);
        PutInteger(TakeBlock(width), value);
    }

    public void Write(int tag, string? value)
    {
        AddField(tag, 0);
        PutText(tag, value);
    }

    public void Write(int tag, byte[]? value)
    {
        AddField(tag, 0);
        // Required is evaluated before the length, so null ends in a SprotoException.
        Required(tag, value).CopyTo(TakeBlock(value!.Length));
    }

    public void Write(int tag, SprotoRecord? value)
    {
        AddField(tag, 0);
        PutRecord(tag, value);
    }

    public void Write(int tag, List<long>? values)
    {
        // A null or empty list gets no entry, so a reader finds the field absent.
        if (values is not { Count: > 0 })
            return;

        AddField(tag, 0);
        // The widest value sets the width for all: 1 and 3000000000 take 8 bytes each, a block of
        // 17 with the width byte.
        var width = values.Max(WidthOf);
        var block = OpenBlock();
        _stream.Take(1)[0] = (byte)width;
        foreach (var value in values)
            PutInteger(_stream.Take(width), value);
        CloseBlock(block);
    }

    public void Write(int tag, List<string>? values)
    {
        if (values is not { Count: > 0 })
            return;

        AddField(tag, 0);
        var block = OpenBlock();
        foreach (var value in values)
            PutText(tag, value);
        CloseBlock(block);
    }

    /// <summary>Writes a list of records or the values of a map.</summary>
    public void Write(int tag, IReadOnlyCollection<SprotoRecord>? values)
    {
        if (values is not { Count: > 0 })
            return;

        AddField(tag, 0);
        var block = OpenBlock();
        foreach (var value in values)
            PutRecord(tag, value);
        CloseBlock(block);
    }

    /// <summary>Ends the record and returns its length.</summary>
    public readonly int Close()
    {
        var written = _stream.Written;
        var headerEnd = _start + (EntrySize * (1 + _entries));
        WriteUInt16LittleEndian(written[_start..], (ushort)_entries);
        // With room for 4 entries and 2 used, the data moves from offset 10 to 6 and Position
        // drops by 4. CopyTo handles the overlap.
        written[_dataStart..].CopyTo(written[headerEnd..]);
        _stream.Position -= _dataStart - headerEnd;
        return _stream.Position - _start;
    }

    private void AddField(int tag, int entry)
    {
        // After tag 0, tag 4 skips three, written as 2 * 3 - 1 = 5. Tags must rise strictly,
        // because the reader counts upwards and would take a repeated tag for the next one.
        var skipped = tag - _lastTag - 1;
        if (skipped > 0)
            AddEntry((2L * skipped) - 1);
        AddEntry(entry);
        _lastTag = tag;
    }

    private void AddEntry(long entry)
    {
        if (entry > ushort.MaxValue)
            throw new SprotoException("tag is too big.");

        _entries++;
        // Slot 0 is kept for the count, so the first entry goes into slot 1. The range ends at
        // _dataStart, so an entry beyond the reserved room throws instead of overwriting data.
        WriteUInt16LittleEndian(_stream.Written[(_start + (EntrySize * _entries)).._dataStart], (ushort)entry);
    }

    private readonly void PutText(int tag, string? text) =>
        Encoding.UTF8.GetBytes(text, TakeBlock(Encoding.UTF8.GetByteCount(Required(tag, text))));

    private readonly void PutRecord(int tag, SprotoRecord? record)
    {
        // The nested writers share the stream's depth, so an object that contains itself ends
        // here. The reader allows the same number of levels.
        if (_stream.Depth == SprotoRecord.MaxDepth)
            throw new SprotoException("records are nested too deeply.");

        var block = OpenBlock();
        _stream.Depth++;
        Required(tag, record).encode(_stream);
        _stream.Depth--;
        CloseBlock(block);
    }

    private readonly Span<byte> TakeBlock(int length)
    {
        // Filled in before the second Take, which may replace the buffer and leave this span on
        // the old one.
        WriteInt32LittleEndian(_stream.Take(LengthSize), length);
        return _stream.Take(length);
    }

    /// <summary>
    /// Returns the position after the length, not a span, since the buffer may be replaced before
    /// CloseBlock.
    /// </summary>
    private readonly int OpenBlock()
    {
        _stream.Take(LengthSize);
        return _stream.Position;
    }

    private readonly void CloseBlock(int block) =>
        WriteInt32LittleEndian(_stream.Written[(block - LengthSize)..], _stream.Position - block);

    private static int WidthOf(long value) => value is >= int.MinValue and <= int.MaxValue ? sizeof(int) : sizeof(long);

    private static void PutInteger(Span<byte> room, long value)
    {
        if (room.Length == sizeof(int))
            WriteInt32LittleEndian(room, (int)value);
        else
            WriteInt64LittleEndian(room, value);
    }

    private static T Required<T>(int tag, T? value) where T : class =>
        value ?? throw new SprotoException($"the field of tag {tag} is present and holds nothing.");
}
