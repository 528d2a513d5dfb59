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
        if (gained == 0)
            return;

        // With more points the player would have been at the limit sooner.
        foreach (var missing in turn.RowsOf<MissingPoints>(player))
        {
            missing.Points -= Math.Clamp(player.ActionPoints + missing.Points - Limit(turn, player), 0, gained);
            turn.Save(missing);
        }
    }

    /// <summary>For a march that may still give them back; whoever knows that it does not reports that they are spent.</summary>
    public static void Spend(Turn turn, March march, long points)
    {
        var player = turn.PlayerOf(march.PlayerId);
        CatchUp(turn, player);
        Refusal.Unless(player.ActionPoints >= points, ErrorCode.KEcmapApNotEnough);
        Purse.Take(turn, player, CurrencyType.KCurrencyTypeAp, points);
        foreach (var others in turn.RowsOf<MissingPoints>(player).Append(new()))
            turn.Save(new MissingPoints { PlayerId = player.Id, Marches = others.Marches | Bit(march), Points = others.Points + points });

        turn.Push(player, Notice(turn, player, Today(turn, player)));
    }

    /// <summary>The player then has as many as if the march had never paid.</summary>
    public static void Return(Turn turn, March march)
    {
        var player = turn.PlayerOf(march.PlayerId);
        CatchUp(turn, player);
        var missing = turn.RowsOf<MissingPoints>(player);

        // An army of an old world can be out without a row.
        var points = missing.Find(row => row.Marches == Bit(march))?.Points ?? march.RefundablePoints;
        foreach (var all in missing.Where(row => (row.Marches & Bit(march)) != 0 && row.Marches != Bit(march)))
        {
            var others = missing.Find(row => row.Marches == all.Marches - Bit(march))!;
            others.Points = all.Points - points;
            turn.Save(others);
        }

        Keep(turn, march);
        turn.Grant(player, Goods.Of(CurrencyType.KCurrencyTypeAp, points));
    }

    /// <summary>What the march has paid does not come back any more.</summary>
    public static void Keep(Turn turn, March march) => turn.RowsOf<MissingPoints>(turn.PlayerOf(march.PlayerId))
        .FindAll(row => (row.Marches & Bit(march)) != 0).ForEach(turn.Drop);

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

    private static long Bit(March march) => 1L << march.Slot;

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

/// <summary>How many more action points a player would have now if some of the marches that are out had not paid for a monster.</summary>
[Table("missing_points")]
internal sealed class MissingPoints : PlayerRow
{
    /// <summary>A bit for each, by its slot. There is a row for every combination.</summary>
    public long Marches { get; set; }

    public long Points { get; set; }
}
