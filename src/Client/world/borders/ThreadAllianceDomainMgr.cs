namespace Client;

/// <summary>The land of one alliance in one style. The lists are only read.</summary>
public sealed record AllianceParam(
    long allianceId, TerritoryType type, float uvStep, float width, List<ObjectData> objectList,
    Dictionary<long, List<DomainItem>> objectItemMap);

/// <summary>A block's outline, and how its lines are drawn.</summary>
public sealed class DomainMapItemParam(AllianceParam alliance, DomainMapItem mapItem, IReadOnlyList<Rect> land)
{
    private bool m_isComplete;

    public AllianceParam Alliance { get; } = alliance;

    public DomainMapItem mapItem { get; } = mapItem;

    /// <summary>Its cells, joined to rows.</summary>
    public IReadOnlyList<Rect> Land { get; } = land;

    /// <summary>Whether there is nothing left to wait for. The first time that it is traced, its lines are made.</summary>
    public bool Complete()
    {
        if (m_isComplete || mapItem.IsStopCalculateLine)
            return true;
        if (!mapItem.IsCalculateLineFinished)
            return false;

        m_isComplete = true;
        DomainMgr.OnCalculateTerritoryLineCompleted(this);
        return true;
    }
}

/// <summary>A worker's share of the borders: it finds the blocks of some alliances and traces them one by one.</summary>
public sealed class ThreadAllianceDomainMgr
{
    private readonly List<AllianceParam> m_allianceList = [];
    private volatile DomainMapItemParam[]? m_domainMapItemList;
    private volatile bool m_isStopped;
    private Task m_work = Task.CompletedTask;

    /// <summary>Empty until the worker has found all blocks.</summary>
    public IReadOnlyList<DomainMapItemParam> DomainMapItemList => m_domainMapItemList ?? [];

    /// <summary>Before the unit is given to a worker.</summary>
    public void InsertAlliance(AllianceParam alliance) => m_allianceList.Add(alliance);

    /// <summary>Gives it to a worker.</summary>
    public void Start() => m_work = Workers.Watch(Task.Run(CheckAllianceBlock));

    /// <summary>The worker's whole task.</summary>
    public void CheckAllianceBlock()
    {
        m_domainMapItemList =
        [
            .. from alliance in m_allianceList
               from block in BlocksOf(alliance.objectList)
               select GenerateDomainMapItem(alliance, block),
        ];
        foreach (var block in m_domainMapItemList)
        {
            if (m_isStopped)
                return;

            block.mapItem.CalculateTerritoryLine();
        }
    }

    public void StopCalculateLine()
    {
        m_isStopped = true;
        foreach (var block in DomainMapItemList)
            block.mapItem.IsStopCalculateLine = true;
    }

    /// <summary>Makes the lines of what has been traced since the last call. True once there is no more to come.</summary>
    public bool Dispose()
    {
        if (m_work.Exception is { } error)
        {
            CoreUtils.LogCaught(error);
            return true;
        }

        if (m_domainMapItemList is not { } blocks)
            return false;

        var isDone = true;
        foreach (var block in blocks)
            isDone &= block.Complete();
        return isDone;
    }

    /// <summary>Objects whose squares overlap, directly or through others. Those that merely touch do not.</summary>
    private static IEnumerable<List<long>> BlocksOf(List<ObjectData> objects)
    {
        var left = objects.DistinctBy(one => one.objectId).ToList();
        while (left.Count > 0)
        {
            List<ObjectData> block = [left[^1]];
            left.RemoveAt(left.Count - 1);
            for (var i = 0; i < block.Count; i++)
            {
                var one = block[i];
                for (var j = left.Count - 1; j >= 0; j--)
                {
                    if (!Overlap(one, left[j]))
                        continue;

                    block.Add(left[j]);
                    left[j] = left[^1];
                    left.RemoveAt(left.Count - 1);
                }
            }

            yield return block.ConvertAll(one => one.objectId);
        }
    }

    private static bool Overlap(ObjectData one, ObjectData other) =>
        2 * Math.Max(Math.Abs(one.x - other.x), Math.Abs(one.y - other.y)) < one.size + other.size;

    private static DomainMapItemParam GenerateDomainMapItem(AllianceParam alliance, List<long> block)
    {
        var items = block.SelectMany(id => alliance.objectItemMap.GetValueOrDefault(id) ?? []).ToList();
        if (items.Count == 0)
            return new DomainMapItemParam(alliance, new DomainMapItem(0, 0, 0, 0, alliance.type), []);

        var (left, bottom) = (items.Min(item => item.startPosX), items.Min(item => item.startPosY));
        var map = new DomainMapItem(
            items.Max(item => item.endPosX) - left, items.Max(item => item.endPosY) - bottom, left, bottom, alliance.type);
        items.ForEach(map.AddTerritoryItem);
        return new DomainMapItemParam(alliance, map, RowsOf(items));
    }

    private static List<Rect> RowsOf(List<DomainItem> items)
    {
        var rows = new List<Rect>();
        foreach (var (x, y) in items.Select(item => (item.startPosX, item.startPosY)).Distinct().OrderBy(cell => (cell.startPosY, cell.startPosX)))
        {
            if (rows.Count > 0 && rows[^1] is var row && row.Y == y && row.X + row.Width == x)
                rows[^1] = row with { Width = row.Width + TerritoryRules.CellSize };
            else
                rows.Add(new Rect(x, y, TerritoryRules.CellSize, TerritoryRules.CellSize));
        }

        return rows;
    }
}
