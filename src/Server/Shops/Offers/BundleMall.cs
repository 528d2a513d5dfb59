/*
 * Sells bundles in groups where only the next step can be bought. A group is a list of table rows
 * ordered by id, and the Count of its single Offer is the index of the step on sale. Entries and
 * Sell both read that count through Progress, which starts it again when the period of the last
 * purchase is over, and both describe the result through Entry.
 */
namespace Server;

/// <summary>Groups of bundles, each sold step by step. Some groups begin again with the day, the week or the month.</summary>
internal sealed class BundleMall : Mall
{
    protected override RechargeType Products => RechargeType.KRechargeTypeValuable;

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) =>
        Groups(turn).Select(steps => Entry(steps, Progress(turn, player, steps[0])));

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        var steps = Groups(turn).FirstOrDefault(group => group[0].group == price.recharge_type_id)
            ?? throw new Refusal(ErrorCode.KEcshopItemNotExist);
        var offer = Progress(turn, player, steps[0]);
        var bundle = steps.ElementAtOrDefault(offer.Count);
        // A count past the last step gives no bundle, and null equals no price, so a finished
        // group is refused here along with any step out of turn.
        Refusal.Unless(bundle?.price == price.id, ErrorCode.KEcrechargeCompleted);
        offer.MarkBought(turn);
        turn.Grant(player, turn.Draw(bundle.itemPackage));
        Tell(turn, player, Entry(steps, offer));
        GrantGems(turn, player, bundle.rechargeProgress);
        BoughtGift.Send(turn, player, bundle.alliance_gift, price.id);
    }

    private static IEnumerable<List<RechargeSaleDefine>> Groups(Turn turn) => turn.Tables.All<RechargeSaleDefine>()
        .Where(row => row.giftType == (int)SaleTerm.Once || OfferRules.EndOfSale(row, turn.Now) > turn.Now)
        .GroupBy(row => row.group, (_, rows) => rows.OrderBy(row => row.id).ToList());

    private static Offer Progress(Turn turn, Player player, RechargeSaleDefine first)
    {
        var offer = Offer.Of(turn, player, RechargeMallType.KRechargeMallTypeValuable, first.group);
        // The period is judged from the last purchase. The zero stays in memory until MarkBought
        // saves it together with a new BuyTime, so merely listing the mall writes nothing.
        if (OfferRules.EndOfSale(first, offer.BuyTime) <= turn.Now)
            offer.Count = 0;
        return offer;
    }

    /// <summary>The step on sale, or the last one as bought.</summary>
    private static RechargeMallData Entry(List<RechargeSaleDefine> steps, Offer offer)
    {
        var entry = offer.ToEntry();
        (entry.GoodsGroup, entry.GoodsId) = ((uint)offer.Key, (uint)steps[Math.Min(offer.Count, steps.Count - 1)].id);
        // Replaces the raw count with a sold-out flag. With three steps, a count of 1 shows the
        // second step with 0, and a count of 3 shows the third with 1.
        entry.BuyTimes = offer.Count < steps.Count ? 0u : 1;
        return entry;
    }
}
