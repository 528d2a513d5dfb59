namespace Client;

/// <summary>How near the map is seen, which decides whether models, labels or icons stand for its objects.</summary>
public enum MapViewLevel
{
    None,
    City,
    Tactical,
    TacticsToStrategy_1,
    TacticsToStrategy_2,
    Strategic,
    Nationwide,
    Continental,
}

/// <summary>The level that a request for a view names.</summary>
public enum ServerMapViewLevel
{
    Tactical,
    Strategic,
    Nationwide,
    Continental,
}

/// <summary>The filters of the far view's menu.</summary>
public enum LodMenuToggle
{
    None,
    Alliance,
    Explore,
    Resoureces,
    Markers,
}
