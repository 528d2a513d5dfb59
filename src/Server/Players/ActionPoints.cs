using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>Action points grow back one at a time up to their limit. They are computed from their last change, never ticked.</summary>
internal static class ActionPoints
{
    /// <summary>Adds what has grown back; the part of a period that has passed is kept.</summary>
    public static void CatchUp(Turn turn, Player player)
    {
        var period = Period(turn, player);
        var room = Room(turn, player);
        var gained = Math.Clamp((turn.Now - player.ActionPointsTime) / period, 0, room);
        player.ActionPoints += gained;
        player.ActionPointsTime = gained == room ? turn.Now : player.ActionPointsTime + (gained * period);

        // With the points that may still come back the player would have been at the limit sooner.
        if (gained > 0)
            player.ReplacedPoints += Math.Clamp(player.ActionPoints + Returnable(turn, player) - Limit(turn, player), 0, gained);
    }

    /// <summary>They may still come back; whoever knows that they do not reports that they are spent.</summary>
    public static void Spend(Turn turn, Player player, long points)
    {
        CatchUp(turn, player);
        Refusal.Unless(player.ActionPoints >= points, ErrorCode.KEcmapApNotEnough);
        Purse.Take(turn, player, CurrencyType.KCurrencyTypeAp, points);
        turn.Push(player, Notice(turn, player, Today(turn, player)));
    }

    /// <summary>Once all marches have turned back the player has as many as if none had paid.</summary>
    public static void Return(Turn turn, March march)
    {
        var player = turn.PlayerOf(march.PlayerId);
        CatchUp(turn, player);
        var points = Math.Min(march.RefundablePoints, Returnable(turn, player));
        player.ReplacedPoints -= march.RefundablePoints - points;
        march.RefundablePoints = 0;
        turn.Grant(player, Goods.Of(CurrencyType.KCurrencyTypeAp, points));
    }

    /// <summary>What the march has paid does not come back any more.</summary>
    public static void Keep(Turn turn, March march)
    {
        var player = turn.PlayerOf(march.PlayerId);
        player.ReplacedPoints = Math.Max(0, player.ReplacedPoints - march.RefundablePoints);
        march.RefundablePoints = 0;
    }

    [Handler]
    public static void Current(Turn turn, MsgCL2GSGetCurApRequest request, MsgCL2GSGetCurApReply reply)
    {
        CatchUp(turn, turn.Player);
        (reply.Ap, reply.LastAddTime) = ((uint)turn.Player.ActionPoints, turn.Player.ActionPointsTime);
    }

    /// <summary>Bought points, like those of items, may go beyond the limit.</summary>
    [Handler]
    public static void Exchange(Turn turn, MsgCL2GSGemToApRequest request, MsgGS2CLGemToApReply reply)
    {
        var (today, points) = (Today(turn, turn.Player), turn.Tables.Config.denarChangeEnery2);
        turn.Pay(turn.Player, Goods.Gems(ActionPointRules.Price(turn.Tables, today.Exchanges++)));
        Add(turn, today, points);
        reply.AddAp = (uint)points;
    }

    /// <summary>The day's free rations fill only up to the limit.</summary>
    [Handler]
    public static void Claim(Turn turn, MsgCL2GSRecvApRequest request, MsgCL2GSRecvApReply reply)
    {
        var (today, config) = (Today(turn, turn.Player), turn.Tables.Config);
        Refusal.Unless(today.Claims++ < config.vitalityrecoveryreceivetimes, ErrorCode.KEcLordRecvApCountLimit);
        CatchUp(turn, turn.Player);
        Add(turn, today, Math.Min(turn.Tables.Get<ItemDefine>(config.vitalitytecoveryitem).data1[0], Room(turn, turn.Player)));
    }

    [ItemEffect(ItemType.KItemTypeFunction, (int)ItemFunctionSubType.KItemSubTypeAp)]
    public static Goods Drink(Turn turn, ItemUse use) => turn.Grant(use.Player, Goods.Of(CurrencyType.KCurrencyTypeAp, use.Total));

    [Entry(EntryOrder.ActionPoints)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [Notice(turn, player, Today(turn, player))];

    [DayChange]
    public static void OnNewDay(Turn turn, Player player) => turn.Push(player, Notice(turn, player, Today(turn, player)));

    /// <summary>The seconds in which one comes back.</summary>
    private static long Period(Turn turn, Player player)
    {
        var haste = Attributes.Value(turn, player, (int)PlayerExtendAttribute.KExtendAttrkIncRateApRecover);
        return Math.Max(1, (long)((1 - haste) * (turn.Tables.Config.vitalityRecoveryTime / 1000)));
    }

    private static long Room(Turn turn, Player player) => Math.Max(0, Limit(turn, player) - player.ActionPoints);

    private static long Limit(Turn turn, Player player) =>
        turn.Defaults().vitalitylimit + (long)Attributes.Value(turn, player, (int)PlayerExtendAttribute.KExtendAttrkIncRateApLimit);

    /// <summary>What the marches that are out can still bring back, all together.</summary>
    private static long Returnable(Turn turn, Player player) =>
        Math.Max(0, Marches.Of(turn, player).Sum(march => march.RefundablePoints) - player.ReplacedPoints);

    private static void Add(Turn turn, ActionPointDay today, long points)
    {
        turn.Save(today);
        turn.Grant(turn.Player, Goods.Of(CurrencyType.KCurrencyTypeAp, points));
        turn.Push(turn.Player, Notice(turn, turn.Player, today));
    }

    private static ActionPointDay Today(Turn turn, Player player)
    {
        var (last, day) = (turn.RowsOf<ActionPointDay>(player).FirstOrDefault(), turn.Now / TimeSpan.SecondsPerDay);
        return last?.Day == day ? last : new ActionPointDay { Id = last?.Id ?? 0, PlayerId = player.Id, Day = day };
    }

    private static MsgGS2CLPlayerAPDataNotice Notice(Turn turn, Player player, ActionPointDay today)
    {
        CatchUp(turn, player);
        return new()
        {
            Ap = (uint)player.ActionPoints,
            LastAddTime = player.ActionPointsTime,
            DailyGemToApCount = (uint)today.Exchanges,
            DailyRecvApCount = (uint)today.Claims,
        };
    }
}

/// <summary>How often a player has bought and claimed action points on the last day on which they did.</summary>
[Table("action_point_days")]
internal sealed class ActionPointDay : PlayerRow
{
    public long Day { get; set; }

    public int Exchanges { get; set; }

    public int Claims { get; set; }
}
