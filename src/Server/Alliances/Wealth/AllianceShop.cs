/*
 * Keeps an alliance's stock of goods and trades it. Restock turns alliance funds into stock, and
 * Buy turns stock into goods for a member, paid with personal points. Both have Order check the
 * request against the shop's table and then move the stock through Change, which guards it against
 * falling below zero and sends the new list to the alliance.
 */
using SQLite;

namespace Server;

/// <summary>
/// One row for each item an alliance has ever stocked; an item without a row counts as 0.
/// </summary>
[Table("alliance_stock")]
internal sealed class StockedItem : AllianceRow
{
    public int ItemId { get; set; }
    public long Count { get; set; }
}

/// <summary>Officers stock the shop from the alliance's funds, and members buy from it with their merit.</summary>
internal static class AllianceShop
{
    /// <summary>
    /// Since Order holds counts to this, the cast from ulong to long cannot overflow.
    /// </summary>
    private const long MostAtOnce = 100_000;

    public static void Change(Turn turn, Alliance alliance, int itemId, long by)
    {
        var row = turn.RowsOf<StockedItem>(alliance).Find(row => row.ItemId == itemId)
            ?? new StockedItem { AllianceId = alliance.Id, ItemId = itemId };
        // Adds first and judges the result: taking 5 from 3 gives -2 and is refused before the
        // save.
        Refusal.Unless((row.Count += by) >= 0, ErrorCode.KEcshopItemCountNotEnough);
        turn.Save(row);
        turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildShopItemListNotice { ItemList = StockOf(turn, alliance) });
    }

    [Handler]
    public static void List(Turn turn, MsgCL2GSGuildShopBuyItemListRequest request, MsgGS2CLGuildShopBuyItemListReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player);
        (reply.ItemList, reply.GuildScore) =
            (StockOf(turn, alliance), (ulong)Depot.AmountOf(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint));
    }

    [Handler]
    public static void Buy(Turn turn, MsgCL2GSGuildShopBuyItemRequest request, MsgGS2CLGuildShopBuyItemReply reply)
    {
        // The request names a row of the shop's table, but stock and goods go by that row's
        // itemType.
        var (row, count) = Order(turn, request.ShopItemId, request.Count);
        // The stock is taken before the payment and the goods come last, so a refusal at either
        // step gives nothing out.
        Change(turn, Alliances.Require(turn, turn.Player), row.itemType, -count);
        turn.Pay(turn.Player, Goods.Of(CurrencyType.KCurrencyTypePersonalPoint, row.sellingPrice * count));
        turn.Grant(turn.Player, Goods.Item(row.itemType, count));
        turn.Raise(turn.Player, new Deed(DeedKind.BoughtFromAlliance, count, row.itemType));
    }

    [Handler]
    public static void Restock(Turn turn, MsgCL2GSGuildShopAddItemRequest request, MsgGS2CLGuildShopAddItemReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.shopReplenishment);
        var (row, count) = Order(turn, request.ShopItemId, request.Count);
        // The cost is a negative addition, which the depot refuses if funds are short: 10 pieces
        // at 30 add -300. Only then does the stock grow.
        Depot.Add(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint, -row.stockPrice * count);
        Change(turn, alliance, row.itemType, count);
    }

    [Gm("stock COUNT", "puts so many of every second kind of goods into the alliance's shop")]
    public static void StockByCommand(Turn turn, Player player, GmWords words)
    {
        // Takes the first, third, fifth row and so on, and charges the depot nothing.
        foreach (var row in turn.Tables.All<AllianceShopItemDefine>().Where((_, index) => index % 2 == 0))
            Change(turn, Alliances.Require(turn, player), row.itemType, words.Number(0, 1, MostAtOnce));
    }

    /// <summary>
    /// An unknown item is refused before the count is looked at; a count of 0 is refused as well.
    /// </summary>
    private static (AllianceShopItemDefine Row, long Count) Order(Turn turn, uint itemId, ulong count) =>
        (turn.Tables.Find<AllianceShopItemDefine>((int)itemId) ?? throw new Refusal(ErrorCode.KEcshopItemNotExist),
            count is > 0 and <= MostAtOnce ? (long)count : throw new Refusal(ErrorCode.KEcgeneralInvalidParameter));

    /// <summary>
    /// Goods that are sold out stay in the list with a count of 0.
    /// </summary>
    private static GuildShopItemAllInfo StockOf(Turn turn, Alliance alliance) => new()
    {
        GuildItems = { turn.RowsOf<StockedItem>(alliance)
            .Select(row => new GuildShopItemInfo { ItemId = (uint)row.ItemId, ItemCount = (ulong)row.Count }) },
    };
}
