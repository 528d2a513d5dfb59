namespace Tables;

/// <summary>One row per equipment item.</summary>
public class EquipDefine
{
    public int itemID { get; set; } // the item id
    public int group;
    public int useLevel;
    public List<int> makeMaterial = null!;
    public List<int> makeMaterialNum = null!;
    public int costGold;
    public List<int> decomposeMaterial = null!;
    public List<int> decomposeMaterialNum = null!;
    public List<int> att = null!;
    public List<int> attAddEx = null!;
    public List<int> attAdd = null!;
    public int compose;
    public int order;
}
