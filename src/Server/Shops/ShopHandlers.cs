/*
 * Handles purchases and restocking for the in-game shops. Buy checks the request and the level,
 * lets the merchant or the VIP store take the goods off its own stock, then prices, charges and
 * grants them, and raises a deed for whatever listens. Refresh only passes on to the merchant.
 */
namespace Server;

/// <summary>Buying in the three shops. The market has no limits, and asks for gems whatever its rows say.</summary>
internal static class ShopHandlers
{
    private const int MostAtOnce = 9999;

    [Handler]
    public static void Buy(Turn turn, MsgCL2GSShopBuyItemRequest request, MsgGS2CLShopBuyItemReply reply)
    {
        reply.Type = request.Type;
        Refusal.Unless(request.Count is > 0 and <= MostAtOnce, ErrorCode.KEcgeneralInvalidParameter);
        var row = turn.Tables.Find<ShopBasicDefine>((int)request.Id);
        // The type comes from the client, so it must match the row; otherwise goods of a limited
        // shop could be bought through the market branch, past their limits.
        Refusal.Unless(row != null && row.shop_type == request.Type, ErrorCode.KEcshopItemNotExist);
        RequireLevel(turn, turn.Player, row);
        // Num is the size of a pack and Count the number of packs: a Num of 5 bought 3 times
        // grants 15 items for three pack prices. The market sells single items without a discount.
        var (goods, currency) = (ShopType)request.Type switch
        {
            ShopType.KShopTypeMystery => (Merchant.Take(turn, turn.Player, row, request.Count), row.currency_type),
            ShopType.KShopTypeVip => (VipStore.Take(turn, turn.Player, row, request.Count), row.currency_type),
            _ => (new ShopBaseItemData { Num = 1 }, (int)CurrencyType.KCurrencyTypeEmoney),
        };
        var price = ShopRules.PackPrice(goods.Num, (int)goods.Discount, ShopRules.PriceOf(turn.Tables.Get<ItemDefine>(row.item), currency));
        // A price of zero or less refuses the sale, so nothing is given away free.
        Refusal.Unless(price > 0, ErrorCode.KEcshopItemNotExist);
        turn.Pay(turn.Player, Goods.Of((CurrencyType)currency, price) * request.Count);
        turn.Grant(turn.Player, Goods.Item(row.item, goods.Num) * request.Count);
        turn.Raise(turn.Player, new Deed(DeedKind.BoughtInShop, request.Count, request.Type, row.item));
    }

    [Handler]
    public static void Refresh(Turn turn, MsgCL2GSShopRefreshRequest request, MsgGS2CLShopRefreshReply reply)
    {
        reply.Type = request.Type;
        Refusal.Unless(request.Type == (uint)ShopType.KShopTypeMystery, ErrorCode.KEcshopUnknown);
        Merchant.Restock(turn, turn.Player);
    }

    private static void RequireLevel(Turn turn, Player player, ShopBasicDefine row)
    {
        // The pattern fits only a list of exactly two values, the kind and the level; any other
        // list, an empty one included, sets no limit.
        if (row.restrict is [(int)ShopBuyLimitType.VipLv, var vip])
            Refusal.Unless(VipRules.LevelOf(turn.Tables, player.VipPoints) >= vip, ErrorCode.KEcvipLvNotEnough);
        if (row.restrict is [(int)ShopBuyLimitType.Castle, var hall])
            Refusal.Unless(Building.TownHallLevel(turn.Db, player.Id) >= hall, ErrorCode.KEccityLowCastleLevel);
    }
}
