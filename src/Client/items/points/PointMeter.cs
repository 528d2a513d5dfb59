using Protomsg;

namespace Client;

/// <summary>The action points or the VIP points as they are now, and the items that raise them.</summary>
/// <param name="Type">Which of the two.</param>
/// <param name="Value">What the player has.</param>
/// <param name="Bound">The limit, or where the VIP level ends; 0 at the highest.</param>
public readonly record struct PointMeter(UseItemType Type, long Value, long Bound)
{
    /// <summary>The row that stands for the exchange of gems.</summary>
    public const int ExchangeItem = 502080003;

    private const int HighestLevelText = 800026, OverflowText = 800031;

    public bool IsVip => Type == UseItemType.kVipPoint;

    public bool IsFull => IsVip ? Bound == 0 : Value >= Bound;

    /// <summary>The row that stands for the free portion of a day.</summary>
    public static ItemDefine? Rations => Data.Find<ItemDefine>(Data.Config.vitalitytecoveryitem);

    public static long RationsLeft =>
        Math.Max(0, Data.Config.vitalityrecoveryreceivetimes - Proxy<PlayerProxy>().ActionPowerInfo.DailyRecvApCount);

    public static PointMeter Of(UseItemType type)
    {
        var player = Proxy<PlayerProxy>();
        if (type == UseItemType.kActionPower)
            return new PointMeter(type, player.ActionPower, player.GetActionPowerUpperLimit());

        var level = player.GetCurVipInfo();
        return new PointMeter(type, player.VipPoint, level == null || level.level == player.GetMaxVipLevel() ? 0 : level.point);
    }

    /// <summary>What is held, then with the count 0 what can be bought. The free portion is first until it is taken, then last.</summary>
    public List<(ItemDefine Item, long Owned)> Rows()
    {
        var bag = Proxy<BagProxy>();
        if (IsVip)
        {
            var items = Data.All<ItemDefine>()
                .Where(item => item is { type: (int)ItemType.KItemTypeResource, subType: (int)CurrencyType.KCurrencyTypeVip }).ToList();
            return
            [
                .. items.Select(item => (Item: item, Owned: bag.GetItemNum(item.item_id))).Where(row => row.Owned > 0),
                .. items.Where(item => item.price_gem != 0).Select(item => (item, 0L)),
            ];
        }

        var rows = bag.GetActionPowerItemCfgList().ConvertAll(item => (Item: item, Owned: bag.GetItemNum(item.item_id)));
        if ((rows.Count > 0 || RationsLeft > 0) && bag.GetItemNum(ExchangeItem) == 0)
            rows.Add((Data.Get<ItemDefine>(ExchangeItem), 0));
        if (Rations is { } rations)
            rows.Insert(RationsLeft > 0 ? 0 : rows.Count, (rations, 0));
        return rows;
    }

    /// <summary>How many of those that are held would fill the meter.</summary>
    public long UsesToFill(ItemDefine item, long owned) =>
        IsFull ? 0 : Math.Min(owned, (Bound - Value + item.data1[0] - 1) / item.data1[0]);

    /// <summary>The VIP points that would go beyond where the highest level begins.</summary>
    public long CheckOverFlow(ItemDefine item, long count) =>
        IsVip && Data.All<VipDefine>() is [_, .., var lastButOne, _] ? Math.Max(0, Value + (count * item.data1[0]) - lastButOne.point) : 0;

    /// <summary>True, after telling the player, if he is at the highest VIP level, where more points bring nothing.</summary>
    public bool RefusedAtHighestLevel()
    {
        var isHighest = this is { IsVip: true, IsFull: true };
        if (isHighest)
            Tip.CreateTip(HighestLevelText).Show();
        return isHighest;
    }

    /// <summary>Asks before VIP points are lost.</summary>
    public void UnlessWasted(ItemDefine item, long count, Action use)
    {
        if (CheckOverFlow(item, count) is > 0 and var lost)
            WaryQuestion.Ask(Text(OverflowText, ClientUtils.FormatComma(lost)), use);
        else
            use();
    }
}
