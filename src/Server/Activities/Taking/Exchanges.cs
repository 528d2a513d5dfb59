/*
 * Lets players trade an event's tokens for goods and takes back the tokens that are left over.
 * List and Exchange share the counts in the player's ActivityPart, which belong to one run, so a
 * new run starts from none. BuyBack works across all holders of a token and finds offers through
 * saved runs, so it must be called before the closing event's run is dropped.
 */
namespace Server;

/// <summary>Exchanges an event's tokens for goods.</summary>
internal static class Exchanges
{
    private const int GoldPerToken = 50;

    [Handler]
    public static void List(Turn turn, MsgCL2GSActivityExchangeInfoRequest request, MsgCL2GSActivityExchangeInfoReply reply)
    {
        foreach (var row in turn.Tables.All<ActivityDefine>().Where(IsExchange))
        {
            if (turn.Find<ActivityRun>(row.id) is not { } run)
                continue;

            // Only offers that the player has used have an entry; a missing one means none made.
            var counts = ActivityPart.Of(turn, turn.Player, row, run).Exchanges;
            reply.ExchangeInfo.Add(new ActivityExchangeInfo { ActivityId = (uint)row.id, ExchangeInfo = { counts.ExchangeInfo } });
        }
    }

    [Handler]
    public static void Exchange(Turn turn, MsgCL2GSActivityExchangeRequest request, MsgCL2GSActivityExchangeReply reply)
    {
        (reply.ActivityId, reply.ExchangeId) = (request.ActivityId, request.ExchangeId);
        // A run is found until its End, so tokens can still be exchanged while the event shows its
        // results.
        var (row, run) = ActivityRun.Asked(turn, request.ActivityId);
        var offer = turn.Tables.Find<ActivityConversionTypeDefine>((int)request.ExchangeId);
        // An unknown offer gives null here, which equals no id, so it is refused too and offer can
        // be used below. The comparison is with row.id because the request may name the event by
        // its other id.
        Refusal.Unless(offer?.activityId == row.id, ErrorCode.KEcgeneralInvalidParameter);
        Refusal.Unless(offer!.vipLimit <= VipRules.LevelOf(turn.Tables, turn.Player.VipPoints), ErrorCode.KEcvipLvNotEnough);

        var part = ActivityPart.Of(turn, turn.Player, row, run);
        var made = part.Exchanges.ExchangeInfo.FirstOrDefault(known => known.ExchangeId == offer.ID);
        if (made == null)
            part.Exchanges.ExchangeInfo.Add(made = new BaseActivityExchangeInfo { ExchangeId = request.ExchangeId });
        // With a limit of 3, counts 0, 1 and 2 pass and the fourth exchange is refused. An entry
        // added just above is then not saved.
        Refusal.Unless(made.Count < offer.timeLimit, ErrorCode.KEcacticityCompleteCount);

        // Payment comes first: if it throws, neither the count nor the goods follow.
        turn.Pay(turn.Player, Goods.Of(GoodKind.Item, offer.conversionItem));
        made.Count++;
        part.Save(turn);
        reply.Awards.Add(turn.Grant(turn.Player, turn.Draw(offer.itemPackage)).ToSet().Res);
    }

    /// <summary>Tokens are worth nothing when the last event that takes them is over, so they go, for a little gold.</summary>
    public static void BuyBack(Turn turn, ActivityDefine row)
    {
        var offers = turn.Tables.All<ActivityConversionTypeDefine>().Where(offer => turn.Find<ActivityRun>(offer.activityId) != null)
            .SelectMany(offer => offer.conversionItem.Select(cell => (Offer: offer, Token: Amount.Parse(cell).Id)))
            .ToLookup(each => each.Token, each => each.Offer);
        // A token goes only if every offer for it among saved runs is this event's. If events 7
        // and 8 both take it, closing 7 leaves it alone; closing 8 after 7's run is dropped buys
        // it back.
        foreach (var takers in offers.Where(takers => takers.All(offer => offer.activityId == row.id)))
        {
            var (token, offer) = (takers.Key, takers.First());
            foreach (var playerId in turn.Db.QueryScalars<long>("select PlayerId from items where ItemId = ? and Count > 0", token))
            {
                var player = turn.PlayerOf(playerId);
                var count = Bag.CountOf(turn, player, token);
                turn.Pay(player, Goods.Item(token, count));
                var content = new ActivityExchangeCompensateContent
                {
                    ActivityId = (uint)row.id, ExchangeId = (uint)offer.ID, SourceItemId = (uint)token, SourceItemCount = (uint)count,
                };
                // The whole stock is taken at once and the gold travels with the mail: 12 tokens
                // bring 600.
                Post.Send(turn, player, MailType.KMailActivityExchangeCompensate, content,
                    Goods.Of(CurrencyType.KCurrencyTypeGold, count * GoldPerToken));
            }
        }
    }

    private static bool IsExchange(ActivityDefine row) => row.activityType == (int)ActivityType.KActivityTypeExchange;
}
