namespace Client;

/// <summary>Whose formation it is; each has its own group of rows in the layout tables.</summary>
public enum ENMU_FORMATION_TYPE
{
    COMMON,
    BARBARIAN,
    RALLY,
    GUARDIAN,
}
