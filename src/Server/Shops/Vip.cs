/*
 * Hands out daily VIP points and a daily box, and sells one chest per level, all kept in one
 * VipRecord per player. Entry, midnight, both claims and the chest sale begin with Today, which
 * moves the record on to the current day and mails what was left over. They end in Save, which
 * writes the record and builds the notice for the client. Today itself stores nothing, so whoever
 * calls it must go on to Save.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>A player's logins and VIP boxes. The id is the player's.</summary>
[Table("vip")]
internal sealed class VipRecord : KeyedRow
{
    /// <summary>In a row, up to <see cref="LastLoginDay"/>.</summary>
    public int LoginDays { get; set; }

    /// <summary>Counted from 1970.</summary>
    public long LastLoginDay { get; set; }

    /// <summary>
    /// Seconds since 1970 of the last claim, so the 0 of a new record counts as not yet claimed.
    /// </summary>
    public long PointsTime { get; set; }

    public long FreeBoxTime { get; set; }

    /// <summary>A bit for each level whose chest is bought.</summary>
    public long BoughtLevels { get; set; }
}

/// <summary>The daily points, the daily box of the player's level, and the chest that each level can buy once.</summary>
internal static class Vip
{
    [Entry(EntryOrder.Vip)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [Save(turn, player, Today(turn, player))];

    /// <summary>Whoever plays through midnight has logged in on the new day too.</summary>
    [DayChange]
    public static void OnNewDay(Turn turn, Player player)
    {
        if (turn.World.IsPlaying(player.Id))
            turn.Push(player, Save(turn, player, Today(turn, player)));
    }

    [Handler]
    public static void ClaimPoints(Turn turn, MsgCL2GSVipReceiveDailyBoxRequest request, MsgGS2CLVipReceiveDailyBoxReply reply)
    {
        // Today comes before the claim is noted, because it judges the previous day by the old
        // PointsTime.
        var record = Today(turn, turn.Player);
        Refusal.Unless(record.PointsTime < OfferRules.StartOfDay(turn.Now), ErrorCode.KEcvipAlreadyReceived);
        record.PointsTime = turn.Now;
        turn.Grant(turn.Player, PointsOf(turn, record));
        turn.Push(turn.Player, Save(turn, turn.Player, record));
    }

    [Handler]
    public static void ClaimFreeBox(Turn turn, MsgCL2GSVipReceivePrivilegeBoxRequest request, MsgGS2CLVipReceivePrivilegeBoxReply reply)
    {
        var record = Today(turn, turn.Player);
        Refusal.Unless(record.FreeBoxTime < OfferRules.StartOfDay(turn.Now), ErrorCode.KEcvipAlreadyReceived);
        record.FreeBoxTime = turn.Now;
        reply.Ress = turn.Grant(turn.Player, FreeBoxOf(turn, turn.Player)).ToSet();
        turn.Push(turn.Player, Save(turn, turn.Player, record));
    }

    public static void SellChest(Turn turn, Player player, VipDefine row)
    {
        var record = Today(turn, player);
        Refusal.Unless(row.level <= VipRules.LevelOf(turn.Tables, player.VipPoints), ErrorCode.KEcvipLvNotEnough);
        // Level 3 is the bit worth 8. The 1L matters: with an int, level 33 would share the bit of
        // level 1. Only levels 0 to 63 have a bit of their own.
        Refusal.Unless((record.BoughtLevels & (1L << row.level)) == 0, ErrorCode.KEcvipAlreadyReceived);
        record.BoughtLevels |= 1L << row.level;
        turn.Grant(player, turn.Draw(row.specialBox));
        turn.Push(player, Save(turn, player, record));
    }

    /// <summary>
    /// SellChest still checks the level and earlier purchases, and a level without a row is an
    /// invalid command.
    /// </summary>
    [Gm("buyvipbox LEVEL", "buys the chest of a VIP level without the store")]
    public static void BuyByCommand(Turn turn, Player player, GmWords words) => SellChest(turn, player,
        turn.Tables.All<VipDefine>().FirstOrDefault(row => row.level == words.Number(0, 0, int.MaxValue))
        ?? throw new Refusal(ErrorCode.KEcpmInvalidCommand));

    /// <summary>
    /// After a last login on day 20000, day 20001 lengthens the streak by one and day 20002 starts
    /// again at 1. A second call on the same day changes nothing.
    /// </summary>
    private static VipRecord Today(Turn turn, Player player)
    {
        var record = turn.Find<VipRecord>(player.Id) ?? new() { Id = player.Id };
        var today = turn.Now / TimeSpan.SecondsPerDay;
        if (record.LastLoginDay < today)
        {
            // Must run before the next step overwrites the streak and the day from which it works.
            SendUnclaimed(turn, player, record);
            (record.LoginDays, record.LastLoginDay) = (record.LastLoginDay == today - 1 ? record.LoginDays + 1 : 1, today);
        }

        return record;
    }

    /// <summary>What the player's last day here would have given.</summary>
    private static void SendUnclaimed(Turn turn, Player player, VipRecord record)
    {
        // A new record has day 0, which fails both checks below, so nothing is owed. Otherwise day
        // 20000 becomes second 1,728,000,000, and a claim time before that means the day went
        // unclaimed.
        var (day, goods) = (record.LastLoginDay * TimeSpan.SecondsPerDay, Goods.None);
        if (day > 0 && record.PointsTime < day)
            goods += PointsOf(turn, record);
        if (day > 0 && record.FreeBoxTime < day)
            goods += FreeBoxOf(turn, player);
        Unclaimed.Send(turn, player, MailType.KMailVipDailyFreeBox, goods);
    }

    private static Goods PointsOf(Turn turn, VipRecord record) =>
        Goods.Of(CurrencyType.KCurrencyTypeVip, VipRules.DailyPoints(turn.Tables, record.LoginDays)?.point ?? 0);

    private static Goods FreeBoxOf(Turn turn, Player player) => turn.Draw(VipRules.RowOf(turn.Tables, player.VipPoints)!.freeBox);

    private static MsgGS2CLVipInfoNotice Save(Turn turn, Player player, VipRecord record)
    {
        turn.Save(record);
        // BoughtLevels 10 is binary 1010 and is sent as levels 1 and 3.
        return new MsgGS2CLVipInfoNotice
        {
            Level = (uint)VipRules.LevelOf(turn.Tables, player.VipPoints),
            LoginDays = (uint)record.LoginDays,
            DailyReceiveTime = (ulong)record.PointsTime,
            PrivilegeReceiveTime = (ulong)record.FreeBoxTime,
            AlreadyBuyLevel =
                { Enumerable.Range(0, 64).Where(level => (record.BoughtLevels & (1L << level)) != 0).Select(level => (uint)level) },
        };
    }
}
