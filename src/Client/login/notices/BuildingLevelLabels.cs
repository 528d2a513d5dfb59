namespace Client;

/// <summary>The labels with the new level that float over buildings whose level has just risen. The city keeps one of these.</summary>
public sealed class BuildingLevelLabels
{
    private const double Seconds = 3;
    private const int LevelText = 2109007;

    private readonly Dictionary<SceneObject, HUDUI> m_shown = [];

    /// <summary>Replaces the label that the building still has.</summary>
    public void Show(SceneObject building, int level)
    {
        m_shown.GetValueOrDefault(building)?.Close();
        var label = m_shown[building] =
            HUDUI.Register(UI_Item_UpgradeView.VIEW_NAME, typeof(UI_Item_UpgradeView), HUDLayer.city_top, building)
            .SetPosOffset(new Vector2(0, 80))
            .SetCameraLodDist(0, HUDUI.CityDxf)
            .SetInitCallback(hud => ((UI_Item_UpgradeView)hud.gameView!).m_lbl_languageText_LanguageText.Set(LevelText, level))
            .SetCloseCallback(_ => m_shown.Remove(building))
            .Show();
        Timer.Start(Seconds, () => label.Close());
    }
}
