/*
 * Turns a member's payment into progress of one technology, alliance funds, personal merit and
 * scores. GiveResources and GiveGems differ in price and limits, and hand their payment to Credit
 * as a callback, which runs after Credit's own checks and before any reward. Used chances come
 * back one at a time through a scheduled event, which WaitForChance sets and RegainChance answers.
 * Contribution holds the counters for all of this, and Tell sends them to the player after each
 * change.
 */
using Google.Protobuf;

namespace Server;

/// <summary>Members give resources, as often as they have chances, or gems at a price that rises through the day.</summary>
internal static class Donations
{
    /// <summary>
    /// Schedule and the Due attribute must name the same event, or chances would not return.
    /// </summary>
    private const string ChanceEvent = "chance to donate";

    /// <summary>What has been paid for: progress, funds and merit, all multiplied by luck.</summary>
    /// <returns>That multiple.</returns>
    public static int Credit(Turn turn, Player player, int type, Action<Contribution>? count = null)
    {
        var (alliance, config) = (Alliances.Require(turn, player), turn.Tables.Config);
        var study = Studies.Of(turn, alliance, type);
        var level = Studies.RequireNext(turn, alliance, study);
        // A full level takes nothing more, but the last donation may overshoot. With 95 of 100 and
        // a score of 20, progress stops at 100 while the donor is still credited with 20.
        Refusal.Unless(study.Progress < level.progress, ErrorCode.KEcguildTechExpIsFull);

        var odds = Amount.ParseAll(config.AllianceStudyCrit);
        var ticket = turn.Dice.NextInt64(odds.Sum(chance => chance.Count));
        // Each entry's Id is a multiple and its Count a weight. With weights 70, 20 and 10, a
        // ticket of 75 falls to 5 after the first and below zero after the second, so the second
        // multiple wins.
        var luck = odds.Find(chance => (ticket -= chance.Count) < 0).Id;
        var (record, score) = (Contribution.Of(turn, player), config.AllianceAcquireStudyDot * luck);
        // A refusal in here ends the donation before anything is credited. What the callback
        // changes in the record is stored by the save below.
        count?.Invoke(record);
        (record.Score, record.TotalScore, study.Progress) =
            (record.Score + score, record.TotalScore + score, Math.Min(level.progress, study.Progress + score));
        turn.Save(record);
        Tell(turn, player);
        Studies.Store(turn, study);
        Depot.Add(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint, config.AllianceAcquireFund * luck);
        turn.Grant(player, Goods.Of(CurrencyType.KCurrencyTypePersonalPoint, config.AllianceAcquireSoloFund * luck));
        // OfficersPost reads these two sums when it books the shares for the week and the day.
        MemberBoards.Score(turn, player, member => (member.Donated, member.DonatedToday) = (member.Donated + score, member.DonatedToday + score));
        turn.Raise(player, new Deed(DeedKind.Donated));
        return luck;
    }

    /// <summary>The resources go into the depot.</summary>
    [Handler]
    public static void GiveResources(Turn turn, MsgCL2GSGuildRescourceDonateRequest request, MsgCL2GSGuildRescourceDonateReply reply)
    {
        var (player, config) = (turn.Player, turn.Tables.Config);
        var (currency, amount) = AllianceRules.DonationPrice(turn.Tables, (int)request.TechId);
        reply.Crit = Credit(turn, player, (int)request.TechId, record =>
        {
            Refusal.Unless(record.ChancesUsed < config.AllianceStudyGiftTime, ErrorCode.KEcguildTechDonateCountNotEnough);
            turn.Pay(player, Goods.Of((CurrencyType)currency, amount));
            // Only the first used chance starts the clock; for later ones it is already running.
            if (record.ChancesUsed++ == 0)
                WaitForChance(turn, record);
        });
        // Reached only once the player has paid. The depot gets the plain amount, without luck.
        Depot.Add(turn, Alliances.Require(turn, player), Depot.CounterpartOf((CurrencyType)currency), amount);
    }

    [Handler]
    public static void GiveGems(Turn turn, MsgCL2GSGuildGemDonateRequest request, MsgCL2GSGuildGemDonateReply reply)
    {
        Refusal.Unless(turn.Now - Alliances.MemberOf(turn, turn.Player).JoinTime > turn.Tables.Config.AllianceGemGiftCD,
            ErrorCode.KEcguildTechDonateCountNotEnough);
        // The price is worked out from the count before this donation, so the first is priced at 0
        // earlier ones.
        reply.Crit = Credit(turn, turn.Player, (int)request.TechId,
            record => turn.Pay(turn.Player, Goods.Gems(AllianceRules.GemDonationPrice(turn.Tables.Config, record.GemDonations++))));
    }

    [Due(ChanceEvent)]
    public static void RegainChance(Turn turn, long playerId)
    {
        var record = Contribution.Of(turn, turn.PlayerOf(playerId));
        // One event gives back one chance: from 3 used it goes to 2 and waits again, from 1 to 0
        // and stops until the next donation.
        if (--record.ChancesUsed > 0)
            WaitForChance(turn, record);

        turn.Save(record);
        Tell(turn, turn.PlayerOf(playerId));
    }

    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player) => player.AllianceId != 0 && Contribution.Of(turn, player) is var record
        ?
        [
            new MsgGS2CLGuildTechDonateNotice
            {
                // The client is told the chances left, not those used: 20 allowed and 3 used gives
                // 17.
                DonateCount = (uint)(turn.Tables.Config.AllianceStudyGiftTime - record.ChancesUsed),
                DonateUpdateTime = (ulong)record.ChancesTime,
                DayDonateScore = (uint)record.Score,
                HistoryDonateScore = (ulong)record.TotalScore,
                DayGemDonate = (ulong)record.GemDonations,
            },
        ]
        : [];

    [DayChange]
    public static void Tell(Turn turn, Player player) => Array.ForEach(OnEntry(turn, player), notice => turn.Push(player, notice));

    /// <summary>
    /// ChancesTime is the start of the wait, not its end. The record is not saved here, so the
    /// callers must do it afterwards.
    /// </summary>
    private static void WaitForChance(Turn turn, Contribution record) =>
        turn.Schedule(ChanceEvent, record.Id, (record.ChancesTime = turn.Now) + turn.Tables.Config.AllianceStudyGiftCD);
}
