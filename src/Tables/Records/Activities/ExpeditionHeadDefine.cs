/*
 * Sets the store price of a head with its item and hero.
 */
namespace Tables;

/// <summary>Expedition store heads.</summary>
public class ExpeditionHeadDefine
{
    public int ID { get; set; }
    [Refers<ItemDefine>]
    public int itemID;
    [Refers<HeroDefine>]
    public int heroID;
    public int price;
}
