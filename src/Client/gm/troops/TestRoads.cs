namespace Client;

/// <summary>Lays road cells in the player's city that the server does not know, one beside the other.</summary>
internal sealed class TestRoads
{
    private int m_x = -12;
    private long m_index = 10000;

    public void CreateRoad()
    {
        var road = new CityBuildingInfo(m_index++, EnumCityBuildingType.NewRoad, isPlayer: true);
        road.SetPos(m_x++, -12);
        Global<CityGlobalMediator>().CreateCityBuilding(road);
    }
}
