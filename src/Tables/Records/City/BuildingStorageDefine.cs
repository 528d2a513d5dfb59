namespace Tables;

/// <summary>Protected storage per storehouse level for food, wood, stone and gold.</summary>
[Numbered]
public class BuildingStorageDefine : IComputedKey
{
    public int id;
    public int level;
    public int foodCnt;
    public int woodCnt;
    public int stoneCnt;
    public int goldCnt;

    int IComputedKey.Key => level;
}
