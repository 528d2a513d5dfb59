namespace Client;

/// <summary>One kind of soldier in a formation, or in a march that is being composed.</summary>
public sealed class FormationUnit
{
    public int unitId;
    public int unitCount;
    public int unitMaxCount;
    public int unitType;
    public int unitLevel;
    public int unitserverId;
}
