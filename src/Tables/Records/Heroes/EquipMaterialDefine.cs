/*
 * Describes the items used as equipment materials; mix and split name further items, and
 * splitCostCur names a currency.
 */
namespace Tables;

/// <summary>Equipment materials.</summary>
public class EquipMaterialDefine
{
    [Refers<ItemDefine>]
    public int itemID { get; set; }
    public int order;
    /// <summary>
    /// Matches EquipMaterialGroupDefine.group and not its ID, so the two numbers cannot be swapped.
    /// </summary>
    [Refers<EquipMaterialGroupDefine>(nameof(EquipMaterialGroupDefine.group))]
    public int group;
    public int rare;
    public int add;
    public int mixCostNum;
    [Refers<ItemDefine>]
    public int mix;
    [Refers<ItemDefine>]
    public int split;
    [Refers<CurrencyDefine>]
    public int splitCostCur;
    public int splitCostCurNum;
    public int splitGetNum;
}
