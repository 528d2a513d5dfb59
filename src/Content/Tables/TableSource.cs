/*
 * Reads the CSV files into one TableSource for each record class, and turns the rows into the
 * bytes of a compiled table. ReadAll makes the empty tables, reads each file into its own, hands
 * them to CityModelRows and FixedPlaces, and then runs the checks that need complete tables. Each
 * new row, whether read or made, goes through Add, which checks its cells and its key. What is
 * wrong in a file becomes a ContentException with the file and line.
 */
using System.Globalization;
using CsvHelper;
using CsvHelper.Configuration;
using Tables;

namespace Content;

/// <summary>A row as it is written, with one cell for each column of its record class.</summary>
/// <param name="Place">Where it begins.</param>
/// <param name="Cells">The cells.</param>
/// <param name="Lines">The line of each filled column, if they are written one under the other.</param>
public sealed record SourceRow(SourcePlace Place, string[] Cells, IReadOnlyDictionary<int, int>? Lines = null)
{
    /// <summary>
    /// In an upright file each written column has its own line. A column that is not written there,
    /// and any column of a row without Lines, gets the line of the row.
    /// </summary>
    public SourcePlace PlaceOf(int column) => Place with { Line = Lines?.GetValueOrDefault(column, Place.Line) ?? Place.Line };
}

/// <summary>The rows of one table, read from "Table.csv" and any "Table.feature.csv" and checked against the record class.</summary>
public sealed class TableSource
{
    public const string Folder = "assets/tables";

    /// <summary>The header of a file that holds one record, a column a line.</summary>
    private static readonly string[] s_uprightHeader = ["column", "value"];

    private readonly List<SourceRow> _rows = [];
    /// <summary>
    /// Where each key was first used, over all files of the table, so that "Item.csv" and
    /// "Item.heroes.csv" cannot both give the same one.
    /// </summary>
    private readonly Dictionary<string, SourcePlace> _keys = [];

    private TableSource(Type record)
    {
        Record = record;
        Columns = RecordSchema.Columns(record);
    }

    public Type Record { get; }

    public string Name => TableNames.Of(Record);

    public IReadOnlyList<Column> Columns { get; }

    public IReadOnlyList<SourceRow> Rows => _rows;

    /// <summary>Every table by its name; one without a file has no rows.</summary>
    public static IReadOnlyDictionary<string, TableSource> ReadAll(Workspace workspace)
    {
        var tables = RecordSchema.All.Select(record => new TableSource(record)).ToDictionary(table => table.Name);
        // Without the extension "Item" sorts before "Item.army"; with it, "Item.army.csv" would
        // come before "Item.csv".
        foreach (var file in workspace.Files(Folder, "*.csv").OrderBy(Path.GetFileNameWithoutExtension, StringComparer.Ordinal))
        {
            var name = Path.GetFileName(file).Split('.')[0];
            var table = tables.GetValueOrDefault(name) ?? throw new ContentException(file, 1, $"there is no record class {name}Define");
            table.Read(file);
        }

        // Rows are made before the checks, because a link may point to a made row and a gap in the
        // numbers shows only in a full table.
        CityModelRows.AddTo(tables);
        FixedPlaces.AddTo(tables, workspace);
        TableCheck.Verify(tables);
        foreach (var table in tables.Values)
            Requirements.Verify(table);
        return tables;
    }

    /// <summary>Adds a row that is made and not written, with the cells of its first columns.</summary>
    public void Make(SourcePlace place, params object[] cells) => Add(place, cells.Select((cell, i) => (place, i, TextOf(cell))));

    /// <summary>
    /// The text goes straight into the row's array, without the checks that Add makes.
    /// </summary>
    public void Set(SourceRow row, string column, object cell) => row.Cells[IndexOf(column)] = TextOf(cell);

    /// <summary>The position of a column, or -1.</summary>
    public int IndexOf(string column) => Columns.Select(known => known.Name).ToList().IndexOf(column);

    /// <summary>The position of a column that must exist.</summary>
    public int PositionOf(string column) => IndexOf(column) is >= 0 and var position
        ? position : throw new ArgumentException($"{Record.Name} has no column {column}.", nameof(column));

    /// <summary>The scrambled file that the game loads.</summary>
    public byte[] Compile() => TableFile.Write(RecordSchema.KeysOf(Record), Columns.Count, [.. _rows.Select(row => row.Cells)]);

    /// <summary>
    /// A made 1.5 is written with a point, whatever the culture of the machine.
    /// </summary>
    private static string TextOf(object cell) => Convert.ToString(cell, CultureInfo.InvariantCulture) ?? "";

    private static List<SourceRow> ReadLines(string file)
    {
        var settings = new CsvConfiguration(CultureInfo.InvariantCulture)
        {
            AllowComments = true,
            TrimOptions = TrimOptions.Trim,
            BadDataFound = bad => throw new ContentException(file, bad.Context.Parser!.RawRow, $"misplaced quote in {bad.Field}"),
        };
        using var parser = new CsvParser(new StringReader(SourceFile.ReadText(file)), settings);
        var lines = new List<SourceRow>();
        while (parser.Read())
            lines.Add(new SourceRow(new SourcePlace(file, parser.RawRow), parser.Record!));
        return WithoutPadding(lines);
    }

    /// <summary>A spreadsheet makes all rows as wide as the widest comment.</summary>
    private static List<SourceRow> WithoutPadding(List<SourceRow> lines)
    {
        // The last filled header cell sets the width. With 3 names in 5 cells, a row is cut to 3
        // cells if its last two are empty; one with text there keeps all 5, and Read then reports
        // it.
        var width = lines.Count == 0 ? 0 : Array.FindLastIndex(lines[0].Cells, cell => cell.Length > 0) + 1;
        return lines.ConvertAll(line => Array.FindLastIndex(line.Cells, cell => cell.Length > 0) < width && line.Cells.Length > width
            ? line with { Cells = line.Cells[..width] }
            : line);
    }

    private void Read(string file)
    {
        // A file without any row adds nothing.
        if (ReadLines(file) is not [var header, .. var lines])
            return;
        if (header.Cells is [var only] && only.AsSpan().ContainsAny(';', '\t'))
            throw header.Place.Error("the cells are separated by semicolons or tabs: use commas");

        var upright = header.Cells.SequenceEqual(s_uprightHeader);
        if (lines.Find(line => line.Cells.Length != header.Cells.Length) is { } odd)
            throw odd.Place.Error($"{odd.Cells.Length} cells under a header of {header.Cells.Length}");

        if (upright)
        {
            // The whole file becomes one row placed at the header, while each cell keeps its own
            // line for errors.
            var columns = Locate(lines.Select(line => (line.Place, line.Cells[0])));
            Add(
                header.Place,
                lines.Select((line, i) => (line.Place, columns[i], line.Cells[1])),
                columns.Zip(lines).ToDictionary(cell => cell.First, cell => cell.Second.Place.Line));
        }
        else
        {
            var columns = Locate(header.Cells.Select(name => (header.Place, name)));
            foreach (var line in lines)
                Add(line.Place, line.Cells.Select((text, i) => (line.Place, columns[i], text)));
        }
    }

    /// <summary>
    /// Turns names into positions in the record class, so that a file may have its columns in any
    /// order and leave some out, which Add then keeps empty. An unknown or repeated name is an
    /// error.
    /// </summary>
    private List<int> Locate(IEnumerable<(SourcePlace Place, string Name)> names)
    {
        var columns = new List<int>();
        foreach (var (place, name) in names)
        {
            var column = IndexOf(name);
            if (column < 0)
                throw place.Error($"{Record.Name} has no column \"{name}\"");
            if (columns.Contains(column))
                throw place.Error($"the column \"{name}\" is given twice");
            columns.Add(column);
        }

        return columns;
    }

    /// <summary>
    /// The row joins _rows only after its cells and its key have passed.
    /// </summary>
    private void Add(
        SourcePlace place, IEnumerable<(SourcePlace Place, int Column, string Text)> given, IReadOnlyDictionary<int, int>? lines = null)
    {
        var cells = Enumerable.Repeat("", Columns.Count).ToArray();
        foreach (var cell in given)
        {
            Verify(cell.Place, Columns[cell.Column], cell.Text);
            cells[cell.Column] = cell.Text;
        }

        // The key is the first column of the record class, or the first two, wherever they stand
        // in the file.
        var keyCells = cells[..(RecordSchema.KeysOf(Record) == KeyKind.TwoColumns ? 2 : 1)];
        if (keyCells.Contains(""))
            throw place.Error("the row has no key");
        // Keys are compared by the values read and not by the text of the cells; 7 and 2 give "7,
        // 2".
        var key = string.Join(", ", keyCells.Select((text, i) => Cell.Read(Columns[i].Type, text)));
        if (!_keys.TryAdd(key, place))
            throw place.Error($"the key {key} is already used at {_keys[key]}");
        _rows.Add(new SourceRow(place, cells, lines));
    }

    /// <summary>
    /// Reads the text only to see whether it can be read, and drops the value. Format and overflow
    /// errors get the place of the cell; others pass through unchanged.
    /// </summary>
    private static void Verify(SourcePlace place, Column column, string text)
    {
        try
        {
            Cell.Read(column.Type, text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw place.Error($"\"{text}\" does not fit the column {column.Name}: {error.Message}");
        }
    }
}
