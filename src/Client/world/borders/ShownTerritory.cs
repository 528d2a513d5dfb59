namespace Client;

/// <summary>
/// The land of the alliances: borders are drawn anew one change after the other, and a tap on a place that claims land shows what it
/// claims.
/// </summary>
/// <param name="placement">While something is being placed, no tap shows land.</param>
internal sealed class ShownTerritory(PlacementCheck placement)
{
    /// <summary>A touch that ends nearer than this to where it began is no drag, in pixels.</summary>
    private const float TapPixels = 10;

    private readonly Queue<IReadOnlySet<long>> m_waiting = [];
    private readonly TerritoryArea m_area = new();
    private Touche3DData m_touchStart;

    /// <summary>The borders of these alliances have changed, or the preview of a building has.</summary>
    public void Queue(IReadOnlySet<long> alliances) => m_waiting.Enqueue(alliances);

    public void DrawNext()
    {
        if (DomainMgr.CheckTerritoryUpdate() && m_waiting.TryDequeue(out var alliances))
            Draw(alliances);
    }

    public void Clear()
    {
        m_waiting.Clear();
        HideArea();
        DomainMgr.ClearAllLine_S();
    }

    public void HideArea() => m_area.CleanTerritoryArea();

    public void HideAreaOf(long objectId) => m_area.RemoveOf(objectId);

    public void OnTouchBegin(Touche3DData touch) => m_touchStart = touch;

    public void OnTouchEnd(Touche3DData touch)
    {
        if (!placement.IsOff)
            HideArea();
        else if (touch.parentName.Length > 0 && touch.parentName == m_touchStart.parentName)
            ShowAreaOf(touch);
        else if (Vector2.Distance(new Vector2(touch.x, touch.y), new Vector2(m_touchStart.x, m_touchStart.y)) < TapPixels)
            HideArea();
    }

    private static void Draw(IReadOnlySet<long> alliances)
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

    /// <summary>Resource points and centres claim no land.</summary>
    private void ShowAreaOf(Touche3DData touch)
    {
        if (Global<GlobalViewLevelMediator>().GetViewLevel() <= MapViewLevel.Tactical
            && MapIdentity.Of(touch) is TerritoryLandObjData { Family: not MapFamily.AllianceMine } place)
            m_area.ClickLoadTerritoryBg(place);
        else
            HideArea();
    }
}
