namespace Client;

/// <summary>What a city or a building shows of a fight. A wall smokes while its city is attacked.</summary>
public enum FireState
{
    NONE,
    FIRED,
    SMOKE,
}
