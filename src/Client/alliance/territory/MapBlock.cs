namespace Client;

/// <summary>
/// A sixteenth of the territory grid: who holds each cell, and who of the same alliance waits for it. Blocks share nothing that
/// changes, so several can apply their claims at once.
/// </summary>
/// <param name="startX">The first column.</param>
/// <param name="startY">The first row.</param>
public sealed class MapBlock(int startX, int startY)
{
    public const int Size = TerritoryRules.Side / TerritoryProxy.MapBlockCount;

    /// <summary>The indices of the held cells, by state and then by alliance.</summary>
    private readonly Dictionary<long, HashSet<int>>[] m_held = [[], [], []];

    private readonly Dictionary<int, List<ObjectTerritoryData>> m_waiting = [];
    private readonly List<(ObjectTerritoryData Source, int Column, int Row)> m_pending = [];
    private readonly HashSet<long> m_touched = [];

    /// <summary>Made with the first claim: most blocks never see one.</summary>
    private DomainItem?[]? m_cells;

    public bool HasNewData => m_pending.Count > 0;

    public DomainItem? GetDomainItem(int column, int row) => m_cells?[GetIndex(column, row)];

    /// <summary>Any one cell of an alliance, an active one if there is one.</summary>
    public DomainItem? GetTerritoryInfo(long allianceId) => m_held
        .Select(byAlliance => byAlliance.GetValueOrDefault(allianceId))
        .FirstOrDefault(cells => cells?.Count > 0) is { } found ? m_cells![found.First()] : null;

    /// <summary>Notes a claim for <see cref="CalNewData"/>.</summary>
    public void AddTileData(ObjectTerritoryData source, int column, int row) => m_pending.Add((source, column, row));

    public void CalNewData()
    {
        foreach (var (source, column, row) in m_pending)
            UpdateTerritotyTile(source, column, row);
        m_pending.Clear();
    }

    /// <summary>Ends an object's claim. A cell that it held goes to the oldest of those that wait and are still on the map.</summary>
    public void RemoveTerritoryTile(long objectId, int column, int row, Predicate<long> isOnMap)
    {
        var index = GetIndex(column, row);
        StopWaiting(index, source => source.object_id == objectId);
        if (m_cells?[index] is not { } cell || cell.objectId != objectId)
            return;

        StopWaiting(index, source => !isOnMap(source.object_id));
        if (m_waiting.GetValueOrDefault(index)?.MinBy(source => (source.createTime, source.object_id)) is { } heir)
        {
            ResetTile(cell, index, heir);
            return;
        }

        Unlist(cell, index);
        m_cells[index] = null;
    }

    /// <summary>Adds the alliances whose cells have changed since the last call.</summary>
    public void TakeTouched(HashSet<long> alliances)
    {
        alliances.UnionWith(m_touched);
        m_touched.Clear();
    }

    /// <summary>Adds the cells in one state, of some alliances or of all, to a view.</summary>
    public void GetTerritorys(TerritoryState state, TerritoryData view, IReadOnlySet<long>? alliances)
    {
        var listed = new HashSet<long>();
        foreach (var (allianceId, indices) in m_held[(int)state].Where(held => alliances?.Contains(held.Key) != false))
        {
            var objects = ValueOf(view.guild_to_build_dic, allianceId);
            foreach (var index in indices)
            {
                var cell = m_cells![index]!;
                if (listed.Add(cell.objectId))
                    objects.Add(new ObjectData(cell.objectId, cell.TerritorySize, cell.TerritoryPosX, cell.TerritoryPosY));
                ValueOf(view.build_to_item_dic, cell.objectId).Add(cell);
            }
        }
    }

    public void Clear()
    {
        Array.ForEach(m_held, byAlliance => byAlliance.Clear());
        m_waiting.Clear();
        m_pending.Clear();
        m_touched.Clear();
        m_cells = null;
    }

    private static TValue ValueOf<TKey, TValue>(Dictionary<TKey, TValue> map, TKey key) where TKey : notnull where TValue : new() =>
        map.TryGetValue(key, out var value) ? value : map[key] = new TValue();

    private int GetIndex(int column, int row) => (row - startY) * Size + (column - startX);

    private void UpdateTerritotyTile(ObjectTerritoryData source, int column, int row)
    {
        var index = GetIndex(column, row);
        m_cells ??= new DomainItem?[Size * Size];
        if (m_cells[index] is not { } cell)
        {
            List(m_cells[index] = new DomainItem(source, column, row, source.State), index);
            return;
        }

        StopWaiting(index, earlier => earlier.object_id == source.object_id);
        if (cell.objectId == source.object_id || (cell.allianceId != source.alliance_id && source.isStaticObject))
        {
            ResetTile(cell, index, source);
        }
        else if (cell.allianceId == source.alliance_id)
        {
            // A mere plan gives way to any other claim of its alliance.
            var givesWay = cell.territoryState == TerritoryState.PreBuild;
            ValueOf(m_waiting, index).Add(givesWay ? (ObjectTerritoryData)cell.Owner : source);
            if (givesWay)
                ResetTile(cell, index, source);
        }
    }

    private void ResetTile(DomainItem cell, int index, ObjectTerritoryData source)
    {
        StopWaiting(index, waiting => waiting == source);
        Unlist(cell, index);
        (cell.Owner, cell.territoryState) = (source, source.State);
        List(cell, index);
    }

    private void StopWaiting(int index, Predicate<ObjectTerritoryData> leaves)
    {
        if (m_waiting.TryGetValue(index, out var sources) && sources.RemoveAll(leaves) > 0 && sources.Count == 0)
            m_waiting.Remove(index);
    }

    private void List(DomainItem cell, int index)
    {
        ValueOf(m_held[(int)cell.territoryState], cell.allianceId).Add(index);
        m_touched.Add(cell.allianceId);
    }

    private void Unlist(DomainItem cell, int index)
    {
        m_held[(int)cell.territoryState][cell.allianceId].Remove(index);
        m_touched.Add(cell.allianceId);
    }
}
