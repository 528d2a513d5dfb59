using SQLite;

namespace Server;

/// <summary>The alliance gift of an offer. One that is bought without an alliance waits for the first that the buyer joins.</summary>
[Table("bought_gifts")]
internal sealed class BoughtGift : PlayerRow
{
    /// <summary>A row of <see cref="AllianceGiftTypeDefine"/>.</summary>
    public int Type { get; set; }

    public int PriceId { get; set; }

    public static void Send(Turn turn, Player player, int type, int priceId)
    {
        if (player.AllianceId == 0)
            turn.Save(new BoughtGift { PlayerId = player.Id, Type = type, PriceId = priceId });
        else
            Gifts.Send(turn, player, type, priceId);
    }

    [OnDeed]
    public static void OnJoining(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind != DeedKind.JoinedAlliance)
            return;

        foreach (var gift in turn.RowsOf<BoughtGift>(player))
        {
            Gifts.Send(turn, player, gift.Type, gift.PriceId);
            turn.Drop(gift);
        }
    }
}
