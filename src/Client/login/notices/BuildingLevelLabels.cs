namespace Client;

/// <summary>The labels "Level N" that float over buildings whose level has just risen. The city keeps one of these.</summary>
public sealed class BuildingLevelLabels
{
    private const double Seconds = 3;
    private const int LevelText = 1952041;

    private readonly Dictionary<SceneObject, HUDUI> m_shown = [];

    /// <summary>Replaces the label that the building still has.</summary>
    public void Show(SceneObject building, int level)
    {
        m_shown.GetValueOrDefault(building)?.Close();
        var label = m_shown[building] =
            HUDUI.Register(UI_Item_UpgradeView.VIEW_NAME, typeof(UI_Item_UpgradeView), HUDLayer.city_top, building)
            .SetScaleAutoAnchor(true).SetPosOffset(new Vector2(0, 80))
            .SetCameraLodDist(0, HUDUI.CityDxf)
            .SetInitCallback(hud => ((UI_Item_UpgradeView)hud.gameView!).m_lbl_languageText_LanguageText.text = LanguageUtils.getTextFormat(LevelText, level))
            .SetCloseCallback(_ => m_shown.Remove(building))
            .Show();
        Timer.Start(Seconds, () => label.Close());
    }
}
