namespace Client;

/// <summary>The cities on screen, by their owners. It announces those that come into view and leave it.</summary>
internal sealed class CitiesInView(GlobalViewLevelMediator levels)
{
    private const int YourCityText = 200034, CityOfText = 300056;

    /// <summary>In view at the level of the city, at that or the tactical one, and from inside.</summary>
    public HashSet<long> Near { get; } = [];

    public HashSet<long> Tactical { get; } = [];

    public HashSet<long> Inside { get; } = [];

    public void Refresh(LandObjDataBase data)
    {
        if (data is not CastleLandObjData city || (GuideLimits.StagesMap && !IsOwn(city)))
            return;

        var isVisible = levels.IsLodVisable(city);
        if (levels.GetViewLevel() > (isVisible ? MapViewLevel.TacticsToStrategy_1 : MapViewLevel.Tactical))
            return;

        if (!isVisible || levels.GetViewLevel() != MapViewLevel.City)
        {
            LeaveNear(city);
        }
        else if (Near.Add(city.playerRid))
        {
            Log.Info($"MapViewLevel.City 城堡进入视野 {city.playerName} {city.objectId}");
            Notify(CmdConstant.CityInViewPort, city.playerRid);
        }

        if (!isVisible || levels.GetViewLevel() > MapViewLevel.Tactical)
        {
            LeaveTactical(city);
        }
        else if (Tactical.Add(city.playerRid))
        {
            Log.Info($"MapViewLevel.Tactical 城堡进入视野 {city.playerName} {city.objectId}");
            Notify(CmdConstant.MapCreateOtherCity, city);
        }

        if (!isVisible || !levels.IsNearEnoughToEnter || !levels.IsInSide(city.objectPos.X, city.objectPos.Y))
            LeaveInside(city);
        else if (!GuideLimits.HoldsBackNews && Inside.Add(city.playerRid))
            Greet(city);
    }

    public void LeaveNear(LandObjDataBase data)
    {
        if (data is CastleLandObjData city && Near.Remove(city.playerRid))
            Notify(CmdConstant.CityOutViewPort, city.playerRid);
    }

    public void LeaveTactical(LandObjDataBase data)
    {
        if (data is CastleLandObjData city)
            Tactical.Remove(city.playerRid);
    }

    public void LeaveInside(LandObjDataBase data)
    {
        if (data is CastleLandObjData city && Inside.Remove(city.playerRid))
            Notify(CmdConstant.CityOutDefaultViewPort, city.playerRid);
    }

    /// <summary>A city that has fled leaves bare ground, from which the visitor's view rises to the map.</summary>
    public void RiseFrom(long rid)
    {
        const float Milliseconds = 300;
        if (rid != Proxy<PlayerProxy>().Rid && Inside.Contains(rid) && WorldMainCamera.Instance is { } camera && !camera.IsAutoMoving())
            camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), Milliseconds);
    }

    /// <summary>A reconnect forgets them without a word, and they may not be there afterwards.</summary>
    public void LeaveForeignCities()
    {
        var owners = Inside.Where(rid => rid != Proxy<PlayerProxy>().Rid).ToList();
        Inside.ExceptWith(owners);
        owners.ForEach(rid => Notify(CmdConstant.CityOutDefaultViewPort, rid));
    }

    private static bool IsOwn(CastleLandObjData city) => city.playerRid == Proxy<PlayerProxy>().Rid;

    private static void Greet(CastleLandObjData city)
    {
        var name = IsOwn(city) ? Text(YourCityText) : Text(CityOfText, UIHelper.GetPlayerName(city.playerName, city.guildAbbName));
        Notify(CmdConstant.CityInDefaultViewPort, city.playerRid);

        // The ribbon over somebody's city says the same, and the tip would outlast it.
        var tip = Tip.CreateTip(name, Tip.TipStyle.City);
        tip.IsNeedless = () => UI.s_shareCityView.IsOpen;
        tip.Show();
    }
}
