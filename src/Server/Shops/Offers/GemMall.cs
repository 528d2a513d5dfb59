/*
 * Sells gems in packs, each with its own Offer that remembers whether the larger bonus is spent.
 * Only the paid gems go through GrantGems and so advance the road of stages; the bonus is granted
 * apart.
 */
namespace Server;

/// <summary>Gems, with a bonus that is larger the first time.</summary>
internal sealed class GemMall : Mall
{
    protected override RechargeType Products => RechargeType.KRechargeTypeGem;

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) =>
        turn.Tables.All<RechargeGemMallDefine>().Select(row =>
            Offer.Of(turn, player, RechargeMallType.KRechargeMallTypeGem, row.id).ToEntry());

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        var row = turn.Tables.Get<RechargeGemMallDefine>(price.recharge_type_id);
        var offer = Offer.Of(turn, player, RechargeMallType.KRechargeMallTypeGem, row.id);
        // The bonus must be chosen before MarkBought raises the count, or the first purchase would
        // get the smaller one.
        turn.Grant(player, Goods.Gems(offer.Count == 0 ? row.firstPresenter : row.presenter));
        offer.MarkBought(turn);
        Tell(turn, player, offer.ToEntry());
        GrantGems(turn, player, row.denarNum);
    }
}
