namespace Client;

/// <summary>The kinds of entry in a list of what the player has under way.</summary>
public enum TroopMainCreateDataType
{
    None = 0,
    Troop = 1,
    Scout = 2,
    Transport = 3,
    All = Transport,
}
