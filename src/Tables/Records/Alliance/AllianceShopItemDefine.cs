namespace Tables;

/// <summary>Alliance store goods.</summary>
public class AllianceShopItemDefine
{
    public int itemType;
    public int group;
    public int stockPrice;
    public int sellingPrice;
}
