namespace Client;

/// <summary>
/// Keeps the territory grid in step with the map, answers whose land a place is, and holds the preview of a new building.
/// </summary>
public sealed class TerritoryProxy : GameProxy
{
    public const string ProxyNAME = nameof(TerritoryProxy);
    public const int TerritoryCol = TerritoryRules.Side;
    public const int MapBlockCount = 4;

    public static readonly Vector2 TerritoryPerUnit = new(TerritoryRules.CellSize);

    private const int BatchSize = 80;
    private const double PauseSeconds = 0.03;
    private const float KingdomEdge = TerritoryRules.Side * TerritoryRules.CellSize;

    private readonly TerritoryGrid m_grid = new(id => Proxy<LandObjNodeProxy>().ContainsId(id));
    private readonly Queue<long> m_waitingQueue = [];
    private readonly HashSet<long> m_queued = [];
    private List<DomainItem> m_territoryFakeList = [];
    private bool m_isFakeChange;

    /// <summary>The alliances that the batches of the present run have touched.</summary>
    private HashSet<long> m_touched = [];

    /// <summary>Runs between two batches, and after the last.</summary>
    private Timer? m_pause;

    public static List<(int Column, int Row)> GenerateTerritoryTilePos(int column, int row, int size) =>
        [.. TerritoryRules.Square(column, row, size)];

    /// <summary>The middle of the cell that holds a place, both in client units.</summary>
    public static Vector2 CellCentre(Vector2 place) =>
        (Vector2.Round(place / TerritoryPerUnit, MidpointRounding.ToNegativeInfinity) + new Vector2(0.5f)) * TerritoryPerUnit;

    /// <summary>Whether a circle has its middle outside the kingdom or touches ground that takes no building.</summary>
    public static bool IsPosInNoBuilding(Vector3 pos, float radius, BlockedGround mask) =>
        pos is not { X: >= 1 and < KingdomEdge, Z: >= 1 and < KingdomEdge } || mask.Touches(new Vector2(pos.X, pos.Z), radius);

    public override void OnRemove() => CleanTerritory();

    public void CleanTerritory()
    {
        m_pause?.Cancel();
        m_grid.Clear();
        m_waitingQueue.Clear();
        m_queued.Clear();
        (m_touched, m_territoryFakeList) = ([], []);
    }

    /// <summary>Works through changed objects a batch at a time, and names the alliances concerned once at the end.</summary>
    public void UpdateTerritorisDelay(IEnumerable<long> objectIds)
    {
        foreach (var objectId in objectIds.Where(m_queued.Add))
            m_waitingQueue.Enqueue(objectId);
        if (m_pause is not { IsDone: false } && m_waitingQueue.Count > 0)
            UpdateTerritory();
    }

    public void RemoveTerritoris(IEnumerable<LandObjDataBase> objects) =>
        Notify(CmdConstant.AllianceTerritoryUpdate, m_grid.Remove(objects.Select(removed => removed.objectId)));

    public ObjectTerritoryData? GetObjectTerritoryData(long objectId) => m_grid.SourceOf(objectId);

    /// <summary>Fills a view with the active cells of some alliances, or of all.</summary>
    public void GetTerritoryActices(TerritoryData view, IReadOnlySet<long>? alliances = null) =>
        m_grid.FillView(TerritoryState.Active, view, alliances);

    /// <summary>As <see cref="GetTerritoryActices"/>, with the cells that are cut off.</summary>
    public void GetTerritoryDisables(TerritoryData view, IReadOnlySet<long>? alliances = null) =>
        m_grid.FillView(TerritoryState.InValid, view, alliances);

    /// <summary>As <see cref="GetTerritoryActices"/>, with the cells that are planned.</summary>
    public void GetTerritoryInactives(TerritoryData view, IReadOnlySet<long>? alliances = null) =>
        m_grid.FillView(TerritoryState.PreBuild, view, alliances);

    /// <summary>Any one cell of an alliance.</summary>
    public DomainItem? GetTerritoryInfo(long allianceId) => m_grid.AnyCellOf(allianceId);

    /// <summary>Alliance 0 has all the land that is nobody's.</summary>
    public bool IsTerritoryPosInGuildArea(int row, int column, long allianceId) => HolderOf(m_grid.CellAt(column, row)) == allianceId;

    /// <summary>The alliance whose land a place in client units is, or 0.</summary>
    public long GetGuildIdByPos(float x, float z) => HolderOf(CellUnder(x, z));

    public bool IsPosInGuildArea(float x, float z, long allianceId) => GetGuildIdByPos(x, z) == allianceId;

    /// <summary>As <see cref="GetGuildIdByPos"/>, and tells who has lost the place or only plans to hold it.</summary>
    public long IsPosInGuildArea(float x, float z, out bool lostOrPreBuild, out long lostOrPreBuildAllianceId)
    {
        var cell = CellUnder(x, z);
        lostOrPreBuild = cell is { territoryState: not TerritoryState.Active };
        lostOrPreBuildAllianceId = lostOrPreBuild ? cell!.allianceId : 0;
        return HolderOf(cell);
    }

    /// <summary>The cells of the building that is being placed. A change makes a new list.</summary>
    public IReadOnlyList<DomainItem> GetTerritoryFakes() => m_territoryFakeList;

    /// <returns>Whether these are other cells than before.</returns>
    public bool AddFakeTerritory(IReadOnlyList<DomainItem> cells)
    {
        m_isFakeChange = !m_territoryFakeList.Select(Corner).ToHashSet().SetEquals(cells.Select(Corner));
        if (m_isFakeChange)
            m_territoryFakeList = [.. cells];
        return m_isFakeChange;

        static (int, int) Corner(DomainItem cell) => (cell.startPosX, cell.startPosY);
    }

    public void ClearFakeTerritory() => (m_territoryFakeList, m_isFakeChange) = ([], true);

    /// <summary>Whether the preview has changed since this was last asked.</summary>
    public bool HasChangeFake() => Interlocked.Exchange(ref m_isFakeChange, false);

    private static long HolderOf(DomainItem? cell) => cell is { territoryState: TerritoryState.Active } ? cell.allianceId : 0;

    private DomainItem? CellUnder(float x, float z) =>
        m_grid.CellAt((int)(x / TerritoryRules.CellSize), (int)(z / TerritoryRules.CellSize));

    private void UpdateTerritory()
    {
        // First, so that the run goes on even if this batch fails.
        m_pause = Timer.Start(PauseSeconds, AfterPause, realTime: true);
        var sources = new List<ObjectTerritoryData>();
        for (var taken = 0; taken < BatchSize && m_waitingQueue.TryDequeue(out var objectId); taken++)
        {
            m_queued.Remove(objectId);
            if (ObjectTerritoryData.Of(Proxy<LandObjNodeProxy>().GetLandObjDataById<LandObjDataBase>(objectId)) is { } source)
                sources.Add(source);
        }

        m_grid.Claim(sources, m_touched);
    }

    private void AfterPause()
    {
        if (m_waitingQueue.Count > 0)
        {
            UpdateTerritory();
            return;
        }

        (var alliances, m_touched, m_pause) = (m_touched, [], null);
        Notify(CmdConstant.AllianceTerritoryUpdate, alliances);
    }
}
