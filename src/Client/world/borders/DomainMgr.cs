namespace Client;

/// <summary>A ready outline: its points, its colour, and the direction in which they run.</summary>
public sealed record TeritoryLod3Data(Vector2[] points, Color color, byte dir);

/// <summary>
/// The borders of alliances. One computation at a time traces them on up to four workers; the main thread asks once a frame what is
/// done and makes the lines.
/// </summary>
public static class DomainMgr
{
    private const int UnitCount = 4, FewestPoints = 3;

    /// <summary>Points that must run anticlockwise.</summary>
    private const byte Anticlockwise = 2;

    private static readonly List<ThreadAllianceDomainMgr> s_threadAllianceDomainList = [];
    private static SceneObject? s_territoryTacticalLineRoot;

    private static DomainLineMgr Lines => DomainLineMgr.Instance;

    /// <summary>Holds every line.</summary>
    public static SceneObject territoryTacticalLineRoot =>
        s_territoryTacticalLineRoot = s_territoryTacticalLineRoot.OrNull() ?? new SceneObject("AllTerritoryTacticalLine_0_3");

    /// <summary>Draws the borders of some alliances anew, or all borders. Only while <see cref="CheckTerritoryUpdate"/> is true.</summary>
    /// <param name="territoryDatas">At most one of each style. They must not change any more.</param>
    /// <param name="targets">The alliances; null for all.</param>
    public static void UpdateTerritoryS(IReadOnlyList<TerritoryData> territoryDatas, IReadOnlySet<long>? targets) =>
        UpdateFakeTerritoryS(territoryDatas, [], targets);

    /// <summary>As <see cref="UpdateTerritoryS"/>, as if some more cells were held.</summary>
    public static void UpdateFakeTerritoryS(
        IReadOnlyList<TerritoryData> territoryDatas, IReadOnlyList<DomainItem> fakes, IReadOnlySet<long>? targets)
    {
        if (targets == null)
            Lines.ClearAllLine();
        else
            Lines.ClearTargetLine(targets);

        if (territoryDatas.FirstOrDefault(data => data.type == TerritoryType.Active) is { } active)
        {
            foreach (var item in fakes)
                Merge(active, item);
        }

        var alliances = territoryDatas.SelectMany(data => data.guild_to_build_dic.Select(entry =>
            new AllianceParam(entry.Key, data.type, data.uvStep, data.width, entry.Value, data.build_to_item_dic))).ToList();
        s_threadAllianceDomainList.Clear();
        if (alliances.Count == 0)
            return;

        s_threadAllianceDomainList.AddRange(
            Enumerable.Range(0, Math.Min(alliances.Count, UnitCount)).Select(_ => new ThreadAllianceDomainMgr()));
        for (var i = 0; i < alliances.Count; i++)
            s_threadAllianceDomainList[i % s_threadAllianceDomainList.Count].InsertAlliance(alliances[i]);
        s_threadAllianceDomainList.ForEach(unit => unit.Start());
    }

    /// <summary>Makes the lines of what has been traced since the last call. True if nothing is being traced.</summary>
    public static bool CheckTerritoryUpdate()
    {
        var isIdle = true;
        foreach (var unit in s_threadAllianceDomainList)
            isIdle &= unit.Dispose();
        if (isIdle)
        {
            s_threadAllianceDomainList.Clear();
            Lines.DropReplaced();
        }

        return isIdle;
    }

    public static void ClearAllLine_S()
    {
        Log.Info("领土 清空");
        s_threadAllianceDomainList.ForEach(unit => unit.StopCalculateLine());
        s_threadAllianceDomainList.Clear();
        Lines.ClearAllLine();
        Lines.DropReplaced();
    }

    /// <summary>Hidden lines do not follow the zoom, but take it up as they return.</summary>
    public static void SetTerritoryShow_S(bool isShow)
    {
        Lines.SetCanUpdate(isShow);
        territoryTacticalLineRoot.SetActive(isShow);
    }

    /// <summary>Hides the lines and lets them follow the zoom, whatever is asked.</summary>
    public static void SetStrategicShowLODMENU_S(bool isShow)
    {
        territoryTacticalLineRoot.SetActive(false);
        Lines.SetCanUpdate(true);
    }

    /// <summary>Draws one line from ready points.</summary>
    public static void CreateLineFromCache_S(Vector2[] points, float uvStep, float width, Color color, byte dir)
    {
        CheckLineClockwise(points, dir);
        Lines.CreateLine(new LineStyle(color, uvStep, width, TerritoryType.None), points, dir, 0);
    }

    /// <summary>Turns points round that must run anticlockwise and do not.</summary>
    public static void CheckLineClockwise(Vector2[] points, byte dir)
    {
        var area = 0f;
        for (var i = 0; i < points.Length - 1; i++)
            area -= 0.5f * (points[i + 1].Y + points[i].Y) * (points[i + 1].X - points[i].X);
        if (dir == Anticlockwise && area < 0)
            Array.Reverse(points);
    }

    /// <summary>A block is traced: its lines are made so that the land lies on their left.</summary>
    internal static void OnCalculateTerritoryLineCompleted(DomainMapItemParam block)
    {
        var (alliance, outer) = (block.Alliance, block.mapItem.GetOutterTerritoryLine());
        if (outer.Count < FewestPoints)
        {
            Log.Error($"Calculate outer line failed: guild: {alliance.allianceId} array:{outer.Count} ");
            return;
        }

        var style = new LineStyle(block.mapItem.lineColor, alliance.uvStep, alliance.width, alliance.type);
        Lines.CreateLand(style, block.Land, alliance.allianceId);
        Lines.CreateLine(style, Reversed(outer), 0, alliance.allianceId);
        var inner = block.mapItem.GetInnerTerritoryLines();
        for (var i = 0; i < inner.Count; i++)
        {
            if (inner[i].Count < FewestPoints)
                Log.Error($"Calculate inner line failed: guild: {alliance.allianceId} array:{inner[i].Count} index:{i} count:{inner.Count}");
            else
                Lines.CreateLine(style, Reversed(inner[i]), 0, alliance.allianceId);
        }
    }

    private static Vector2[] Reversed(IReadOnlyList<(int X, int Y)> line) =>
        [.. line.Reverse().Select(point => new Vector2(point.X, point.Y))];

    private static void Merge(TerritoryData data, DomainItem item)
    {
        if (data.build_to_item_dic.TryGetValue(item.objectId, out var items))
        {
            items.Add(item);
            return;
        }

        data.build_to_item_dic[item.objectId] = [item];
        if (!data.guild_to_build_dic.TryGetValue(item.allianceId, out var objects))
            data.guild_to_build_dic[item.allianceId] = objects = [];
        objects.Add(new ObjectData(item.objectId, item.TerritorySize, item.TerritoryPosX, item.TerritoryPosY));
    }
}
