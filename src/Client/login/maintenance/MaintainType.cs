namespace Client;

/// <summary>Why the login has stopped: the data of the maintenance window.</summary>
public enum MaintainType
{
    Normal = 0,
    ForceUpdate = 1,
    OptionalUpdate = 2,
    HotfixUpdate = 3,
}
