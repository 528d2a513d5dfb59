using SQLite;

namespace Server;

/// <summary>The items of a player.</summary>
internal static class Bag
{
    public static MsgGS2CLAllItemNotice Notice(Turn turn)
    {
        var playerId = turn.Player.Id;
        var stacks = turn.Db.Table<ItemStack>().Where(row => row.PlayerId == playerId).OrderBy(row => row.ItemId);
        return new MsgGS2CLAllItemNotice { Infos = { stacks.Select(row => Info(row.ItemId, row.Count)) } };
    }

    public static long CountOf(Turn turn, int itemId)
    {
        var playerId = turn.Player.Id;
        return turn.Db.Find<ItemStack>(row => row.PlayerId == playerId && row.ItemId == itemId)?.Count ?? 0;
    }

    /// <summary>Gives or takes items of the turn's player, and pushes the new count.</summary>
    public static void Change(Turn turn, int itemId, long by)
    {
        var count = CountOf(turn, itemId) + by;
        Refusal.Unless(count >= 0, ErrorCode.KEcgeneralNotEnoughItem);
        Refusal.Unless(count <= uint.MaxValue, ErrorCode.KEcgeneralFailedInAddItem);
        Store(turn.Db, turn.Player.Id, itemId, count);
        turn.Push(new MsgGS2CLUpdateItemNotice { Info = Info(itemId, count) });
    }

    /// <summary>Takes one of the item or, if the player has none, its price in gems.</summary>
    public static void UseOrBuy(Turn turn, int itemId)
    {
        var price = turn.Tables.Get<ItemDefine>(itemId).price_gem;
        if (price <= 0 || CountOf(turn, itemId) > 0)
            Change(turn, itemId, -1);
        else
            turn.Player.PayGems(price);
    }

    /// <summary>Sets a count without telling anybody.</summary>
    public static void Store(SQLiteConnection db, long playerId, int itemId, long count)
    {
        if (count > 0)
            db.InsertOrReplace(new ItemStack { PlayerId = playerId, ItemId = itemId, Count = count });
        else
            db.Table<ItemStack>().Delete(row => row.PlayerId == playerId && row.ItemId == itemId);
    }

    private static ItemInfo Info(int itemId, long count) => new() { ItemId = (uint)itemId, Count = (uint)count };
}

[Table("items")]
internal sealed class ItemStack
{
    [Indexed("items_key", 1, Unique = true)]
    public long PlayerId { get; set; }

    [Indexed("items_key", 2, Unique = true)]
    public int ItemId { get; set; }

    public long Count { get; set; }
}
