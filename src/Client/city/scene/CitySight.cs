using static Client.CityShortcuts;

namespace Client;

/// <summary>The camera's flights into and out of the player's city, and what cities show at each height.</summary>
/// <param name="isSettled">The city stands whole, and the camera has flown into it.</param>
internal sealed class CitySight(
    BuildingFocus focus, BuildingModels models, NewBuildingPlacement placement, AgeShow ageShow, Func<bool> isSettled)
{
    /// <summary>Whether the player's city and the others show their buildings; null before the first view.</summary>
    private (bool Own, bool Others)? m_shown;

    /// <summary>The camera is on its way into the player's city.</summary>
    private bool m_isEntering;

    private float m_lastUpdateDxf;

    public void Forget() => m_shown = null;

    public void EnterCity(int milliseconds)
    {
        var isAway = Vector2.Distance(WorldCamera.GetViewCenter(), City.RolePos) > 1;
        Debug("迷雾开始拉近镜头");
        m_isEntering = true;
        WorldCamera.Hold(this);
        AudioManager.Instance.PlaySound(AudioEvent.Maininterface_MainCityInOut);
        LookAt(City.RolePos, MoveMilliseconds, () =>
        {
            if (isAway)
                AudioManager.Instance.PlaySound(AudioEvent.Maininterface_ZoomMaxMin);
            Zoom("city_default", milliseconds, Arrive);
        });

        void Arrive()
        {
            m_isEntering = false;
            WorldCamera.Release(this);
            if (CityRoot == null)
                return;

            ageShow.CheckedAgeChange();
            models.RefreshBoards();
        }
    }

    public void ExitCity()
    {
        LookAt(City.RolePos, MoveMilliseconds);
        Zoom("map_tactical", ZoomMilliseconds);
        AudioManager.Instance.PlaySound(AudioEvent.Maininterface_MainCityInOut);
        Notify(CmdConstant.CloseBuildingHudMenu);
    }

    /// <summary>Follows the camera.</summary>
    public void Refresh()
    {
        if (CityRoot == null)
            return;

        ShowWalls();
        if (City.AgeChange && isSettled() && !m_isEntering && View.IsPlayerCityInView())
            ageShow.CheckedAgeChange();

        // A building that was selected from the map stays so while the camera comes down to it.
        if (focus.Selected != null && !View.IsMenuOrinfo() && Dxf > m_lastUpdateDxf)
            placement.LetGo();
        m_lastUpdateDxf = Dxf;
    }

    private void ShowWalls()
    {
        // At every view, because the thinning of a city switches walls too.
        CityRoots.ShowWalls(City.MyCityObjData, IsNear);
        foreach (var rid in View.m_isViewCityIDTactical)
            CityRoots.ShowWalls(City.GetCityObjData(rid), rid == Player.Rid ? IsNear : AreOthersNear);
        if (m_shown == (IsNear, AreOthersNear))
            return;

        m_shown = (IsNear, AreOthersNear);
        models.ShowGround(IsNear);
        foreach (var city in City.OtherCityDic.Values.Where(city => city.rid != Player.Rid || PlayerProxy.LoadCityFinished).ToList())
            CityFires.SetCityFireState(city, show: !IsNearTo(city));
    }
}
