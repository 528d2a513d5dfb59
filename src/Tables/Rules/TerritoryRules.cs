namespace Tables;

/// <summary>The cells of alliances' territory: which a building claims by itself, and where none may stand.</summary>
public static class TerritoryRules
{
    /// <summary>The side of a cell in client units.</summary>
    public const int CellSize = 6;

    /// <summary>The side of the world in cells.</summary>
    public const int Side = 1200;

    public static bool IsOnGrid(int column, int row) => column is >= 0 and < Side && row is >= 0 and < Side;

    /// <summary>The square around a cell, column by column and cut at the world's edge. An even size counts as the next odd one.</summary>
    public static IEnumerable<(int Column, int Row)> Square(int column, int row, int size) =>
        from x in Around(column, size)
        from y in Around(row, size)
        where IsOnGrid(x, y)
        select (x, y);

    /// <summary>The cells that a circle in client units overlaps or touches.</summary>
    public static IEnumerable<(int Column, int Row)> CellsTouched(float x, float z, float radius) =>
        Square((int)(x / CellSize), (int)(z / CellSize), 2 * ((int)(radius / CellSize) + 1)).Where(cell =>
        {
            var across = x - Math.Clamp(x, cell.Column * CellSize, (cell.Column + 1) * CellSize);
            var along = z - Math.Clamp(z, cell.Row * CellSize, (cell.Row + 1) * CellSize);
            return across * across + along * along <= radius * radius;
        });

    /// <summary>The mask has a byte for each cell and holds square tiles one after another, each row by row.</summary>
    public static bool IsBlocked(byte[] mask, int column, int row, int tileSide, int maskSide)
    {
        var tile = row / tileSide * (maskSide / tileSide) + column / tileSide;
        var index = (tile * tileSide + row % tileSide) * tileSide + column % tileSide;
        return column < maskSide && index < mask.Length && mask[index] != 0;
    }

    private static IEnumerable<int> Around(int middle, int size) => Enumerable.Range(middle - size / 2, size > 0 ? size / 2 * 2 + 1 : 0);
}
