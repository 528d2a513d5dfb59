namespace Client;

// Which fog can be explored next, and which is nearest.
public sealed partial class FogOfWar
{
    /// <summary>Not reached from the city; open and reached; fogged and next to such a tile.</summary>
    public const short NotConnection = 0, ConnectionOpen = 1, ConnectionClose = 2;

    private static readonly Stack<(int x, int y)> s_loopStack = new();
    private static short[]? s_connections;

    /// <summary>Floods from a tile through all that is open.</summary>
    public static void BuildConnections(int x, int y, bool isAllOpen, bool clear = true)
    {
        s_connections ??= new short[MapSize * MapSize];
        if (isAllOpen || clear)
            Array.Fill(s_connections, isAllOpen ? ConnectionOpen : NotConnection);

        s_loopStack.Push((x, y));
        while (s_loopStack.TryPop(out var tile))
        {
            if (!FindConnection(tile.x, tile.y))
                continue;

            s_loopStack.Push((tile.x - 1, tile.y));
            s_loopStack.Push((tile.x + 1, tile.y));
            s_loopStack.Push((tile.x, tile.y - 1));
            s_loopStack.Push((tile.x, tile.y + 1));
        }
    }

    public static short GetConnection(int x, int y) => IsInGrid(x, y) ? s_connections?[Tile2Id(x, y)] ?? NotConnection : NotConnection;

    /// <summary>Open for land; else whether the tile's block touches what is reached from the city.</summary>
    public static int CanExploreTile(int x, int y, bool IsJumpHasFog = false)
    {
        if (s_connections == null || (!IsJumpHasFog && !HasFogAt(x, y)))
            return ConnectionOpen;

        foreach (var tile in FogBlock.Around(x, y, GROUP_SIZE))
        {
            if (GetConnection(tile.x, tile.y) == ConnectionClose)
                return ConnectionClose;
        }

        return NotConnection;
    }

    /// <summary>The nearest fogged tile outside the highlights. If only those are left, their last; (0, 0) without any fog.</summary>
    /// <param name="x">The column to search from.</param>
    /// <param name="y">The row to search from.</param>
    /// <param name="ignoreGroupDic">Blocks to pass over, by <see cref="GetGroupIdByTile"/>.</param>
    public static (int x, int y) FindFogClosestAt(int x, int y, IReadOnlyDictionary<int, bool>? ignoreGroupDic = null)
    {
        var marked = s_groups.Values.Select(group => group.Block with { Size = GROUP_SIZE }).ToArray();
        var (best, least) = ((0, 0), int.MaxValue);
        foreach (var block in marked)
        {
            foreach (var tile in block)
                best = HasFogAt(tile.x, tile.y) ? tile : best;
        }

        foreach (var tile in new FogBlock(0, 0, MapSize))
        {
            var distance = ((tile.x - x) * (tile.x - x)) + ((tile.y - y) * (tile.y - y));
            if (distance < least && HasFogAt(tile.x, tile.y) && !IsMarked(tile)
                && ignoreGroupDic?.ContainsKey(GetGroupIdByTile(tile.x, tile.y)) != true)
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

    /// <summary>The fogged tiles of a block, without its last row and column.</summary>
    public static int FindGroup(int row, int col, int groupSize) =>
        new FogBlock(row * groupSize, col * groupSize, groupSize - 1).CountFog(withTemp: false);

    /// <summary>
    /// The corner of the nearest block that is fogged by more than the ratio, or else at all; minus the size if there is none.
    /// </summary>
    public static (int x, int y) FindGroupForUseItem(int groupSize, float ratio, int x, int y)
    {
        var need = (int)MathF.Ceiling(groupSize * groupSize * ratio);
        var (own, found) = ((Row: x / groupSize, Col: y / groupSize), (Row: -1, Col: -1));
        if (FindGroup(own.Row, own.Col, groupSize) > need)
            return (own.Row * groupSize, own.Col * groupSize);

        foreach (var block in Rings(own.Row, own.Col, MapSize / groupSize))
        {
            var count = FindGroup(block.Row, block.Col, groupSize);
            if (count > need || (count > 0 && found.Row < 0))
                found = block;
            if (count > need)
                break;
        }

        return (found.Row * groupSize, found.Col * groupSize);
    }

    public static bool IsAllOpenedArround(int x, int y, int size) =>
        new FogBlock(x - (size / 2), y - (size / 2), size / 2 * 2).CountFog(withTemp: false) == 0;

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

    /// <summary>Enters a tile that has not been visited, and tells whether the flood goes on from it.</summary>
    private static bool FindConnection(int x, int y) => IsInGrid(x, y) && s_connections![Tile2Id(x, y)] == NotConnection
        && (s_connections[Tile2Id(x, y)] = HasFogAt(x, y) ? ConnectionClose : ConnectionOpen) == ConnectionOpen;

    private static void ExtendConnections(int x, int y)
    {
        if (s_connections == null || CanExploreTile(x, y, IsJumpHasFog: true) == NotConnection)
            return;

        s_connections[Tile2Id(x, y)] = NotConnection;
        BuildConnections(x, y, isAllOpen: false, clear: false);
    }
}
