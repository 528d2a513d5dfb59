/*
 * Puts an item with its number, price and weight into a store group.
 */
namespace Tables;

/// <summary>Expedition store goods.</summary>
public class ExpeditionShopDefine
{
    public int ID { get; set; }
    public int groupID;
    [Refers<ItemDefine>]
    public int itemID;
    public int number;
    public int weight;
    public int price;
}
