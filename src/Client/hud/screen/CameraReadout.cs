/*
 * Turns each move of the camera into what the main screen displays. The constructor reads the zoom
 * thresholds and sets a first state; after that OnWorldViewChange updates the coordinates, passes
 * the zoom level to the modules, swaps the buttons and redraws the overview. The last position and
 * button state are remembered, so that labels and buttons are touched only on a change.
 */
using System.Globalization;

namespace Client;

/// <summary>Follows the world camera with the coordinates, the modules' zoom level and the buttons between city and map.</summary>
public sealed class CameraReadout
{
    private const int UnitsPerPosition = 6;

    private readonly MainInterfaceView m_view;
    private readonly MainModules m_modules;
    private readonly float[] m_openLodUILevel;
    /// <summary>
    /// Null until the first call, which therefore always writes the labels.
    /// </summary>
    private (int X, int Y, long Kingdom)? m_shown;
    private bool m_isOutSide;

    public CameraReadout(MainInterfaceView view, MainModules modules, WorldMainCamera camera)
    {
        (m_view, m_modules) = (view, modules);
        // The camera is asked by member name, so renaming a level changes the lookup. The array
        // follows the order of the enum's values, which lets a level serve as its index.
        m_openLodUILevel = Array.ConvertAll(Enum.GetNames<OpenLodUILevel>(), camera.getCameraDxf);
        var dxf = camera.getCurrentCameraDxf();
        // Set outright, because OnCityButtonChange acts only on a difference from the remembered
        // state.
        SetCityButton(outSide: GetOpenLodUILevel(dxf) != OpenLodUILevel.city_bound);
        ShowPosition(camera.viewCenter.X, camera.viewCenter.Y);
    }

    public OpenLodUILevel GetOpenLodUILevel(float dxf)
    {
        var level = OpenLodUILevel.city_bound;
        // Climbs while the distance is beyond the level's threshold. With thresholds of 100 and
        // 200, 150 gives the second level and exactly 100 still the first; limit_max ends the
        // climb.
        while (level < OpenLodUILevel.limit_max && dxf > m_openLodUILevel[(int)level])
            level++;
        return level;
    }

    public void OnWorldViewChange(float x, float y, float dxf)
    {
        ShowPosition(x, y);
        // The modules get the new level first, as RefreshOverview reads which of them are shown.
        m_modules.OnCityZoom(GetOpenLodUILevel(dxf));
        OnCityButtonChange();

        RefreshOverview();
    }

    /// <summary>The minimap's outline and the far map's overlays.</summary>
    public void RefreshOverview()
    {
        if (m_modules.Shown[EnumMainModule.Map])
            m_view.m_UI_Item_Map.RefreshMinimapViewArea();
        // Called even when the menu is hidden, since it takes that state as its argument.
        m_view.m_UI_Item_LodMenu.Refresh(m_modules.Shown[EnumMainModule.LodMenu]);
    }

    private void ShowPosition(float x, float y)
    {
        // The cast applies before the division, which is thus in whole numbers: 13.9 becomes 13,
        // then 2.
        var now = (X: (int)MathF.Floor(x) / UnitsPerPosition, Y: (int)MathF.Floor(y) / UnitsPerPosition, Proxy<PlayerProxy>().KingdomId);
        if (m_shown == now)
            return;

        m_shown = now;
        m_view.m_lbl_positionX_LanguageText.text = now.X.ToString(CultureInfo.InvariantCulture);
        m_view.m_lbl_positionY_LanguageText.text = now.Y.ToString(CultureInfo.InvariantCulture);
        m_view.m_lbl_position_server_LanguageText.text = now.KingdomId.ToString(CultureInfo.InvariantCulture);
    }

    private void OnCityButtonChange()
    {
        // With a city position of zero the buttons stay as they are.
        if (Proxy<CityBuildingProxy>().RolePos == Vector2.Zero)
            return;

        var outSide = !Global<GlobalViewLevelMediator>().IsPlayerCityInView();
        if (outSide != m_isOutSide)
            SetCityButton(outSide);
    }

    private void SetCityButton(bool outSide)
    {
        m_isOutSide = outSide;
        m_view.m_btn_build_GameButton.SetVisible(!outSide);
        m_view.m_btn_map_GameButton.SetVisible(!outSide);
        m_view.m_btn_search_GameButton.SetVisible(outSide);
        m_view.m_btn_city_GameButton.SetVisible(outSide);
    }
}
