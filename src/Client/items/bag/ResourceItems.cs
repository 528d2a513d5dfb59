using Protomsg;

namespace Client;

/// <summary>
/// Packs of resources, and chests from which the player chooses one. A holding is the count held and the index of its row in a list.
/// </summary>
internal static class ResourceItems
{
    private const int ResourceChestSubType = 2;

    private static BagProxy Bag => Proxy<BagProxy>();

    /// <summary>The packs of a currency and, if wanted, all chests; in the order of the table.</summary>
    public static List<ItemDefine> For(int currencyID, bool inclueGift = true) =>
        [.. ResourceTab().Where(row => IsPack(row) ? row.subType == currencyID : inclueGift && IsResourceChest(row))];

    public static List<ItemDefine> Chests() => [.. ResourceTab().Where(IsResourceChest)];

    /// <summary>The rows of a resource window: what is held, then with the count 0 the packs that are not held or can be bought.</summary>
    public static void Fill(List<ItemDefine> itemList, ref List<KeyValuePair<int, int>> itemIndexs)
    {
        FillHoldings(itemList, ref itemIndexs);
        foreach (var (index, row) in itemList.Index())
        {
            if (IsPack(row) && (row.price_gem > 0 || Bag.GetItemNum(row.item_id) == 0))
                itemIndexs.Add(new(0, index));
        }
    }

    /// <summary>The holdings of those rows that the bag has.</summary>
    public static void FillHoldings(List<ItemDefine> itemList, ref List<KeyValuePair<int, int>> itemIndexs)
    {
        (itemIndexs ??= []).Clear();
        itemIndexs.AddRange(Holdings(itemList));
    }

    /// <summary>What one pack or chest gives; 0 for a chest that does not offer the currency, and for other items.</summary>
    public static long AmountIn(ItemDefine item, int currencyType)
    {
        var pack = IsResourceChest(item) ? RewardRules.ChoiceOf(Data, item, currencyType)?.Item : IsPack(item) ? item : null;
        return pack?.data1.FirstOrDefault() ?? 0;
    }

    /// <summary>The item of a sub-type in a chest, and the position to choose it by.</summary>
    public static void Choose(ItemDefine? giftConfig, int subType, out int index, out ItemDefine? targetItem)
    {
        (index, targetItem) = (0, null);
        if (giftConfig == null)
            return;

        if (RewardRules.ChoiceOf(Data, giftConfig, subType) is { } choice)
            (index, targetItem) = choice;
        else
            Log.Error($"自选宝箱：{giftConfig.item_id} 掉落物配置错误！！！！");
    }

    private static IEnumerable<ItemDefine> ResourceTab() => Data.All<ItemDefine>().Where(row => row.tab == (int)BagItemType.Resource);

    private static bool IsPack(ItemDefine row) => row.type == (int)ItemType.KItemTypeResource;

    private static bool IsResourceChest(ItemDefine row) => row is { type: (int)ItemType.KItemTypeGift, subType: ResourceChestSubType };

    public static List<KeyValuePair<int, int>> Holdings(List<ItemDefine> rows) =>
    [
        .. rows.Select((row, index) => KeyValuePair.Create(int.CreateSaturating(Bag.GetItemNum(row.item_id)), index))
            .Where(holding => holding.Key > 0),
    ];
}
