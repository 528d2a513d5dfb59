/*
 * Writes each changed workbook as a CSV file and as a binary table, the latter to both the cache
 * and the content folder. ReplaceTextColor then writes the text workbook's binary again at the
 * same two paths, with colour names turned into codes, so it has to run after BuildBinaryCache,
 * which would put the names back.
 */
using System.Xml.Linq;

namespace Client;

// The files that are written for a changed workbook.
public partial class DataServiceExcel
{
    private const string TextWorkbook = "s_Language.xlsm";

    private static string CachedBinaryPath(string table) => Path.Combine(CacheFolder, "Bin", table + ".bin");

    /// <summary>
    /// Quotes each cell and doubles the quotes inside it, so a comma or line break stays within its
    /// cell: a"b becomes "a""b".
    /// </summary>
    private static string CsvLine(IEnumerable<string> cells) => string.Join(',', cells.Select(cell => $"\"{cell.Replace("\"", "\"\"")}\""));

    // A workbook does not say how many keys its table has; the record class does.
    private static void WriteBinary(TableInfo table, IReadOnlyCollection<string[]> records)
    {
        // A table that no record class names is written with one key column.
        var record = RecordSchema.All.FirstOrDefault(type => TableNames.Of(type) == table.name);
        var bytes = TableFile.Write(record == null ? KeyKind.OneColumn : RecordSchema.KeysOf(record), table.field.Count, records);
        Files.Write(CachedBinaryPath(table.name), bytes);
        Files.Write(Path.Combine(AppFolders.Content, TableNames.PathOf(table.name)), bytes);
    }

    private static Dictionary<string, string> ReadColours(string path)
    {
        var codes = new Dictionary<string, string>();
        foreach (var colour in XElement.Load(path).Elements())
        {
            if (!codes.TryAdd(Text(colour, "Name"), Text(colour, "Code")))
                throw new InvalidDataException($"{path} names the colour {Text(colour, "Name")} twice.");
        }

        return codes;
    }

    private void BuildCSVCache()
    {
        foreach (var table in Changed)
        {
            IEnumerable<string>[] lines =
                [table.field.Select(column => column.name), table.field.Select(column => column.type), .. table.records];
            Files.Write(Path.Combine(CacheFolder, "CSV", table.name + ".csv"), string.Join("\r\n", lines.Select(CsvLine)));
        }
    }

    private void BuildBinaryCache()
    {
        foreach (var table in Changed)
            WriteBinary(table, table.records);
    }

    private void ReplaceTextColor()
    {
        var path = Path.Combine(ExcelFolder, "TextColors.xml");
        if (!File.Exists(path))
        {
            Report("TextColors.xml Not Found!");
            return;
        }

        var codes = ReadColours(path);
        // With the code #FF0000 for Red, color=Red in an opening tag becomes color=#FF0000; a name
        // that is not listed stays.
        string Recolour(string cell) => codes.Aggregate(cell, (text, code) => text.Replace($"<color={code.Key}>", $"<color={code.Value}>"));
        // An unchanged workbook has no rows in this run, so writing it would empty its table.
        if (m_mapTables.GetValueOrDefault(TextWorkbook) is { isHasChange: true } texts)
            WriteBinary(texts, [.. texts.records.Select(record => Array.ConvertAll(record, Recolour))]);
    }
}
