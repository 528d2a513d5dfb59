/*
 * Parses the bytes of one workbook into a TableInfo. ParseXlsx first copies the types sheet and
 * the first data sheet into memory as texts, then ReadTypes takes the properties and type members,
 * and after it ReadHorizontal or ReadVertical takes the columns and rows. That order matters,
 * because the properties say which way the data sheet runs. Malformed input throws
 * InvalidDataException, which ends the rebuild in DataServiceExcel.Prepare.
 */
using System.Globalization;
using System.Text;
using ExcelDataReader;
using static Client.DataServiceExcel;

namespace Client;

/// <summary>Reads the sheets of a workbook.</summary>
internal static class WorkbookReader
{
    private const string TypesSheet = "@Types";
    /// <summary>
    /// Rows are counted from zero, so the members start in the fourth row of the types sheet; in a
    /// horizontal data sheet the records start in the fifth.
    /// </summary>
    private const int FirstTypeRow = 3;
    private const int FirstDataRow = 4;

    // The reader looks up a Windows code page even for workbooks that need none.
    static WorkbookReader() => Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);

    /// <summary>The pairs of a text such as <c>TableName: "Item" Package: table</c>.</summary>
    public static Dictionary<string, string> GetProps(string text)
    {
        var properties = new Dictionary<string, string>();
        // Words are taken two by two as key and value, so a value cannot contain a space, and a
        // last word without a partner is dropped.
        foreach (var pair in text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2).Where(pair => pair.Length == 2))
        {
            // The last character of the key, its colon, is cut off, and a value that starts with a
            // quote loses its first and last characters: TableName: "Item" gives TableName and
            // Item.
            if (!properties.TryAdd(pair[0][..^1], pair[1] is ['"', .. var quoted, _] ? quoted : pair[1]))
                throw new InvalidDataException($"The property {pair[0]} is given twice in \"{text}\".");
        }

        return properties;
    }

    /// <summary>Fills a table's properties, types, columns and rows from the bytes of its workbook.</summary>
    public static void ParseXlsx(byte[] bytes, TableInfo table)
    {
        Sheet? types = null;
        Sheet? data = null;
        using var reader = ExcelReaderFactory.CreateOpenXmlReader(new MemoryStream(bytes));
        do
        {
            // The types sheet is read at full width, since its first row need hold no more than
            // the properties in the first cell. Of the other sheets, the first whose name does not
            // begin with # or @ is the data.
            if (reader.Name == TypesSheet)
                types = Sheet.Read(reader, everyColumn: true);
            else if (data == null && reader.Name is not ['#' or '@', ..])
                data = Sheet.Read(reader, everyColumn: false);
        }
        while (reader.NextResult());

        // Parsing waits until the sheets have been walked, so the types sheet may stand before or
        // after the data.
        ReadTypes(types ?? throw new InvalidDataException($"{table.fileName} has no sheet \"{TypesSheet}\"."), table);
        if (data != null && table.isVertical)
            ReadVertical(data, table);
        else if (data != null)
            ReadHorizontal(data, table);
    }

    private static void ReadTypes(Sheet sheet, TableInfo table)
    {
        var properties = GetProps(sheet[0, 0]);
        table.name = properties.GetValueOrDefault("TableName", "");
        table.package = properties.GetValueOrDefault("Package", "");
        table.isVertical = properties.GetValueOrDefault("Vertical") == "true";

        // The name becomes the name of files.
        if (table.name.Length == 0 || !table.name.All(letter => char.IsLetterOrDigit(letter) || letter == '_'))
            throw new InvalidDataException($"{table.fileName} needs a TableName of letters, digits and underscores.");

        // The first row with an empty first cell ends the list. Rows that repeat a type name add
        // members to the same type.
        for (var row = FirstTypeRow; sheet[row, 0].Length > 0; row++)
        {
            table.AddMember(sheet[row, 0], new FieldInfo(
                name: sheet[row, 1], type: ConvertTypeName(sheet[row, 2]), value: sheet[row, 3], alias: sheet[row, 4],
                initValue: sheet[row, 5], meta: sheet[row, 6], comment: sheet[row, 7].ReplaceLineEndings("")));
        }
    }

    private static void ReadHorizontal(Sheet sheet, TableInfo table)
    {
        // The first row holds the names. With id, #note, name and then a blank, positions 0 and 2
        // are kept. The search ends at the sheet's edge at the latest, because cells beyond it
        // read as empty.
        var columns = KeptPositions(0, column => sheet[0, column]);
        foreach (var column in columns)
            AddColumn(table, sheet[0, column], sheet[1, column], sheet[2, column], sheet[3, column]);
        // Cells are picked by the same positions as the columns, so index i of a record belongs to
        // field i; WorkbookAliases.Replace relies on that.
        for (var row = FirstDataRow; row < sheet.Rows.Count; row++)
            AddRecord(table, [.. columns.Select(column => sheet[row, column])]);
    }

    private static void ReadVertical(Sheet sheet, TableInfo table)
    {
        // Here each row describes a column, and row 0 is a heading that is skipped.
        var rows = KeptPositions(1, row => sheet[row, 0]);
        foreach (var row in rows)
            AddColumn(table, sheet[row, 0], sheet[row, 1], sheet[row, 2], sheet[row, 3] + sheet[row, 5]);
        // The values stand in the fifth column, so a vertical sheet yields one record at most. The
        // heading row must be filled that far, or Sheet.Read cuts the values off.
        AddRecord(table, [.. rows.Select(row => sheet[row, 4])]);
    }

    // The names end at the first empty one; those that begin with # or * are the designers' own.
    private static List<int> KeptPositions(int first, Func<int, string> nameAt) =>
    [
        .. Enumerable.Range(first, int.MaxValue - first)
            .TakeWhile(position => nameAt(position).Length > 0)
            .Where(position => nameAt(position)[0] is not ('#' or '*')),
    ];

    private static void AddColumn(TableInfo table, string name, string type, string split, string comment) =>
        table.field.Add(new TableFieldInfo(name, ConvertTypeName(type), split, comment.ReplaceLineEndings("")));

    private static void AddRecord(TableInfo table, string[] cells)
    {
        // A record whose first cell is empty is left out, which drops blank rows.
        if (cells is [{ Length: > 0 }, ..])
            table.records.Add(cells);
    }

    /// <summary>The cells of a sheet as texts; outside it every cell is empty.</summary>
    private sealed record Sheet(List<string[]> Rows)
    {
        public string this[int row, int column] => row < Rows.Count && column < Rows[row].Length ? Rows[row][column] : "";

        /// <summary>Without <paramref name="everyColumn"/>, the sheet ends before the first blank cell of its first row.</summary>
        public static Sheet Read(IExcelDataReader reader, bool everyColumn)
        {
            var rows = new List<string[]>();
            while (reader.Read())
            {
                // The invariant culture keeps a number such as 1.5 the same text on machines that
                // use a decimal comma.
                var cells = Enumerable.Range(0, reader.FieldCount)
                    .Select(i => Convert.ToString(reader[i], CultureInfo.InvariantCulture) ?? "");
                if (!everyColumn)
                    cells = rows.Count == 0 ? cells.TakeWhile(cell => !string.IsNullOrWhiteSpace(cell)) : cells.Take(rows[0].Length);
                // The query is lazy and reads the reader's current row, so it has to be copied out
                // before the next Read.
                rows.Add([.. cells]);
            }

            return new Sheet(rows);
        }
    }
}
