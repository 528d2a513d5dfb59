/*
 * Turns the table of city ages into one scrambled file with a line of comma-separated free cells
 * per age. A missing or non-numeric age or size stops the run before anything is written.
 */
using System.Globalization;
using System.Text;
using Tables;

namespace Content;

/// <summary>Writes the cells of a city for each age, from the sides in the table of ages. Every cell is free.</summary>
internal sealed class CityGridMaker : IMaker
{
    public string Name => "citygrid";

    public IEnumerable<string> Inputs =>
        [$"{TableSource.Folder}/CityAgeSize.csv", "src/Content/City/CityGridMaker.cs",
            "src/Tables/Rules/City/CityGrid.cs", "src/Tables/Scramble.cs"];

    public void Make(Workspace workspace, string output)
    {
        var ages = TableSource.ReadAll(workspace)[TableNames.Of(typeof(CityAgeSizeDefine))];
        var text = new StringBuilder();
        // A line does not name its age, so only its position tells which it is. Sorting by number
        // keeps age 10 after 9.
        foreach (var row in ages.Rows.OrderBy(row => Number(row, nameof(CityAgeSizeDefine.age))))
        {
            var side = Number(row, nameof(CityAgeSizeDefine.size));
            // A side of 3 gives 9 cells in one run, with no break between the city's rows.
            text.AppendJoin(',', Enumerable.Repeat(CityGrid.FreeCell, side * side)).Append('\n');
        }

        var bytes = Encoding.UTF8.GetBytes(text.ToString());
        Scramble.Apply(bytes);
        var path = Path.Combine(output, CityGrid.FilePath);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);

        int Number(SourceRow row, string column) => int.Parse(row.Cells[ages.IndexOf(column)], CultureInfo.InvariantCulture);
    }
}
