namespace Tables;

/// <summary>Equipment materials.</summary>
public class EquipMaterialDefine
{
    public int itemID { get; set; }
    public int order;
    public int group;
    public int rare;
    public int add;
    public int mixCostNum;
    public int mix;
    public int split;
    public int splitCostCur;
    public int splitCostCurNum;
    public int splitGetNum;
}
