namespace Client;

/// <summary>What the search looks for. The server numbers its kinds alike.</summary>
public enum SearchType
{
    None = -1,
    Barbarian,
    Farmland,
    Mill,
    Stone,
    Gold,
}
