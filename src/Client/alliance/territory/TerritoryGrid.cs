namespace Client;

/// <summary>The 1200 × 1200 cells of the world and the claims that decide who holds them.</summary>
/// <param name="isOnMap">Whether the map still knows an object.</param>
public sealed class TerritoryGrid(Predicate<long> isOnMap)
{
    private const int BlocksPerSide = TerritoryProxy.MapBlockCount;

    private static readonly ParallelOptions s_workers = new() { MaxDegreeOfParallelism = 4 };

    private readonly Dictionary<long, ObjectTerritoryData> m_sources = [];

    private readonly MapBlock[] m_blocks =
    [
        .. from row in Enumerable.Range(0, BlocksPerSide)
           from column in Enumerable.Range(0, BlocksPerSide)
           select new MapBlock(column * MapBlock.Size, row * MapBlock.Size),
    ];

    public ObjectTerritoryData? SourceOf(long objectId) => m_sources.GetValueOrDefault(objectId);

    /// <summary>Null for a free cell, and outside the world.</summary>
    public DomainItem? CellAt(int column, int row) => BlockAt(column, row)?.GetDomainItem(column, row);

    public DomainItem? AnyCellOf(long allianceId) =>
        m_blocks.Select(block => block.GetTerritoryInfo(allianceId)).FirstOrDefault(cell => cell != null);

    /// <summary>Replaces the claims of some objects, and adds to a set the alliances whose borders may have changed.</summary>
    public void Claim(IReadOnlyList<ObjectTerritoryData> sources, HashSet<long> alliances)
    {
        // What is given up is free before anything is claimed, so that it can change hands within one batch.
        foreach (var source in sources)
        {
            if (SourceOf(source.object_id) is { } earlier)
                Release(earlier, earlier.posList.Except(source.posList));
            m_sources[source.object_id] = source;
            alliances.Add(source.alliance_id);
            if (source.lastAllianceId != 0)
                alliances.Add(source.lastAllianceId);
        }

        foreach (var source in sources)
        {
            foreach (var (column, row) in source.posList)
                BlockAt(column, row)?.AddTileData(source, column, row);
        }

        Parallel.ForEach(Array.FindAll(m_blocks, block => block.HasNewData), s_workers, block => block.CalNewData());
        TakeTouched(alliances);
    }

    /// <summary>Ends the claims of some objects.</summary>
    /// <returns>The alliances whose borders may have changed.</returns>
    public HashSet<long> Remove(IEnumerable<long> objectIds)
    {
        var alliances = new HashSet<long>();
        foreach (var objectId in objectIds)
        {
            if (!m_sources.Remove(objectId, out var source))
                continue;

            alliances.Add(source.alliance_id);
            Release(source, source.posList);
        }

        TakeTouched(alliances);
        return alliances;
    }

    public void FillView(TerritoryState state, TerritoryData view, IReadOnlySet<long>? alliances)
    {
        view.guild_to_build_dic.Clear();
        view.build_to_item_dic.Clear();
        foreach (var block in m_blocks)
            block.GetTerritorys(state, view, alliances);
    }

    public void Clear()
    {
        m_sources.Clear();
        Array.ForEach(m_blocks, block => block.Clear());
    }

    private MapBlock? BlockAt(int column, int row) =>
        TerritoryRules.IsOnGrid(column, row) ? m_blocks[row / MapBlock.Size * BlocksPerSide + column / MapBlock.Size] : null;

    private void Release(ObjectTerritoryData source, IEnumerable<(int Column, int Row)> cells)
    {
        foreach (var (column, row) in cells)
            BlockAt(column, row)?.RemoveTerritoryTile(source.object_id, column, row, isOnMap);
    }

    private void TakeTouched(HashSet<long> alliances) => Array.ForEach(m_blocks, block => block.TakeTouched(alliances));
}
