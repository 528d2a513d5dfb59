namespace Client;

/// <summary>The kinds of order that a march can be given.</summary>
public enum TroopAttackType
{
    None = -1,

    /// <summary>To open ground.</summary>
    Space,
    Attack,
    Reinforce,

    /// <summary>To join a rally.</summary>
    Assembled,
    Collect,
    Retreat,
    Scouts,
    Stationed,
    ScoutsBack,
    TransportBack,
}
