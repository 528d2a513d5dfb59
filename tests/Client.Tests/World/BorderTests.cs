/*
 * Checks how blocks of map cells are traced into border lines and how a line is widened into a
 * strip of vertices. Trace turns a text plan into a DomainMapItem and has it calculate its lines
 * in one go, while the test of the long outline drives the same work in slices. The strip test
 * needs no map and passes its points straight to LinePolygon.
 */
using Engine;

namespace Client.Tests;

public class BorderTests
{
    /// <summary>
    /// Cells are 6 wide, and a line starts and ends in the middle of an edge, hence 3,0 for a
    /// single cell. Lines run clockwise round a block and counterclockwise round a hole, with y to
    /// the north. Cells that touch at a corner share one line, which passes 6,6 twice.
    /// </summary>
    [Theory]
    [InlineData("#", "3,0 0,0 0,6 6,6 6,0 3,0")]
    [InlineData("###/#.#/###", "9,0 0,0 0,18 18,18 18,0 9,0 | 6,9 6,6 12,6 12,12 6,12 6,9")]
    [InlineData("##./.##", "12,0 6,0 6,6 0,6 0,12 12,12 12,6 18,6 18,0 12,0")]
    [InlineData("#.#", "3,0 0,0 0,6 6,6 6,0 3,0 | 12,3 12,6 18,6 18,0 12,0 12,3")]
    [InlineData("#./.#", "9,0 6,0 6,6 0,6 0,12 6,12 6,6 12,6 12,0 9,0")]
    public void A_block_is_traced_round_its_rim_and_round_each_hole(string plan, string expected)
    {
        var map = Trace(plan);
        // The outer line comes first; a separate second block, as in "#.#", is found among the
        // inner lines too.
        var lines = map.GetInnerTerritoryLines().Prepend(map.GetOutterTerritoryLine())
            .Select(line => string.Join(' ', line.Select(point => $"{point.X},{point.Y}"))).ToList();

        Assert.Equal(expected, string.Join(" | ", lines));
    }

    [Fact]
    public void A_long_outline_takes_several_slices()
    {
        var map = new DomainMapItem(6000, 6, 0, 0, TerritoryType.Active);
        for (var column = 0; column < 1000; column++)
            map.AddTerritoryItem(new DomainItem(new ObjectTerritoryData(), column, 0, TerritoryState.Active));

        map.StartCalculateLine();
        Assert.False(map.IsCalculateLineFinished);
        map.ContinueCalculateLine();
        Assert.True(map.IsCalculateLineFinished);
        // Four corners plus the starting point, which is there twice; the joints between the 1000
        // cells add no points.
        Assert.Equal(4 + 2, map.GetOutterTerritoryLine().Count);
    }

    [Fact]
    public void A_strip_lies_on_the_left_of_its_line_with_mitred_corners()
    {
        // Runs counterclockwise, so the left of the line is the inside of the square.
        Vector2[] square = [new(3, 0), new(6, 0), new(6, 6), new(0, 6), new(0, 0), new(3, 0)];
        var uvs = new Vector2[square.Length * 2];
        var strip = LinePolygon.CreateLineVerticies(square, width: 1, uvStep: 0, uvs)!;

        // With width 1 the inner edge lies 2 units in: the corner 6,0 moves to 4,2. Odd vertices
        // form this edge, even ones the line itself.
        Vector3[] inner = [new(3, 0, 2), new(4, 0, 2), new(4, 0, 4), new(2, 0, 4), new(2, 0, 2), new(3, 0, 2)];
        Assert.Equal(inner, strip.Where((_, i) => i % 2 == 1));
        Assert.Equal(square.Select(point => new Vector3(point.X, 0, point.Y)), strip.Where((_, i) => i % 2 == 0));
    }

    /// <param name="plan">Rows from north to south; a cross is a cell.</param>
    private static DomainMapItem Trace(string plan)
    {
        // Reversed so that the last row of the plan becomes y 0. The width is taken from one row,
        // so all rows need the same length.
        var rows = plan.Split('/').Reverse().ToList();
        var map = new DomainMapItem(rows[0].Length * 6, rows.Count * 6, 0, 0, TerritoryType.Active);
        for (var y = 0; y < rows.Count; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
            {
                if (rows[y][x] == '#')
                    map.AddTerritoryItem(new DomainItem(new ObjectTerritoryData(), x, y, TerritoryState.Active));
            }
        }

        map.CalculateTerritoryLine();
        return map;
    }
}
