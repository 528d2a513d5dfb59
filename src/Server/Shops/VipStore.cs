/*
 * Limits how many of each VIP store offer a player can buy in a week. Take adds a purchase to the
 * player's row for that offer, and entry, midnight and each purchase send a notice built from the
 * same rows. No step here clears the rows when a week ends: EndOfWeek is stored with the count,
 * and ThisWeek treats a count whose end has passed as 0.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>How many of an offer of the VIP store a player has bought in one week.</summary>
[Table("vip_store_purchases")]
internal sealed class VipStorePurchase : PlayerRow
{
    public int OfferId { get; set; }

    public long Count { get; set; }

    public long EndOfWeek { get; set; }
}

/// <summary>Sells each of its rows a few times a week.</summary>
internal static class VipStore
{
    private const uint Shop = (uint)ShopType.KShopTypeVip;

    [Entry(EntryOrder.Shops)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [Notice(turn, player)];

    [DayChange]
    public static void OnNewDay(Turn turn, Player player)
    {
        if (turn.World.IsPlaying(player.Id))
            turn.Push(player, Notice(turn, player));
    }

    /// <summary>Takes packs from the week's stock, and returns what one holds.</summary>
    public static ShopBaseItemData Take(Turn turn, Player player, ShopBasicDefine row, uint count)
    {
        // The old EndOfWeek is read before the new one is assigned, so a count from a past week
        // starts again from 0.
        var bought = turn.RowsOf<VipStorePurchase>(player).Find(each => each.OfferId == row.id) ?? new() { PlayerId = player.Id };
        (bought.OfferId, bought.Count, bought.EndOfWeek) = (row.id, count + ThisWeek(turn, bought), RestockTime(turn));
        // With a limit of 5 and 3 already bought, 2 more pass and 3 more are refused before the
        // row is saved.
        Refusal.Unless(bought.Count <= row.astrict, ErrorCode.KEcshopItemCountNotEnough);
        turn.Save(bought);
        turn.Push(player, Notice(turn, player));
        return Describe(row, bought.Count);
    }

    private static long RestockTime(Turn turn) => OfferRules.EndOfWeek(turn.Now, turn.Tables.Config.vipStoreRefresh);

    /// <summary>
    /// Without a row the comparison with null is false, which also gives 0.
    /// </summary>
    private static long ThisWeek(Turn turn, VipStorePurchase? bought) => bought?.EndOfWeek > turn.Now ? bought.Count : 0;

    private static ShopBaseItemData Describe(ShopBasicDefine row, long bought) => new()
    {
        Id = (uint)row.id,
        GroupId = (uint)row.group,
        Num = (uint)row.num.FirstOrDefault(1),
        Discount = (uint)row.discount.FirstOrDefault(),
        BuyCount = (uint)bought,
    };

    private static MsgGS2CLShopNotice Notice(Turn turn, Player player)
    {
        // Throws if an offer has two rows; Take avoids that by reusing the one it finds.
        var bought = turn.RowsOf<VipStorePurchase>(player).ToDictionary(row => row.OfferId);
        var goods = turn.Tables.All<ShopBasicDefine>().Where(row => row.shop_type == Shop)
            .Select(row => Describe(row, ThisWeek(turn, bought.GetValueOrDefault(row.id))));
        return new MsgGS2CLShopNotice { ShopData = new() { ShopType = Shop, RefreshTime = RestockTime(turn), Items = { goods } } };
    }
}
