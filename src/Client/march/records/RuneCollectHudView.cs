// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>The bar over a march, which fills while it picks up a rune.</summary>
public sealed class RuneCollectHudView
{
    /// <summary>
    /// The bars by the id of their march, at most one for each. Show adds to it and Remove takes
    /// away.
    /// </summary>
    private static readonly Dictionary<long, RuneCollectHudView> s_bars = [];

    /// <summary>
    /// Stays null if Create finds no army to hang the bar on; Close then has nothing to do.
    /// </summary>
    private HUDUI? m_hudUI;
    private MapObjectInfoEntity? m_mapObjectInfo;

    public static void Show(long id)
    {
        if (!s_bars.ContainsKey(id) && Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id) is { } record)
            (s_bars[id] = new RuneCollectHudView()).Create(record);
    }

    public static void Remove(long id)
    {
        if (s_bars.Remove(id, out var bar))
            bar.Close();
    }

    public static void Clear()
    {
        // Dictionary.Remove leaves a running enumeration valid in current .NET, so entries can go
        // during the loop. Adding one here would make it throw.
        foreach (var id in s_bars.Keys)
            Remove(id);
    }

    public void Create(MapObjectInfoEntity record)
    {
        // Set before the callback is registered, since the callback reads it without a null check.
        m_mapObjectInfo = record;
        if (TroopHelp.GetArmyLandObjData(record.objectId) is not { } army)
            return;

        m_hudUI = HUDUI
            .Register(UI_Pop_TroopsCollectBarView.VIEW_NAME, typeof(UI_Pop_TroopsCollectBarView), HUDLayer.world, army.gameobject)
            .SetCameraLodDist(0, TroopHUDMediator.FarthestZoom).SetUpdateCallback(UpdateCollectRuneProgressBar, 1).Show();
    }

    public void Close() => m_hudUI?.Close();

    /// <summary>
    /// The share of the time that has passed: 3 of 12 gives 0.25. The cast to float comes before
    /// the division, which would otherwise cut to whole numbers, and Math.Max keeps a configured 0
    /// from dividing by zero.
    /// </summary>
    private void UpdateCollectRuneProgressBar() => (m_hudUI?.gameView as UI_Pop_TroopsCollectBarView)?.m_img_bar_PolygonImage.FillAmount =
        (float)(ServerNow - m_mapObjectInfo!.collectRuneTime) / Math.Max(1, Data.Config.collectCircleTime);
}
