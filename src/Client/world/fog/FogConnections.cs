namespace Client;

/// <summary>What is open and reached from the city, and which fog lies beside it and can be explored next.</summary>
internal sealed class FogConnections
{
    private readonly short[] m_states = new short[FogOfWar.MapSize * FogOfWar.MapSize];
    private readonly Stack<(int x, int y)> m_loopStack = new();

    public short StateOf(int x, int y) => FogOfWar.IsInGrid(x, y) ? m_states[FogOfWar.Tile2Id(x, y)] : FogOfWar.NotConnection;

    /// <summary>Floods from a tile through all that is open.</summary>
    public void Build(int x, int y, bool isAllOpen, bool clear)
    {
        if (isAllOpen || clear)
            Array.Fill(m_states, isAllOpen ? FogOfWar.ConnectionOpen : FogOfWar.NotConnection);

        m_loopStack.Push((x, y));
        while (m_loopStack.TryPop(out var tile))
        {
            if (!FindConnection(tile.x, tile.y))
                continue;

            m_loopStack.Push((tile.x - 1, tile.y));
            m_loopStack.Push((tile.x + 1, tile.y));
            m_loopStack.Push((tile.x, tile.y - 1));
            m_loopStack.Push((tile.x, tile.y + 1));
        }
    }

    /// <summary>Whether the tile's block touches what is reached from the city.</summary>
    public bool IsReached(int x, int y)
    {
        foreach (var tile in FogBlock.Around(x, y, FogOfWar.GROUP_SIZE))
        {
            if (StateOf(tile.x, tile.y) == FogOfWar.ConnectionClose)
                return true;
        }

        return false;
    }

    /// <summary>A tile has been opened, and what lies behind it may be reached now.</summary>
    public void Extend(int x, int y)
    {
        if (!IsReached(x, y))
            return;

        Close(x, y);
        Build(x, y, isAllOpen: false, clear: false);
    }

    public void Close(int x, int y) => m_states[FogOfWar.Tile2Id(x, y)] = FogOfWar.NotConnection;

    /// <summary>Enters a tile that has not been visited, and tells whether the flood goes on from it.</summary>
    private bool FindConnection(int x, int y) => FogOfWar.IsInGrid(x, y) && FogOfWar.Tile2Id(x, y) is var id
        && m_states[id] == FogOfWar.NotConnection
        && (m_states[id] = FogOfWar.HasFogAt(x, y) ? FogOfWar.ConnectionClose : FogOfWar.ConnectionOpen) == FogOfWar.ConnectionOpen;
}
