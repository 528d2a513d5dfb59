namespace Client;

// Borders are drawn anew one change after the other; a tap on a place that claims land shows what it claims.
public sealed partial class WorldMgrMediator
{
    /// <summary>A touch that ends nearer than this to where it began is no drag, in pixels.</summary>
    private const float TapPixels = 10;

    private readonly Queue<IReadOnlySet<long>> m_territoryWaitingQueue = [];
    private readonly TerritoryArea m_area = new();
    private Touche3DData m_touchStart;

    /// <summary>The borders of these alliances have changed, or the preview of a building has.</summary>
    public void InsertToTerritoryWaitingQueue(IReadOnlySet<long> alliances) => m_territoryWaitingQueue.Enqueue(alliances);

    private static void OnWorldTerritoryChanged(IReadOnlySet<long> alliances)
    {
        // New ones each time, as the workers go on reading them.
        var territory = Proxy<TerritoryProxy>();
        var active = new TerritoryData { type = TerritoryType.Active, width = 1 };
        var disabled = new TerritoryData { type = TerritoryType.Disable, width = 0.4f, uvStep = 3 };
        var inactive = new TerritoryData { type = TerritoryType.Inactive, width = 0.4f, uvStep = 3 };
        territory.GetTerritoryActices(active, alliances);
        territory.GetTerritoryDisables(disabled, alliances);
        territory.GetTerritoryInactives(inactive, alliances);
        var preview = territory.GetTerritoryFakes().Where(cell => alliances.Contains(cell.allianceId)).ToList();
        DomainMgr.UpdateFakeTerritoryS([active, disabled, inactive], preview, alliances);
    }

    private void ListenToTerritory()
    {
        On<HashSet<long>>(CmdConstant.AllianceTerritoryUpdate, InsertToTerritoryWaitingQueue);
        On<Touche3DData>(CmdConstant.OnTouche3DBegin, touch => m_touchStart = touch);
        On<Touche3DData>(CmdConstant.OnTouche3DEnd, OnTouchEnd);
        On([CmdConstant.EnterCity, CmdConstant.EnterCityShow], m_area.CleanTerritoryArea);
    }

    private void DrawBorders()
    {
        if (DomainMgr.CheckTerritoryUpdate() && m_territoryWaitingQueue.TryDequeue(out var alliances))
            OnWorldTerritoryChanged(alliances);
    }

    private void ClearTerritory()
    {
        m_territoryWaitingQueue.Clear();
        m_area.CleanTerritoryArea();
        DomainMgr.ClearAllLine_S();
    }

    private void OnTouchEnd(Touche3DData touch)
    {
        if (!IsWorldMapStateNormal())
            m_area.CleanTerritoryArea();
        else if (touch.parentName.Length > 0 && touch.parentName == m_touchStart.parentName)
            ShowAreaOf(touch.parentName);
        else if (Vector2.Distance(new Vector2(touch.x, touch.y), new Vector2(m_touchStart.x, m_touchStart.y)) < TapPixels)
            m_area.CleanTerritoryArea();
    }

    /// <summary>Objects of the map are named after their kind and their id. Resource points and centres claim no land.</summary>
    private void ShowAreaOf(string objectName)
    {
        if (ViewLevel <= MapViewLevel.Tactical && objectName.Split('_') is [_, var id] && long.TryParse(id, out var objectId)
            && TroopHelp.GetLandObjData(objectId) is TerritoryLandObjData { objectType: not (>= RssType.GuildFoodResCenter and <= RssType.GuildGemResCenter) } place)
            m_area.ClickLoadTerritoryBg(place);
        else
            m_area.CleanTerritoryArea();
    }
}
