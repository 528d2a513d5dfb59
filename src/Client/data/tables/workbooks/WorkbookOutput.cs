/*
 * Turns a rebuilt workbook into a CSV file and a binary table, the latter both in the cache, where
 * DataServiceExcel.ReadTable finds it, and under the content folder. Write takes the records as
 * they stand, so the aliases have to be replaced before it. Recolour runs after Write and
 * overwrites both binaries of the text table, while its CSV keeps the colour names.
 */
using System.Xml.Linq;
using static Client.DataServiceExcel;

namespace Client;

/// <summary>The files that are written for a changed workbook.</summary>
internal static class WorkbookOutput
{
    public static string CachedBinaryPath(string table) => Path.Combine(CacheFolder, "Bin", table + ".bin");

    public static void Write(TableInfo table)
    {
        // Two heading lines, names and then types, come before the records.
        IEnumerable<string>[] lines =
            [table.field.Select(column => column.name), table.field.Select(column => column.type), .. table.records];
        Files.Write(Path.Combine(CacheFolder, "CSV", table.name + ".csv"), string.Join("\r\n", lines.Select(CsvLine)));
        WriteBinary(table, table.records);
    }

    /// <summary>Writes the table of texts again, with the codes of the colours that it names.</summary>
    public static void Recolour(TableInfo texts)
    {
        var path = Path.Combine(ExcelFolder, "TextColors.xml");
        if (!File.Exists(path))
        {
            Report("TextColors.xml Not Found!");
            return;
        }

        var codes = ReadColours(path);
        // ConvertAll fills new arrays, so the records in memory keep their colour names.
        WriteBinary(texts, [.. texts.records.Select(record => Array.ConvertAll(record, Coded))]);

        string Coded(string cell) => codes.Aggregate(cell, (text, code) => text.Replace($"<color={code.Key}>", $"<color={code.Value}>"));
    }

    /// <summary>
    /// Quotes inside a cell are doubled: 5" is written as "5""".
    /// </summary>
    private static string CsvLine(IEnumerable<string> cells) => string.Join(',', cells.Select(cell => $"\"{cell.Replace("\"", "\"\"")}\""));

    // A workbook does not say how many keys its table has; the record class does.
    private static void WriteBinary(TableInfo table, IReadOnlyCollection<string[]> records)
    {
        // Where no record class has the table's name, the first column alone is taken as the key.
        var record = RecordSchema.All.FirstOrDefault(type => TableNames.Of(type) == table.name);
        var bytes = TableFile.Write(record == null ? KeyKind.OneColumn : RecordSchema.KeysOf(record), table.field.Count, records);
        Files.Write(CachedBinaryPath(table.name), bytes);
        Files.Write(Path.Combine(AppFolders.Content, TableNames.PathOf(table.name)), bytes);
    }

    private static Dictionary<string, string> ReadColours(string path)
    {
        var codes = new Dictionary<string, string>();
        foreach (var colour in XElement.Load(new MemoryStream(File.ReadAllBytes(path))).Elements())
        {
            // Prepare catches this exception, logs it and reports failure.
            if (!codes.TryAdd(WorkbookIndex.Text(colour, "Name"), WorkbookIndex.Text(colour, "Code")))
                throw new InvalidDataException($"{path} names the colour {WorkbookIndex.Text(colour, "Name")} twice.");
        }

        return codes;
    }
}
