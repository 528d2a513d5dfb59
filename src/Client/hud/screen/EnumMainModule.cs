namespace Client;

/// <summary>The groups of the main screen that come and go as a whole.</summary>
[Flags]
public enum EnumMainModule
{
    All = -1,
    None = 0,
    CurAge = 1 << 0,
    Events = 1 << 1,
    HotTask = 1 << 2,
    Chat = 1 << 3,
    Features = 1 << 4,
    FlagWarn = 1 << 5,
    Queue = 1 << 6,
    Position = 1 << 8,
    Map = 1 << 9,
    LodMenu = 1 << 10,
    PlayerPowerInfo = 1 << 11,
    PlayerResources = 1 << 12,
    SearchOrBuild = 1 << 13,
    CityOrWorld = 1 << 14,
    Server = 1 << 15,
    Mail = 1 << 16,
    Help = 1 << 17,
}

/// <summary>The zooms by which the modules go, each named after the camera's preset at its far end.</summary>
public enum OpenLodUILevel
{
    city_bound,
    dispatch,
    TacticsToStrategy1,
    TacticsToStrategy2,
    strategic_min,
    max,
    limit_max,
}
