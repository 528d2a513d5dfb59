namespace Client;

/// <summary>The side of a formation, which chooses the effect of its blows.</summary>
public enum ENUM_FORMATION_CAMP
{
    Mine,
    Ally,
    Enemy,
}
