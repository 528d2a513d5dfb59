using SQLite;

namespace Server;

/// <summary>So many batches of a player may each hold so many soldiers more. The id is the player's.</summary>
[Table("extra_training")]
internal sealed class ExtraTraining : KeyedRow
{
    public long Soldiers { get; set; }

    public long Batches { get; set; }

    public static ExtraTraining Of(Turn turn, Player player) => turn.Find<ExtraTraining>(player.Id) ?? new() { Id = player.Id };

    /// <summary>Items of another size replace those that wait.</summary>
    [ItemEffect(ItemType.KItemTypeFunction, (int)ItemFunctionSubType.KItemSubTypeTrainCapacity)]
    public static Goods UseItem(Turn turn, ItemUse use)
    {
        var (extra, soldiers) = (Of(turn, use.Player), use.Item.data1.FirstOrDefault());
        (extra.Soldiers, extra.Batches) = (soldiers, use.Count + (extra.Soldiers == soldiers ? extra.Batches : 0));
        Refusal.Unless(extra.Batches <= int.MaxValue, ErrorCode.KEcitemUseOverLimit);
        extra.Save(turn, use.Player);
        return Goods.None;
    }

    /// <summary>Spends one batch's extra on the soldiers that the barracks has no room for, or refuses.</summary>
    /// <returns>The item that was used for it.</returns>
    public static Goods Cover(Turn turn, Player player, long excess)
    {
        if (excess <= 0)
            return Goods.None;

        var extra = Of(turn, player);
        Refusal.Unless(extra.Batches > 0 && excess <= extra.Soldiers, ErrorCode.KEcarmyCount);
        extra.Batches--;
        extra.Save(turn, player);
        return turn.Tables.All<ItemDefine>().FirstOrDefault(item => IsRoll(item) && item.data1.FirstOrDefault() == extra.Soldiers) is { } roll
            ? Goods.Item(roll.item_id) : Goods.None;
    }

    /// <summary>
    /// It waits for the next batch again. If one of another size does, or a later version of the game has dropped it, it goes back into the
    /// bag.
    /// </summary>
    public static void GiveBack(Turn turn, Player player, int itemId)
    {
        var extra = Of(turn, player);
        if (turn.Tables.Find<ItemDefine>(itemId) is not { data1: [var soldiers, ..] } || (extra.Batches > 0 && extra.Soldiers != soldiers))
        {
            turn.GrantStored(player, Goods.Item(itemId));
            return;
        }

        (extra.Soldiers, extra.Batches) = (soldiers, extra.Batches + 1);
        extra.Save(turn, player);
    }

    private static bool IsRoll(ItemDefine item) =>
        item is { type: (int)ItemType.KItemTypeFunction, subType: (int)ItemFunctionSubType.KItemSubTypeTrainCapacity };

    private void Save(Turn turn, Player player)
    {
        turn.Save(this);
        turn.Push(player, new MsgGS2CLPlayerAttributeNotice
        {
            Attributes =
            {
                new PlayerAttribute { Type = (uint)PlayerAttributeType.KPlayerAttrExternTrainCounts, Value = (ulong)Soldiers },
                new PlayerAttribute { Type = (uint)PlayerAttributeType.KPlayerAttrExternTrainPlies, Value = (ulong)Batches },
            },
        });
    }
}
