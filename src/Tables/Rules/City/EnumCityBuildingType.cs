namespace Tables;

/// <summary>The kinds of building, as the tables and the server number them. Roads are the types from 200 to 299.</summary>
public enum EnumCityBuildingType
{
    TownCenter = 1,
    Farm = 2,
    Sawmill = 3,
    Quarry = 4,
    SilverMine = 5,
    CityWall = 6,
    BuilderHut = 7,
    GuardTower = 8,
    Barracks = 9,
    Stable = 10,
    ArcheryRange = 11,
    SiegeWorkshop = 12,
    Academy = 13,
    Hospital = 14,
    Storage = 15,
    AllianceCenter = 16,
    Castel = 17,
    Tavern = 18,
    TradingPost = 19,
    Market = 20,
    CourierStation = 21,
    ScoutCamp = 28,
    BulletinBoard = 29,
    Monument = 30,
    Smithy = 31,
    Road = 50,
    tree = 51,
    tree2 = 52,
    tree3 = 53,
    tree4 = 54,
    NewRoad = 200,
    NewRoadMax = 300,
}

/// <summary>The tabs of the build menu.</summary>
public enum EnumBuildingGroupType
{
    NON,
    Economic,
    Military,
    Decorative,
}
