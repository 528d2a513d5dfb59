namespace Tables;

/// <summary>Rally troop capacity per castle level.</summary>
public class BuildingCastleDefine
{
    public int id;
    public int level;
    public int massTroopsCapacity;
}
