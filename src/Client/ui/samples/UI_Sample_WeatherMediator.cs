/*
 * Shows rain, storm, snowy land and three times of day over the loaded world. Weather and light
 * are separate: Show moves the camera and restarts the weather, while Light blends from the time
 * last set to a new one. InitData switches the weather object on before it starts the rain, and
 * OnRemove clears the weather, switches the object off and brings back daylight.
 */
namespace Client;

/// <summary>The sample of the weather and the times of day, over the real land; nothing in the game starts the weather.</summary>
public sealed class UI_Sample_WeatherMediator(SceneObject go) : WindowMediator<UI_Sample_WeatherView>(go)
{
    private const int Day = 1, Dusk = 2, Night = 3;

    private static readonly UIInfo s_window = new(UI_Sample_WeatherView.VIEW_NAME, typeof(UI_Sample_WeatherView), UI.s_popWin);
    /// <summary>
    /// The snow button only moves the view to the second place and starts nothing there; the other
    /// weathers use the first.
    /// </summary>
    private static readonly Vector2 s_inland = new(1630, 1480), s_snowyEdge = new(120, 2500);

    /// <summary>
    /// The time now shown, from which the next change of light sets out.
    /// </summary>
    private int m_time = Day;

    private static WeatherMgr Weather => WeatherMgr.Instance!;

    public static void Open()
    {
        SampleWindows.Hub.Close();
        s_window.Show();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // Show reaches the manager through a property that assumes it exists, so its absence has
        // to be caught here.
        if (WeatherMgr.Instance is not { } weather)
            return;

        Show(s_inland, null);
        weather.Object.SetActive(false);
        Light(Day);
    }

    public override bool onMenuBackCallback()
    {
        // The world panel is a window of its own, opened by the last button, and would otherwise
        // stay open over the hub.
        UI.s_WorldPanelInfo.Close();
        Close();
        SampleWindows.Hub.Show();
        return true;
    }

    protected override void InitData()
    {
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.SetCameraDxf(camera.getCameraDxf("FTE_Scout"), WorldMainCamera.INVALID_FLOAT_VALUE);
        TerrainManager.Instance!.LoadWorld(() => { });
        Weather.Object.SetActive(true);
        Light(Day);
        Show(s_inland, Weather.StartRain);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back_GameButton.OnClick(() => onMenuBackCallback());
        UI_Sample_HubMediator.Offer(view.m_btn1, "Rain", () => Show(s_inland, Weather.StartRain));
        // The joined delegates run in order: first the storm starts, then the group of thunder
        // plays.
        UI_Sample_HubMediator.Offer(
            view.m_btn2, "Storm", () => Show(s_inland, Weather.StartThunderstorm + (Action)Weather.PlayGroupThunder));
        UI_Sample_HubMediator.Offer(view.m_btn3, "Snow", () => Show(s_snowyEdge, null));
        UI_Sample_HubMediator.Offer(view.m_btn4, "Clear", () => Show(s_inland, null));
        UI_Sample_HubMediator.Offer(view.m_btn5, "Dusk", () => Light(Dusk));
        UI_Sample_HubMediator.Offer(view.m_btn6, "Night", () => Light(Night));
        UI_Sample_HubMediator.Offer(view.m_btn7, "Day", () => Light(Day));
        UI_Sample_HubMediator.Offer(view.m_btn_panel, "World panel", () => UI.s_WorldPanelInfo.Show());
    }

    /// <summary>Starting the weather anew puts its next whim off for a while.</summary>
    private static void Show(Vector2 place, Action? start)
    {
        WorldMainCamera.Instance?.ViewTerrainPos(place.X, place.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        // Both are stopped whichever ran before, so a choice replaces the last one. With no start
        // given, this leaves clear weather.
        Weather.StopRain();
        Weather.StopThunderstorm();
        Weather.StartUpdateRain(enable_thunder: true);
        start?.Invoke();
    }

    private void Light(int time)
    {
        if (BuildingLightingColor.Instance is not { } lights || DayNightManager.Instance is not { } sky)
            return;

        // Arguments are evaluated from left to right, so the first setting still reads the old
        // time and the second stores the new one. From day to night that is SettingAt(1), then
        // SettingAt(3). When either manager is missing, the early return leaves m_time unchanged.
        sky.UpdateLighting(lights.SettingAt(m_time), lights.SettingAt(m_time = time), 1, 0);
        sky.SetIsNight(time == Night);
    }
}
