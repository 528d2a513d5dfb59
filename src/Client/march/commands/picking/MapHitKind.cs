namespace Client;

/// <summary>The kinds of collider that a command can aim at.</summary>
public enum MapHitKind
{
    None,
    OwnCity,
    OtherCity,

    /// <summary>A resource point, a village or a cave.</summary>
    RssItem,
    Rune,
    AllianceBuilding,

    /// <summary>A pass or a holy place.</summary>
    Stronghold,
    Fort,
    Monster,

    /// <summary>Also a scout or a caravan.</summary>
    March,
}
