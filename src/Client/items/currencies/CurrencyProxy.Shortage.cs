namespace Client;

// What is missing: its windows, its price in gems, and whether the bag could make it up.
public sealed partial class CurrencyProxy
{
    /// <summary>True, after opening the window that says so, if the player has fewer gems.</summary>
    public bool ShortOfDenar(long cost)
    {
        if (Gem >= cost)
            return false;

        UI.s_GemShort.Show();
        return true;
    }

    /// <summary>Opens the shortage window. The amounts are all that is needed, not what is missing.</summary>
    public void LackOfResources(long food, long wood, long stone, long gold, long itemid = 0, long itemnum = 0)
    {
        if ((itemid | itemnum) == 0)
            UI.s_ResShort.Show(new[] { food, wood, stone, gold });
        else
            UI.s_resShortSpecial.Show(new[] { food, wood, stone, gold, itemid, itemnum });
    }

    /// <summary>Does nothing for a currency that is not one of the four resources.</summary>
    public void LackOfResourcesByType(EnumCurrencyType type, long num)
    {
        if (type is >= EnumCurrencyType.gold and <= EnumCurrencyType.stone)
            LackOfResources(Of(EnumCurrencyType.food), Of(EnumCurrencyType.wood), Of(EnumCurrencyType.stone), Of(EnumCurrencyType.gold));

        long Of(EnumCurrencyType slot) => slot == type ? num : 0;
    }

    /// <summary>The gems for the time, and for what the player lacks of the resources and items.</summary>
    public long CaculateImmediatelyFinishPrice(
        EnumSpeedUpType type, float lefTime, long needFood = 0, long needWood = 0, long needStone = 0, long needGold = 0,
        IEnumerable<RequireItemParam>? needItemList = null)
    {
        var missing = new Cost(needFood - Food, needWood - Wood, needStone - Stone, needGold - Gold);
        return GemPrices.AtOnce(Data, type, lefTime, missing, [.. needItemList?.Select(Missing) ?? []]);
    }

    /// <param name="type">A row of <see cref="TransformGemDefine"/>.</param>
    public float CaculatePrice(int type, float num) => GemPrices.OnCurve(Data, type, num);

    /// <summary>The gems for those of the items that the bag lacks.</summary>
    public float GetItemPrice(RequireItemParam? itemParam) => itemParam == null ? 0 : GemPrices.OfItems(Data, Missing(itemParam));

    /// <summary>Whether the bag's packs and chests hold so much. What the player has in the open does not count.</summary>
    public bool CheckCurrencyItemEnough(EnumCurrencyType type, long reqNum)
    {
        if (reqNum < 1)
            return true;

        var bag = Proxy<BagProxy>();
        return bag.GetResItems((int)type).Sum(item => bag.GetItemNum(item.item_id) * bag.GetResItemRealCount(item, (int)type)) >= reqNum;
    }

    private static Amount Missing(RequireItemParam need) => new(need.ItemId, need.Num - Proxy<BagProxy>().GetItemNum(need.ItemId));
}
