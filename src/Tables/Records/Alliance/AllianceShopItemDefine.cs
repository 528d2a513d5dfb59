/*
 * Puts an item into one of four store groups, with separate stock and selling prices.
 */
namespace Tables;

/// <summary>Alliance store goods.</summary>
public class AllianceShopItemDefine
{
    [Refers<ItemDefine>]
    public int itemType;
    [Among(1, 2, 3, 4)]
    public int group;
    public int stockPrice;
    public int sellingPrice;
}
