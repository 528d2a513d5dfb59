namespace Client;

/// <summary>The blocks of a formation. The arms have the numbers of the column <c>type</c> of the troops' table.</summary>
public enum ENUM_FORMATION_CATEGORY
{
    Hero,
    Infantry,
    Cavalry,
    Archery,
    Siege,
    NUMBER,
}
