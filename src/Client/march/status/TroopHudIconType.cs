namespace Client;

/// <summary>The command buttons over a selected march.</summary>
public enum TroopHudIconType
{
    Retreat,
    Stationed,
    Attack,
    Investigation,
    Info,
}
