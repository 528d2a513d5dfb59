namespace Client;

/// <summary>What the march that a window chooses or composes is for.</summary>
public enum OpenPanelType
{
    None,
    Common,
    CreateRally,
    JoinRally,
    Reinfore,
    GuildBuilding,
}
