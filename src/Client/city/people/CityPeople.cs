using static Client.CityGlobalMediator;

namespace Client;

/// <summary>Tells the builders, citizens and soldiers what happens in the city.</summary>
internal sealed class CityPeople(CityGlobalMediator scene)
{
    /// <summary>Nobody comes out while the city changes its age.</summary>
    public bool AreHidden { get; set; }

    /// <summary>Those of the player's own city.</summary>
    public static CityNPC? Own => FindProxy<CityBuildingProxy>()?.MyCityObjData?.m_cityNPCManager;

    public void Start()
    {
        if (AreHidden || scene.CityBuildingContainer == null)
            return;

        Own?.StartNPC();
        foreach (var rid in View.m_isViewCityID.Where(rid => rid != Player.Rid))
        {
            if (City.GetCityObjData(rid) is { } city)
                Show(city, true);
        }
    }

    public static void Stop()
    {
        foreach (var city in City.OtherCityDic.Values)
            city.StopBuilder();
    }

    public void Show(CityObjData city, bool isShown)
    {
        if (!isShown)
            city.StopBuilder();
        else if (city.go != null && !(AreHidden && city.rid == Player.Rid))
            city.StartBuilder();
    }
}
