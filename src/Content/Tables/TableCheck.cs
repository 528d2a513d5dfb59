/*
 * Checks the cells of all tables against the rules that their columns carry, and tells the faults
 * as errors at their places. For each table the column rules and the ban on negative numbers come
 * first, then the keys that follow from a row's other columns and the numbering without gaps.
 * FaultsIn yields all this lazily, and Verify takes what it needs and throws. One instance serves
 * a whole run, so that all tables share the values in _known; the rows must be complete before
 * Verify is called.
 */
using System.Globalization;
using System.Reflection;
using Tables;

namespace Content;

/// <summary>Holds the rows of all tables to what their record classes say of them.</summary>
internal sealed class TableCheck
{
    /// <summary>A slip in a key or in the order of columns breaks many cells.</summary>
    private const int MostTold = 10;

    private readonly IReadOnlyDictionary<string, TableSource> _tables;
    /// <summary>
    /// The values that links may point to, kept by target column and filter, so that several
    /// columns can refer to one table without its rows being gone through again.
    /// </summary>
    private readonly Dictionary<(Type Record, string Column, string Without), HashSet<string>> _known = [];

    private TableCheck(IReadOnlyDictionary<string, TableSource> tables) => _tables = tables;

    /// <exception cref="ContentException">A cell does not fit.</exception>
    /// <exception cref="AggregateException">Several do not.</exception>
    public static void Verify(IReadOnlyDictionary<string, TableSource> tables)
    {
        // The sequence is lazy, so the search ends once enough faults are found.
        var faults = FaultsIn(tables).Take(MostTold).ToList();
        if (faults.Count > 0)
            throw faults.Count == 1 ? faults[0] : new AggregateException(faults);
    }

    /// <summary>One for each cell; of those that ask for the same missing row, the first.</summary>
    private static IEnumerable<ContentException> FaultsIn(IReadOnlyDictionary<string, TableSource> tables)
    {
        var check = new TableCheck(tables);
        // Links to the same missing row are merged first, then the faults of one cell. A fault
        // without a missing row stands for itself in the first step.
        return tables.Values
            .SelectMany(table => table.Columns.SelectMany((column, index) => check.FaultsIn(table, column, index))
                .Concat(WrongKeysIn(table)))
            .DistinctBy(fault => fault.MissingRow ?? fault)
            .DistinctBy(fault => (fault.Cell.Place, fault.Column))
            .Select(fault => fault.Cell.Place.Error($"\"{fault.Cell.Name}\" does not fit the column {fault.Column.Name}: {fault.Right}"));
    }

    private IEnumerable<Fault> FaultsIn(TableSource table, Column column, int index)
    {
        // The minus sign is a quick test before the split; parsing then tells a number below 0
        // from a text with a hyphen.
        var negative =
            from row in column.IsSigned ? [] : table.Rows
            where row.Cells[index].Contains('-')
            from part in row.Cells[index].Split(Cell.EntrySeparator, Cell.PartSeparator)
            where double.TryParse(part, CultureInfo.InvariantCulture, out var number) && number < 0
            select new Fault(new Mention(part, row.PlaceOf(index)), column, "write 0 or more");
        return column.Rules.SelectMany(rule => Broken(rule, column, table.Entries(index, rule))).Concat(negative);
    }

    /// <summary>
    /// Of equal entries under a OnceAttribute the first passes and the later ones are faults.
    /// Attributes of other kinds give none here.
    /// </summary>
    private IEnumerable<Fault> Broken(CellAttribute rule, Column column, IEnumerable<Mention> entries) => rule switch
    {
        CellRuleAttribute form => entries.Where(entry => !form.Allows(entry.Name))
            .Select(entry => new Fault(entry, column, $"write {form.Form}")),
        OnceAttribute => entries.GroupBy(entry => entry.Name).SelectMany(same => same.Skip(1))
            .Select(entry => new Fault(entry, column, "another row has it too")),
        RefersAttribute link =>
            from entry in entries
            let key = link.KeyOf(entry.Name)
            where !ValuesOf(link).Contains(key)
            select new Fault(entry, column, $"{Describe(link)} {key}{Nearest(link, key)}", (link.Record, link.Column, key)),
        _ => [],
    };

    private static string Describe(RefersAttribute link) =>
        $"{TableNames.Of(link.Record)} has no row {(link.Without == "" ? "" : $"without {link.Without} ")}with the {(link.Column == "" ? "key" : link.Column)}";

    private string Nearest(RefersAttribute link, string key)
    {
        // Values that are not numbers become 0 and drop out together with real zeros, so that 0
        // can mean there is no nearest. For 105 among 100 and 107, the hint names 107.
        var numbers = ValuesOf(link).Select(value => long.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : 0);
        return long.TryParse(key, CultureInfo.InvariantCulture, out var wrong)
            && numbers.Where(number => number != 0).DefaultIfEmpty().MinBy(number => Math.Abs(number - wrong)) is not 0 and var nearest
            ? $"; the nearest is {nearest}" : "";
    }

    private HashSet<string> ValuesOf(RefersAttribute link)
    {
        if (!_known.TryGetValue((link.Record, link.Column, link.Without), out var values))
        {
            var table = _tables[TableNames.Of(link.Record)];
            // An empty Column means the first one. With a Without column, only rows that have
            // nothing or 0 in it count.
            var column = link.Column == "" ? 0 : table.PositionOf(link.Column);
            var other = link.Without == "" ? -1 : table.PositionOf(link.Without);
            var entries = table.Rows.Where(row => other < 0 || row.Cells[other] is "" or "0").SelectMany(row => row.Cells[column].Split(Cell.EntrySeparator));
            _known.Add((link.Record, link.Column, link.Without), values = [.. entries.Select(entry => entry.Split(Cell.PartSeparator)[0])]);
        }

        return values;
    }

    private static IEnumerable<Fault> WrongKeysIn(TableSource table)
    {
        // The key cell must equal the computed key as text, so "07" is a fault where the key is 7.
        var computed =
            from row in table.Record.IsAssignableTo(typeof(IComputedKey)) ? table.Rows : []
            let key = ((IComputedKey)RecordOf(table, row)).Key.ToString(CultureInfo.InvariantCulture)
            where row.Cells[0] != key
            select new Fault(new Mention(row.Cells[0], row.Place), table.Columns[0], $"by the row's other columns it is {key}");
        return table.Record.GetCustomAttribute<NumberedAttribute>() is { } numbers ? computed.Concat(GapsIn(table, numbers)) : computed;
    }

    private static object RecordOf(TableSource table, SourceRow row)
    {
        var record = Activator.CreateInstance(table.Record)!;
        // An empty cell leaves the field at its default, and a column whose member is not a field
        // is passed over.
        foreach (var (column, text) in table.Columns.Zip(row.Cells).Where(cell => cell.Second != ""))
            (column.Member as FieldInfo)?.SetValue(record, Cell.Read(column.Type, text));
        return record;
    }

    private static IEnumerable<Fault> GapsIn(TableSource table, NumberedAttribute numbers)
    {
        // Of two key columns the second is the numbered one.
        var key = RecordSchema.KeysOf(table.Record) == KeyKind.TwoColumns ? 1 : 0;
        var owner = numbers.By == "" ? -1 : table.PositionOf(numbers.By);
        // A group should hold the numbers from Each * owner + 1 on, as many as it has rows. With
        // Each 100, owner 3 and rows 301, 302 and 304, the range is 301 to 303, so 303 is missing
        // and is told at the row of 304. Without an owner column all rows form group 1.
        // FirstOrDefault gives 0 when nothing is missing.
        return
            from row in table.Rows
            let number = Number(row, key)
            group (row, number) by owner < 0 ? 1 : Number(row, owner) into rows
            let last = rows.MaxBy(row => row.number).row
            let numbered = Enumerable.Range((numbers.Each * rows.Key) + 1, rows.Count())
            let missing = numbered.Except(rows.Select(row => row.number)).FirstOrDefault()
            where missing != 0
            let cell = new Mention(last.Cells[key], last.PlaceOf(key))
            select new Fault(cell, table.Columns[key], $"the rows are numbered without a gap, and {missing} is missing");

        static int Number(SourceRow row, int column) => (int)Cell.Read(typeof(int), row.Cells[column])!;
    }

    /// <param name="Cell">The wrong entry.</param>
    /// <param name="Column">Its column.</param>
    /// <param name="Right">What would be right.</param>
    /// <param name="MissingRow">The row that it asks for.</param>
    private sealed record Fault(Mention Cell, Column Column, string Right, object? MissingRow = null);
}
