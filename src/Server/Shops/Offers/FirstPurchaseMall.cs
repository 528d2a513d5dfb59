/*
 * Sells one starter offer, then opens a chain of stages that are claimed for gems bought. Two
 * Offer records hold the state: First counts the purchase, and Road keeps the gem total in Points
 * and the claimed stages in Count. Other malls feed the total through Mall.GrantGems, which calls
 * Advance. Stage derives the current stage from both records, and Close leads from the offer to
 * the road.
 */
using static Protomsg.RechargeMallType;

namespace Server;

/// <summary>The first purchase, and the road of stages that takes its place and is walked by buying gems.</summary>
internal sealed class FirstPurchaseMall : Mall
{
    protected override RechargeType Products => RechargeType.KRechargeTypeFirst;

    /// <summary>
    /// Points add up even before the first purchase; until then Stage is null and TellStage stays
    /// silent.
    /// </summary>
    public static void Advance(Turn turn, Player player, long gems)
    {
        var road = Road(turn, player);
        road.Points += gems;
        turn.Save(road);
        TellStage(turn, player);
    }

    [Handler]
    public static void Claim(Turn turn, MsgCL2GSRechargeReceiveRiseRequest request, MsgGS2CLRechargeReceiveRiseReply reply)
    {
        var (player, road) = (turn.Player, Road(turn, turn.Player));
        var stage = Stage(turn, player) ?? throw new Refusal(ErrorCode.KEcrechargeCompleted);
        // Points are compared but not spent, so need_denar is a running total: 500 points satisfy
        // stages at 100 and at 300, one claim after the other.
        Refusal.Unless(road.Points >= stage.need_denar, ErrorCode.KEcrechargePointNotEnough);
        // MarkClaimed saves the raised count as well. That must come before TellStage, which reads
        // the road again to find the next stage.
        road.Count++;
        road.MarkClaimed(turn);
        turn.Grant(player, turn.Draw(stage.item_package));
        Tell(turn, player, new RechargeMallData { MallType = KRechargeMallTypeRise, GoodsId = (uint)stage.id, IsDelete = true });
        TellStage(turn, player);
    }

    /// <summary>For a city that a command takes to the level of the mall: it gets no goods, and nothing pops up.</summary>
    public static void PassOver(Turn turn, Player player, int townHallLevel)
    {
        if (IsOpen(turn, townHallLevel) && First(turn, player).Count == 0)
            Close(turn, player);
    }

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) =>
        First(turn, player) is { Count: 0 } first ? [first.ToEntry()] : StageEntry(turn, player) is { } stage ? [stage] : [];

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        // Close raises this count, so the offer is sold once, and a city that was passed over
        // cannot buy it either.
        Refusal.Unless(First(turn, player).Count == 0, ErrorCode.KEcrechargeCompleted);
        var row = turn.Tables.Get<RechargeFirstDefine>(OfferRules.FirstPurchase);
        turn.Grant(player, turn.Draw(row.item_package) + turn.Draw(turn.Tables.Get<VipDefine>(row.vip_special_box).specialBox));
        Close(turn, player);
    }

    private static void Close(Turn turn, Player player)
    {
        var first = First(turn, player);
        first.MarkBought(turn);
        var entry = first.ToEntry();
        entry.IsDelete = true;
        Tell(turn, player, entry);
        TellStage(turn, player);
    }

    private static Offer First(Turn turn, Player player) => Offer.Of(turn, player, KRechargeMallTypeFirst, OfferRules.FirstPurchase);

    private static Offer Road(Turn turn, Player player) => Offer.Of(turn, player, KRechargeMallTypeRise);

    /// <summary>Null before the first purchase and at the road's end.</summary>
    private static RechargeFirstDefine? Stage(Turn turn, Player player)
    {
        var stage = First(turn, player).Count > 0 ? turn.Tables.Find<RechargeFirstDefine>(OfferRules.FirstPurchase) : null;
        // Follows next_id once more than the number of stages claimed, because the chain starts at
        // the first purchase itself: a count of 0 makes one hop, a count of 2 makes three. A
        // next_id without a row ends the road with null.
        for (var steps = Road(turn, player).Count; steps >= 0 && stage != null; steps--)
            stage = turn.Tables.Find<RechargeFirstDefine>(stage.next_id);
        return stage;
    }

    private static RechargeMallData? StageEntry(Turn turn, Player player) => Stage(turn, player) is { } stage
        ? new RechargeMallData { MallType = KRechargeMallTypeRise, GoodsId = (uint)stage.id, Point = (ulong)Road(turn, player).Points }
        : null;

    private static void TellStage(Turn turn, Player player)
    {
        if (StageEntry(turn, player) is { } entry)
            Tell(turn, player, entry);
    }
}
