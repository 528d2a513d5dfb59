using System.Globalization;
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Changes a column of a table in a whole range of rows, so that a curve stays one.</summary>
public sealed partial class TableCurve(Workspace workspace)
{
    /// <summary>Multiplies the numbers of the column; of an entry such as "1*3*400", the last. Two digits count, as in all tables.</summary>
    /// <param name="target">"Table.column".</param>
    /// <param name="factor">By which.</param>
    /// <param name="ranges">"column=from..to" or "column=value": what a row must fulfil.</param>
    /// <returns>How many cells have changed.</returns>
    public int Scale(string target, double factor, IReadOnlyList<string> ranges)
    {
        var (table, column) = (target.Split('.')[0], target.Split('.')[^1]);
        var files = workspace.Files(TableSource.Folder, $"{table}*.csv").Where(file => Path.GetFileName(file).Split('.')[0] == table).ToList();
        return files.Count > 0 ? files.Sum(file => Scale(file, column, factor, ranges))
            : throw new ContentException(TableSource.Folder, 1, $"there is no table \"{table}\"");
    }

    private static int Scale(string file, string column, double factor, IReadOnlyList<string> ranges)
    {
        var (lines, changed, head) = (File.ReadAllText(file).Split('\n'), 0, default(string[]));
        for (var line = 0; line < lines.Length; line++)
        {
            if (lines[line].Length == 0 || lines[line][0] == '#')
                continue;

            string[] cells = [.. Cell().Matches(lines[line]).Select(cell => cell.Value)];
            if (head == null)
            {
                head = cells;
                continue;
            }

            var place = Array.IndexOf(head, column);
            if (place < 0 || place >= cells.Length || !ranges.All(range => IsIn(file, head, cells, range)))
                continue;

            var scaled = LastNumber().Replace(cells[place], number => Rounded(double.Parse(number.Value, CultureInfo.InvariantCulture) * factor, isWhole: !number.Value.Contains('.')));
            changed += scaled == cells[place] ? 0 : 1;
            cells[place] = scaled;
            lines[line] = string.Join(',', cells);
        }

        File.WriteAllText(file, string.Join('\n', lines));
        return changed;
    }

    private static bool IsIn(string file, string[] head, string[] cells, string range)
    {
        if (range.Split('=') is not [var column, var limits] || Array.IndexOf(head, column) is not (>= 0 and var place))
            throw new ContentException(file, 1, $"\"{range}\" names no column and its values");

        var ends = limits.Split("..");
        return double.TryParse(cells.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out var value)
            && value >= double.Parse(ends[0], CultureInfo.InvariantCulture) && value <= double.Parse(ends[^1], CultureInfo.InvariantCulture);
    }

    /// <summary>A whole number stays one.</summary>
    private static string Rounded(double number, bool isWhole)
    {
        var digits = Math.Floor(Math.Log10(isWhole ? Math.Max(1, number) : number)) - 1;
        var unit = Math.Pow(10, isWhole ? Math.Max(0, digits) : digits);
        return number == 0 ? "0" : (Math.Round(number / unit) * unit).ToString("0.########", CultureInfo.InvariantCulture);
    }

    /// <summary>Between commas, and quoted if it has any itself.</summary>
    [GeneratedRegex("""(?<=^|,)("[^"]*"|[^,]*)""")]
    private static partial Regex Cell();

    [GeneratedRegex(@"\d+(\.\d+)?(?=$|\||"")")]
    private static partial Regex LastNumber();
}
