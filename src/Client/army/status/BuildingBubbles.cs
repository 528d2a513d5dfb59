namespace Client;

/// <summary>One kind of HUD element, at most one for each building, whichever model that gets.</summary>
/// <param name="fill">Draws the state of the building with this index, also into a bubble that has only just loaded.</param>
/// <param name="farthest">The zoom up to which they are shown.</param>
public sealed class BuildingBubbles<TView>(string assetName, Vector2 offset, Action<TView, long> fill, float farthest = HUDUI.CityDxf)
    where TView : GameView
{
    private readonly Dictionary<long, HUDUI> m_huds = [];

    public IEnumerable<TView> Views => m_huds.Keys.Select(ViewOf).OfType<TView>();

    /// <summary>Null without a bubble, and while it loads.</summary>
    public TView? ViewOf(long index) =>
        m_huds.GetValueOrDefault(index) is { bDispose: false } hud && hud.uiObj.Exists() ? (TView?)hud.gameView : null;

    public void Set(long index, bool isShown, HUDLayer layer = HUDLayer.city_top)
    {
        var model = isShown ? BuildingAnchor.Of(index) : null;
        if (m_huds.GetValueOrDefault(index) is { } known && known.StaysOver(model))
        {
            if (known.layer != layer)
                HUDManager.Instance?.UpdateHUDLayer(known, layer);
            Fill(index);
            return;
        }

        if (m_huds.Remove(index, out var old))
            old.Close();
        if (model != null)
            m_huds[index] = HudCreate(index, model, layer);
    }

    private HUDUI HudCreate(long index, SceneObject model, HUDLayer layer) =>
        HUDUI.Register(assetName, typeof(TView), layer, model).SetData(index).SetCameraLodDist(0, farthest)
            .SetPosOffset(offset).SetScaleAutoAnchor(true).SetInitCallback(_ => Fill(index)).Show();

    private void Fill(long index)
    {
        if (ViewOf(index) is { } view)
            fill(view, index);
    }
}
