using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The items of a player.</summary>
internal static class Bag
{
    [Entry(EntryOrder.Items)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLAllItemNotice { Infos = { turn.RowsOf<ItemStack>(player).OrderBy(row => row.ItemId).Select(row => row.ToInfo()) } }];

    public static long CountOf(Turn turn, Player player, int itemId) => StackOf(turn, player, itemId).Count;

    /// <summary>Takes one of the item or, if the player has none, its price in gems.</summary>
    public static void UseOrBuy(Turn turn, Player player, int itemId)
    {
        var price = turn.Tables.Get<ItemDefine>(itemId).price_gem;
        turn.Pay(player, price <= 0 || CountOf(turn, player, itemId) > 0 ? Goods.Item(itemId) : Goods.Gems(price));
    }

    /// <summary>For <see cref="Payments"/>: gives or takes items, and pushes the new count.</summary>
    public static void Change(Turn turn, Player player, int itemId, long by)
    {
        Refusal.Unless(turn.Tables.Find<ItemDefine>(itemId) != null, ErrorCode.KEcitemNotExist);
        var stack = StackOf(turn, player, itemId);
        stack.Count = Goods.Add(stack.Count, by);
        Refusal.Unless(stack.Count >= 0, ErrorCode.KEcgeneralNotEnoughItem);
        Refusal.Unless(stack.Count <= uint.MaxValue, ErrorCode.KEcgeneralFailedInAddItem);
        turn.Save(stack, isGone: stack.Count == 0);
        turn.Push(player, new MsgGS2CLUpdateItemNotice { Info = stack.ToInfo() });
    }

    /// <summary>Keeps an item that the tables lack, untold, for when they have it again.</summary>
    public static void SetAside(Turn turn, Player player, int itemId, long count)
    {
        var stack = StackOf(turn, player, itemId);
        stack.Count = Goods.Add(stack.Count, count);
        turn.Save(stack);
    }

    private static ItemStack StackOf(Turn turn, Player player, int itemId) =>
        turn.Db.FindWithQuery<ItemStack>("select * from items where PlayerId = ? and ItemId = ?", player.Id, itemId)
        ?? new ItemStack { PlayerId = player.Id, ItemId = itemId };
}

[Table("items")]
internal sealed class ItemStack : PlayerRow
{
    public int ItemId { get; set; }

    public long Count { get; set; }

    public ItemInfo ToInfo() => new() { ItemId = (uint)ItemId, Count = (uint)Count };
}
