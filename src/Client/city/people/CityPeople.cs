using static Client.CityShortcuts;

namespace Client;

/// <summary>Lets the builders, citizens and soldiers of the cities in view come out.</summary>
internal static class CityPeople
{
    /// <summary>Those of the player's own city.</summary>
    public static CityNPC? Own => FindProxy<CityBuildingProxy>()?.MyCityObjData?.m_cityNPCManager;

    public static void Start()
    {
        if (CityRoot == null)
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

    public static void Show(CityObjData city, bool isShown)
    {
        if (!isShown)
            city.StopBuilder();
        else if (city.go != null)
            city.StartBuilder();
    }
}
