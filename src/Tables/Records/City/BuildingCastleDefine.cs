namespace Tables;

/// <summary>Rally troop capacity per castle level.</summary>
[Numbered]
public class BuildingCastleDefine : IComputedKey
{
    public int id;
    public int level;
    public int massTroopsCapacity;

    int IComputedKey.Key => level;
}
