namespace Client;

/// <summary>A row of a resource window: a pack or a chest that is held, or with none owned a pack to buy.</summary>
/// <param name="Item">What is used or bought.</param>
/// <param name="Content">The item itself, or the pack that is chosen from the chest.</param>
/// <param name="Choice">The place of the content in the chest; null for a pack.</param>
/// <param name="Owned">How many the bag holds.</param>
public sealed record ResourcePack(ItemDefine Item, ItemDefine Content, int? Choice, int Owned)
{
    /// <summary>The four resources in the order of tabs, rows and the windows' data.</summary>
    public static readonly EnumCurrencyType[] Currencies =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold];

    /// <summary>What is held and what is for sale have each a row of their own.</summary>
    public (object Thing, object? Offer) Place => ((Item.item_id, Owned > 0), null);

    /// <summary>What one use gives.</summary>
    public long Value => Content.icon_time_show_value;

    /// <summary>A chest that does not offer the currency, and a pack that can be neither used nor bought, have no row.</summary>
    public static List<ResourcePack> Of(EnumCurrencyType currency)
    {
        var bag = Proxy<BagProxy>();
        var items = bag.GetResItems((int)currency);
        List<KeyValuePair<int, int>> holdings = [];
        bag.GetResItemData(items, ref holdings);
        var rows = new List<ResourcePack>();
        foreach (var (owned, index) in holdings)
        {
            var item = items[index];
            if (!bag.IsChest(item) && (owned > 0 || item.price_gem > 0))
                rows.Add(new ResourcePack(item, item, null, owned));
            else if (bag.IsChest(item) && RewardRules.ChoiceOf(Data, item, (int)currency) is { } choice)
                rows.Add(new ResourcePack(item, choice.Item, choice.Index, owned));
        }

        return rows;
    }

    public void Use(int count)
    {
        if (Choice is { } choice)
            Proxy<BagProxy>().UseSelfChooseGift(Item.item_id, count, choice, transToRes: true);
        else
            Proxy<CurrencyProxy>().UseCurrencyResources(Item.item_id, count);
    }
}
