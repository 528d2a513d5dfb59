/*
 * Describes an item as equipment: what it is made from, what it breaks down into, its attributes
 * and its set. itemID is an ItemDefine id, so each row extends an item.
 */
namespace Tables;

/// <summary>One row per equipment item.</summary>
public class EquipDefine
{
    [Refers<ItemDefine>]
    public int itemID { get; set; } // the item id
    /// <summary>
    /// Refers to the key of EquipMaterialGroupDefine, whereas EquipMaterialDefine.group matches
    /// that table's group column.
    /// </summary>
    [Refers<EquipMaterialGroupDefine>]
    public int group;
    public int useLevel;
    [Refers<ItemDefine>]
    public List<int> makeMaterial = null!;
    public List<int> makeMaterialNum = null!;
    public int costGold;
    [Refers<ItemDefine>]
    public List<int> decomposeMaterial = null!;
    public List<int> decomposeMaterialNum = null!;
    [Refers<EquipAttDefine>]
    public List<int> att = null!;
    public List<int> attAddEx = null!;
    public List<int> attAdd = null!;
    [Refers<EquipComposeDefine>]
    public int compose;
    public int order;
}
