using Protomsg;

namespace Client;

/// <summary>One offer of a shop.</summary>
public sealed class StoreItemBaseData
{
    /// <summary>The row of <see cref="ShopBasicDefine"/>.</summary>
    public int ID;

    public int ItemId;
    public int GroupType;

    /// <summary>The items in one pack.</summary>
    public long Num;

    /// <summary>In percent.</summary>
    public int Discount;

    /// <summary>A value of <see cref="EnumCurrencyType"/>.</summary>
    public int CurrencyType;

    /// <summary>A <see cref="ShopBuyLimitType"/> and the level that it asks for; empty if anybody may buy.</summary>
    public List<int> Restrict = [];

    /// <summary>The price of one item before the discount.</summary>
    public int OriginalCostNum;

    public uint BuyCount;

    /// <summary>How often it can be bought.</summary>
    public int Astrict;

    public int ItemTab;

    /// <summary>An offer that the tables do not know counts as sold out.</summary>
    public StoreItemBaseData(ShopBaseItemData goods)
    {
        (ID, Num, Discount) = ((int)goods.Id, goods.Num, (int)goods.Discount);
        if (Data.Find<ShopBasicDefine>(ID) is not { } row)
            return;

        BuyCount = goods.BuyCount;
        Describe(row);
    }

    public StoreItemBaseData(ShopBasicDefine row)
    {
        (ID, Num) = (row.id, 1);
        Describe(row);
    }

    /// <summary>Sold out.</summary>
    public bool IsBuy => RemainCount <= 0;

    /// <summary>The price of one pack.</summary>
    public long CostNum => ShopRules.PackPrice(Num, Discount, OriginalCostNum);

    public long RemainCount => Astrict - BuyCount;

    private void Describe(ShopBasicDefine row)
    {
        (Restrict, Astrict, ItemId, CurrencyType, GroupType) = (row.restrict, row.astrict, row.item, row.currency_type, row.group);
        if (Data.Find<ItemDefine>(ItemId) is { } item)
            (ItemTab, OriginalCostNum) = (item.tab, ShopRules.PriceOf(item, CurrencyType));
    }
}
