/*
 * Checks the path search of Astar on small maps drawn as text, and its use of memory on a larger
 * one. A path is the list of cells where the direction changes, with start and end included, and
 * it is empty when there is no way. The mode decides whether a diagonal step may pass between two
 * blocked cells: DiagonalFree allows it, Diagonal does not.
 */
namespace Client.Tests;

public class CityPathTests
{
    /// <summary>Rows are separated by bars. S is the start, E the end, # is blocked, and X is an end that is blocked.</summary>
    [Theory]
    [InlineData("S........E", Astar.DiagonalFree, "0,0 9,0")]
    [InlineData("S..|##.|##E", "Straight", "0,0 2,0 2,2")]
    [InlineData("S#|#E", Astar.DiagonalFree, "0,0 1,1")]
    [InlineData("S#|#E", Astar.Diagonal, "")]
    [InlineData("S.#.E|..#..|.....", Astar.DiagonalFree, "0,0 2,2 4,0")]
    [InlineData("S.X", Astar.DiagonalFree, "0,0 2,0")]
    [InlineData("S#E", Astar.DiagonalFree, "")]
    public void A_way_is_its_turning_points(string map, string mode, string expected)
    {
        var rows = map.Split('|');
        // The two grids are built separately, since a second reference to one grid would equal it
        // even after the search had written to it.
        var (grid, before) = (Grid(), Grid());

        var path = new Astar().GetPath(grid, Find("S"), Find("EX"), mode);

        Assert.Equal(expected, string.Join(' ', path.Select(cell => $"{cell.X},{cell.Y}")));
        Assert.Equal(before, grid);

        int[][] Grid() => Array.ConvertAll(rows, row => row.Select(cell => cell is '#' or 'X' ? 1 : 0).ToArray());

        (int, int) Find(string marks) => rows.Select((row, y) => (X: row.IndexOfAny([.. marks]), y)).Single(cell => cell.X >= 0);
    }

    [Fact]
    public void A_search_allocates_nothing_after_the_first()
    {
        var (search, grid) = (new Astar(), Enumerable.Range(0, 40).Select(_ => new int[40]).ToArray());
        // Row 20 is blocked but for its last cell, so the way from (0, 0) to (0, 39) has to go
        // round by x = 39.
        Array.Fill(grid[20], 1, 0, 39);
        search.GetPath(grid, (0, 0), (0, 39), Astar.DiagonalFree);

        var before = GC.GetAllocatedBytesForCurrentThread();
        var path = search.GetPath(grid, (0, 0), (0, 39), Astar.DiagonalFree);

        // The count is compared before the path is looked at, because the check on its cells may
        // itself allocate.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Contains(path, cell => cell.X == 39);
    }
}
