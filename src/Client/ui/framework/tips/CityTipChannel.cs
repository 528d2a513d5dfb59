namespace Client;

/// <summary>
/// The tip that names where the player is, while nothing lies over the map. A new one rewrites the shown one and starts its life anew.
/// </summary>
internal sealed class CityTipChannel : TipChannel
{
    private SceneObject? m_showing, m_leaving;
    private Tween? m_life;

    protected override string TemplateOf(Tip tip) => RS.Tip_City;

    protected override void Show(Tip tip, SceneObject template)
    {
        if (UI.s_Loading.IsOpen || CoreUtils.uiManager.LayerActiveViewCount(UILayer.WindowLayer) > 0)
            return;

        m_leaving.OrNull()?.Destroy();
        m_showing = tip.go = m_showing.OrNull() ?? Instantiate(template);
        // Whatever is opened now shall lie over it.
        m_showing.SetParent(CoreUtils.uiManager.GetUILayer(UILayer.FullViewMenuLayer).Object);
        m_life?.Kill();
        m_life = After(SecondsToRead(FillPlate(m_showing, tip.text)), () =>
        {
            End(m_showing);
            (m_leaving, m_showing) = (m_showing, null);
        });
    }
}
