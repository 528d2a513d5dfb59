/*
 * Sells a fund once and lets each of its steps be claimed when the town hall is high enough. Every
 * table row has its own Offer, where Count marks the purchase and ClaimTime the payment. Sell,
 * Claim and Entries all load these through Steps, which makes one bought step count for all. The
 * gems are granted directly and not through GrantGems, so they do not advance the road of stages.
 */
using static Protomsg.RechargeMallType;

namespace Server;

/// <summary>The growth fund: bought once, it pays gems at levels of the town hall.</summary>
internal sealed class FundMall : Mall
{
    protected override RechargeType Products => RechargeType.KRechargeTypeGrowthFund;

    [Handler]
    public static void Claim(Turn turn, MsgCL2GSRechargeReceiveFundRequest request, MsgGS2CLRechargeReceiveFundReply reply)
    {
        var row = turn.Tables.Find<RechargeFundDefine>((int)request.Id) ?? throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);
        // Steps is built from the same table in which the row was just found, so the search cannot
        // come back empty.
        var step = Steps(turn, turn.Player).Find(step => step.Key == row.id)!;
        Refusal.Unless(step.Count > 0, ErrorCode.KEcrechargeNoFund);
        Refusal.Unless(Building.TownHallLevel(turn.Db, turn.Player.Id) >= row.needLv, ErrorCode.KEcrechargeCastleLevel);
        // A step pays once for good, so any claim time at all closes it.
        Refusal.Unless(step.ClaimTime == 0, ErrorCode.KEcrechargeAlreadyReceived);
        step.MarkClaimed(turn);
        turn.Grant(turn.Player, Goods.Gems(row.gem));
        Tell(turn, turn.Player, Entry(step));
    }

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) => Steps(turn, player).Select(Entry);

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        Refusal.Unless(
            VipRules.LevelOf(turn.Tables, player.VipPoints) >= turn.Tables.Config.rechargeFundVipLimit, ErrorCode.KEcvipLvNotEnough);
        foreach (var step in Steps(turn, player))
        {
            // Steps spreads a purchase to all of its offers, so a second purchase is refused at
            // the first step, before anything is marked.
            Refusal.Unless(step.Count == 0, ErrorCode.KEcrechargeCompleted);
            step.MarkBought(turn);
            Tell(turn, player, Entry(step));
        }
    }

    /// <summary>Whoever has bought the fund owns the steps that a later version adds to it, too.</summary>
    private static List<Offer> Steps(Turn turn, Player player)
    {
        var steps = turn.Tables.All<RechargeFundDefine>()
            .Select(row => Offer.Of(turn, player, KRechargeMallTypeGrowthFund, row.id)).ToList();
        // The copied purchase lives in memory only, until MarkClaimed saves the whole step. If
        // steps 1 and 2 were bought and a row 3 is added, step 3 takes over their count and time
        // here.
        if (steps.Find(step => step.Count > 0) is { } bought)
            steps.FindAll(step => step.Count == 0).ForEach(step => (step.Count, step.BuyTime) = (bought.Count, bought.BuyTime));
        return steps;
    }

    private static RechargeMallData Entry(Offer step)
    {
        var entry = step.ToEntry();
        entry.IsReceived = step.ClaimTime > 0;
        return entry;
    }
}
