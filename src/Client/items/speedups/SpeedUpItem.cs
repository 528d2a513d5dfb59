using Protomsg;

namespace Client;

/// <summary>A row of the speed-up window: a speed-up or a chest that is held, or with none owned a speed-up to buy.</summary>
/// <param name="Item">What is used or bought.</param>
/// <param name="Content">The item itself, or the speed-up that is chosen from the chest.</param>
/// <param name="Choice">The place of the content in the chest; null for a speed-up.</param>
/// <param name="Owned">How many the bag holds.</param>
public sealed record SpeedUpItem(ItemDefine Item, ItemDefine Content, int? Choice, long Owned)
{
    public long Seconds => Content.data1.FirstOrDefault();

    private bool IsGeneral => Choice == null && Item.subType == (int)EnumSpeedUpType.common;

    /// <summary>What is held, speed-ups before chests, then what can be bought.</summary>
    public static List<SpeedUpItem> For(EnumSpeedUpType queue)
    {
        var rows = new List<SpeedUpItem>();
        foreach (var item in Data.All<ItemDefine>().Where(item => item.tab == (int)BagItemType.Speedup))
        {
            var owned = Proxy<BagProxy>().GetItemNum(item.item_id);
            if (ItemRules.SpeedsUp(item, queue))
                rows.Add(new SpeedUpItem(item, item, null, owned));
            else if (ItemRules.IsChoiceChest(item) && RewardRules.ChoiceOf(Data, item, (int)queue) is { } choice)
                rows.Add(new SpeedUpItem(item, choice.Item, choice.Index, owned));
        }

        var sorted = rows.OrderBy(row => row.Item.priority - (row.Item.type * 1_000_000) - (row.Item.subType * 100)).ToList();
        return
        [
            .. sorted.Where(row => row.Owned > 0),
            .. sorted.Where(row => row.IsGeneral && row.Item.price_gem > 0).Select(row => row with { Owned = 0 }),
        ];
    }

    /// <summary>The longest items that fit into the time, rounded up to minutes, before the free time begins. Nothing is wasted.</summary>
    public static List<(SpeedUpItem Row, int Count)> Choose(IEnumerable<SpeedUpItem> rows, long remaining, long freeSeconds)
    {
        var target = (((remaining + 59) / 60 * 60) - freeSeconds) / 60 * 60;
        var chosen = new List<(SpeedUpItem, int)>();
        var longestFirst = rows.Where(row => row.Seconds > 0)
            .OrderByDescending(row => row.Seconds).ThenBy(row => row.Item.priority - (row.Item.type * 1_000_000));
        foreach (var row in longestFirst)
        {
            var count = (int)Math.Min(row.Owned, target / row.Seconds);
            if (count <= 0)
                continue;

            chosen.Add((row, count));
            target -= count * row.Seconds;
        }

        return chosen;
    }

    /// <summary>How many fit into the time, but at least one.</summary>
    public long BatchFor(long seconds) => Math.Min(Owned, Math.Max(1, seconds / Math.Max(1, Seconds)));

    /// <summary>The arguments of a use on that queue.</summary>
    public long[] Arguments(EnumSpeedUpType queue, long queueId) =>
        Choice is { } choice ? [choice, 1, queueId]
        : IsGeneral ? [Proxy<BagProxy>().SpeedUPTypeToUseItemTarget(queue), queueId]
        : [queueId];

    /// <summary>Its entry in a use of several kinds.</summary>
    public ItemParamInfo Entry(int count) =>
        new() { ItemId = (uint)Item.item_id, Count = (uint)count, Params = { (ulong)(Choice ?? Item.item_id) } };
}
