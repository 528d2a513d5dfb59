/*
 * Picks the entries of one column that a CellAttribute is about, so that TableCheck can hold them
 * to its rules. Entries turns the attribute's conditions into column positions and values, keeps
 * the rows that meet them all, splits the cell and takes from each entry a regex match or one
 * part. The conditions are read at the call, the rows only as the result is walked.
 */
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Finds what the attributes of columns are about.</summary>
internal static class CellEntries
{
    /// <summary>The entries, or parts of them, in the rows that the attribute holds for. What names nothing is left out.</summary>
    public static IEnumerable<Mention> Entries(this TableSource table, int column, CellAttribute about)
    {
        // Conditions stand between spaces: "type!=1,2" keeps the rows whose type is neither 1 nor
        // 2.
        var conditions = about.If.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(condition => condition.Split('='))
            .Select(sides => (Column: table.PositionOf(sides[0].TrimEnd('!')), IsAmong: !sides[0].EndsWith('!'), Values: sides[1].Split(',')))
            .ToList();
        var pattern = about.Like == "" ? null : new Regex(about.Like);
        return
            from row in table.Rows
            where conditions.TrueForAll(condition => condition.Values.Contains(ValueOf(row.Cells[condition.Column])) == condition.IsAmong)
            from entry in row.Cells[column].Split(Cell.EntrySeparator).SkipLast(about.ButLast ? 1 : 0).Index()
            where about.Entry == CellAttribute.Whole || about.Entry == entry.Index
            let name = pattern != null ? pattern.Match(entry.Item).Value : PartOf(entry.Item, about.Part)
            where name is not ("" or "0") || about is AtLeastAttribute
            select new Mention(name, row.PlaceOf(column));
    }

    /// <summary>
    /// An empty cell counts as 0, so a condition such as "type=0" holds for both.
    /// </summary>
    private static string ValueOf(string cell) => cell == "" ? "0" : cell;

    private static string PartOf(string entry, int part) =>
        part == CellAttribute.Whole ? entry : entry.Split(Cell.PartSeparator).ElementAtOrDefault(part) ?? "";
}
