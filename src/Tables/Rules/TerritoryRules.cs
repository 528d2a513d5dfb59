namespace Tables;

/// <summary>The cells of alliances' territory, and which of them a building claims by itself.</summary>
public static class TerritoryRules
{
    /// <summary>The side of a cell in client units.</summary>
    public const int CellSize = BlockedGround.CellWidth;

    /// <summary>The side of the world in cells.</summary>
    public const int Side = BlockedGround.Side;

    public static bool IsOnGrid(int column, int row) => column is >= 0 and < Side && row is >= 0 and < Side;

    /// <summary>The square around a cell, column by column and cut at the world's edge. An even size counts as the next odd one.</summary>
    public static IEnumerable<(int Column, int Row)> Square(int column, int row, int size) =>
        from x in Around(column, size)
        from y in Around(row, size)
        where IsOnGrid(x, y)
        select (x, y);

    private static IEnumerable<int> Around(int middle, int size) => Enumerable.Range(middle - size / 2, size > 0 ? size / 2 * 2 + 1 : 0);
}
