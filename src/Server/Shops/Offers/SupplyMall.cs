/*
 * Sells cards that run for a number of days and yield a package for each. One Offer per card holds
 * the end of its term, the last purchase and the last claim. Claim serves today, while SendMissed
 * works out the earlier days from those times and sends them on when a new day brings the player
 * back or the card is renewed.
 */
using static Protomsg.RechargeMallType;

namespace Server;

/// <summary>Cards that give gems at once and a package on each of their days, the day of the purchase included.</summary>
internal sealed class SupplyMall : Mall
{
    protected override RechargeType Products => RechargeType.KRechargeTypeCitySupply;

    [Handler]
    public static void Claim(Turn turn, MsgCL2GSRechargeReceiveSupplyRequest request, MsgGS2CLRechargeReceiveSupplyReply reply)
    {
        var card = Offer.Of(turn, turn.Player, KRechargeMallTypeCitySupply, (int)request.Id);
        Refusal.Unless(card.EndTime > turn.Now, ErrorCode.KEcrechargeNoFund);
        Refusal.Unless(!card.IsClaimedToday(turn), ErrorCode.KEcrechargeAlreadyReceived);
        card.MarkClaimed(turn);
        turn.Grant(turn.Player, turn.Draw(turn.Tables.Get<RechargeSupplyDefine>(card.Key).item_package));
        Tell(turn, turn.Player, Entry(turn, card));
    }

    [OnDeed]
    public static void OnComing(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.CameToday)
            turn.RowsOf<Offer>(player).FindAll(offer => offer.Mall == KRechargeMallTypeCitySupply).ForEach(card => SendMissed(turn, player, card));
    }

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) =>
        turn.Tables.All<RechargeSupplyDefine>().Select(row => Entry(turn, Offer.Of(turn, player, KRechargeMallTypeCitySupply, row.id)));

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        var row = turn.Tables.Get<RechargeSupplyDefine>(price.recharge_type_id);
        // Any price other than the card's own also costs a discount item.
        if (price.id != row.price)
            turn.Pay(player, Goods.Item(row.discount_item));

        var card = Offer.Of(turn, player, KRechargeMallTypeCitySupply, row.id);
        // Must come before MarkBought, whose new BuyTime would hide the missed days from the
        // count.
        SendMissed(turn, player, card);
        // Renewal adds to the days left. A card of 30 days bought on day 10 ends as day 40 begins,
        // so it covers days 10 to 39; renewed on day 20, it ends as day 70 begins.
        card.EndTime = Math.Max(card.EndTime, OfferRules.StartOfDay(turn.Now)) + (row.continue_days * TimeSpan.SecondsPerDay);
        card.MarkBought(turn);
        Tell(turn, player, Entry(turn, card));
        GrantGems(turn, player, row.give_gem);
    }

    /// <summary>The packages of the days before today that were not claimed.</summary>
    private static void SendMissed(Turn turn, Player player, Offer card)
    {
        var today = OfferRules.StartOfDay(turn.Now);
        var from = Math.Max(OfferRules.StartOfDay(card.ClaimTime) + TimeSpan.SecondsPerDay, OfferRules.StartOfDay(card.BuyTime));
        // Bought on day 10 for 30 days and last claimed on day 12, a card seen on day 15 owes days
        // 13 and 14. If it is seen on day 50, the end at day 40 caps the debt at 27 days.
        var days = (Math.Min(today, card.EndTime) - from) / TimeSpan.SecondsPerDay;
        if (days <= 0 || turn.Tables.Find<RechargeSupplyDefine>(card.Key) is not { } row)
            return;

        // The last second of yesterday settles the missed days, so a second run finds none, yet
        // today's package can still be claimed.
        card.ClaimTime = today - 1;
        turn.Save(card);
        Unclaimed.Send(turn, player, MailType.KMailRechargeSupply, turn.Draw(row.item_package) * days, $"{row.price}");
    }

    private static RechargeMallData Entry(Turn turn, Offer card)
    {
        var entry = card.ToEntry();
        // A card whose package is 0 has nothing to claim, so it is shown as received.
        entry.IsReceived = card.IsClaimedToday(turn) || turn.Tables.Find<RechargeSupplyDefine>(card.Key)?.item_package == 0;
        return entry;
    }
}
