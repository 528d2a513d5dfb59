using System.Buffers.Binary;
using System.Text;

namespace Tables;

/// <summary>Which columns find a row. The numbers are stored in table files.</summary>
public enum KeyKind
{
    OneColumn = 0,
    TwoColumns = 1,
}

/// <summary>The format of a table file: an optional header with the key kind, a pool of texts, and rows of indices into the pool.</summary>
public static class TableFile
{
    public const string Version = "version:1.0";

    private static readonly byte[] s_header = Encoding.ASCII.GetBytes(Version);

    /// <summary>The table in an unscrambled file; null for no bytes and for an unknown key kind.</summary>
    public static ITable<T>? Load<T>(byte[]? bytes, string tableName)
        where T : class
    {
        if (bytes == null || bytes.Length == 0)
            return null;

        var keys = ReadHeader(bytes, out var start);
        TableBase<T>? table = keys switch
        {
            KeyKind.OneColumn => new TableBinarySignleKey<T>(tableName),
            KeyKind.TwoColumns => new TableBinaryDoubleKey<T>(tableName),
            _ => null,
        };
        table?.LoadTable(bytes, start);
        return table;
    }

    /// <summary>The key kind of an unscrambled file, and where its body starts.</summary>
    public static KeyKind ReadHeader(ReadOnlySpan<byte> bytes, out int bodyStart)
    {
        bodyStart = 0;
        if (bytes.Length < s_header.Length)
            throw Damaged();
        if (!bytes.StartsWith(s_header))
            return KeyKind.OneColumn;

        bodyStart = s_header.Length + sizeof(int);
        bytes = bytes[s_header.Length..];
        return (KeyKind)TakeInt32(ref bytes);
    }

    /// <summary>The rows of a body. Equal cells are one string.</summary>
    /// <exception cref="InvalidDataException">The body ends too early or points outside its pool.</exception>
    public static string[][] ReadRows(ReadOnlySpan<byte> body)
    {
        var pool = new string[Bounded(TakeInt32(ref body), sizeof(ushort), body)];
        for (var i = 0; i < pool.Length; i++)
            pool[i] = Encoding.UTF8.GetString(Take(ref body, TakeUInt16(ref body)));

        var rowCount = TakeInt32(ref body);
        var columns = TakeUInt16(ref body);
        if (columns == 0 && rowCount is < 0 or > ushort.MaxValue)
            throw Damaged();

        var rows = new string[Bounded(rowCount, columns * sizeof(int), body)][];
        for (var row = 0; row < rows.Length; row++)
        {
            var cells = rows[row] = new string[columns];
            for (var column = 0; column < cells.Length; column++)
            {
                var index = TakeInt32(ref body);
                cells[column] = (uint)index < (uint)pool.Length ? pool[index] : throw Damaged();
            }
        }

        return rows;
    }

    /// <summary>A whole scrambled file. It always has the header: an empty table without one would be too short to be read.</summary>
    /// <exception cref="InvalidDataException">A cell is longer than the format allows, or a row has another number of cells.</exception>
    public static byte[] Write(KeyKind keys, int columns, IReadOnlyCollection<IReadOnlyList<string>> rows)
    {
        var pool = new OrderedDictionary<string, int>();
        foreach (var row in rows)
        {
            if (row.Count != columns)
                throw new InvalidDataException($"A row has {row.Count} cells in a table of {columns} columns.");
            foreach (var cell in row)
                pool.TryAdd(cell, pool.Count);
        }

        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(s_header);
        writer.Write((int)keys);
        writer.Write(pool.Count);
        foreach (var text in pool.Keys)
            WriteText(writer, text);
        writer.Write(rows.Count);
        writer.Write(checked((ushort)columns));
        foreach (var cell in rows.SelectMany(row => row))
            writer.Write(pool[cell]);

        var bytes = stream.ToArray();
        Scramble.Apply(bytes);
        return bytes;
    }

    private static void WriteText(BinaryWriter writer, string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        if (bytes.Length > ushort.MaxValue)
            throw new InvalidDataException($"The cell \"{text[..40]}…\" is longer than {ushort.MaxValue} bytes.");
        writer.Write((ushort)bytes.Length);
        writer.Write(bytes);
    }

    // A count is believed only if the rest of the file can hold that many entries.
    private static int Bounded(int count, int entrySize, ReadOnlySpan<byte> rest) =>
        count >= 0 && (long)count * entrySize <= rest.Length ? count : throw Damaged();

    private static int TakeInt32(ref ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadInt32LittleEndian(Take(ref bytes, sizeof(int)));

    private static int TakeUInt16(ref ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt16LittleEndian(Take(ref bytes, sizeof(ushort)));

    private static ReadOnlySpan<byte> Take(scoped ref ReadOnlySpan<byte> bytes, int length)
    {
        if (length > bytes.Length)
            throw Damaged();
        var taken = bytes[..length];
        bytes = bytes[length..];
        return taken;
    }

    private static InvalidDataException Damaged() => new("The table file is cut short or damaged.");
}
