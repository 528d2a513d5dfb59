namespace Client;

/// <summary>The kinds of the map's objects that are treated alike.</summary>
public enum MapFamily
{
    None,

    /// <summary>Also scouts and caravans.</summary>
    March,
    Monster,
    City,

    /// <summary>The fields and mines that anybody may gather.</summary>
    Mine,

    /// <summary>Villages and caves.</summary>
    Sight,

    /// <summary>An alliance's strongholds and flags.</summary>
    AllianceBuilding,

    /// <summary>Yields its resource to the alliance that holds the land.</summary>
    AlliancePoint,

    /// <summary>Built by an alliance, for its members to gather in.</summary>
    AllianceMine,
    Rune,
    Pass,
    HolySite,
    Fort,
}
