namespace Tables;

/// <summary>The lattice on which new cities are founded, in client units. Each plot is the middle of a tile of the fog.</summary>
public static class BirthPlots
{
    /// <summary>Both coordinates of the first plot, which lies in the south-western province.</summary>
    public const int First = 1521;

    public const int Spacing = 54;

    /// <summary>In growing squares around the first.</summary>
    public static IEnumerable<(int X, int Y)> All =>
        from ring in Enumerable.Range(0, MapTiles.WorldWidth * MapTiles.TileWidth / Spacing)
        from y in Enumerable.Range(-ring, (2 * ring) + 1)
        from x in Math.Abs(y) == ring ? Enumerable.Range(-ring, (2 * ring) + 1) : [-ring, ring]
        select (First + (x * Spacing), First + (y * Spacing));
}
