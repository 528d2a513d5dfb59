namespace Client;

/// <summary>Finds the fog that is nearest to a tile.</summary>
internal static class FogSearch
{
    /// <param name="x">The column to search from.</param>
    /// <param name="y">The row to search from.</param>
    /// <param name="marked">The highlighted blocks, which come last.</param>
    /// <param name="ignoreGroupDic">Blocks to pass over, by <see cref="FogOfWar.GetGroupIdByTile"/>.</param>
    public static (int x, int y) Closest(int x, int y, FogBlock[] marked, IReadOnlyDictionary<int, bool>? ignoreGroupDic)
    {
        var (best, least) = ((0, 0), int.MaxValue);
        foreach (var block in marked)
        {
            foreach (var tile in block)
                best = FogOfWar.HasFogAt(tile.x, tile.y) ? tile : best;
        }

        foreach (var tile in new FogBlock(0, 0, FogOfWar.MapSize))
        {
            var distance = ((tile.x - x) * (tile.x - x)) + ((tile.y - y) * (tile.y - y));
            if (distance < least && FogOfWar.HasFogAt(tile.x, tile.y) && !IsMarked(tile)
                && ignoreGroupDic?.ContainsKey(FogOfWar.GetGroupIdByTile(tile.x, tile.y)) != true)
                (best, least) = (tile, distance);
        }

        return best;

        bool IsMarked((int x, int y) tile)
        {
            foreach (var block in marked)
            {
                if (block.Contains(tile.x, tile.y))
                    return true;
            }

            return false;
        }
    }

    /// <summary>
    /// The corner of the nearest block that is fogged by more than the ratio, or else at all; minus the size if there is none.
    /// </summary>
    public static (int x, int y) BlockFor(int groupSize, float ratio, int x, int y)
    {
        var need = (int)MathF.Ceiling(groupSize * groupSize * ratio);
        var (own, found) = ((Row: x / groupSize, Col: y / groupSize), (Row: -1, Col: -1));
        if (CountIn(own.Row, own.Col, groupSize) > need)
            return (own.Row * groupSize, own.Col * groupSize);

        foreach (var block in Rings(own.Row, own.Col, FogOfWar.MapSize / groupSize))
        {
            var count = CountIn(block.Row, block.Col, groupSize);
            if (count > need || (count > 0 && found.Row < 0))
                found = block;
            if (count > need)
                break;
        }

        return (found.Row * groupSize, found.Col * groupSize);
    }

    /// <summary>The fogged tiles of a block, without its last row and column.</summary>
    public static int CountIn(int row, int col, int groupSize) =>
        new FogBlock(row * groupSize, col * groupSize, groupSize - 1).CountFog(withTemp: false);

    private static IEnumerable<(int Row, int Col)> Rings(int row, int col, int blocks)
    {
        for (var r = 1; Math.Min(row, col) + r < blocks || Math.Max(row, col) >= r; r++)
        {
            foreach (var side in (int[])[col + r, col - r])
            {
                for (var along = row - r; along <= row + r; along++)
                    yield return (Within(along), Within(side));
            }

            foreach (var side in (int[])[row - r, row + r])
            {
                for (var along = col - r + 1; along < col + r; along++)
                    yield return (Within(side), Within(along));
            }
        }

        int Within(int index) => Math.Clamp(index, 0, blocks - 1);
    }
}
