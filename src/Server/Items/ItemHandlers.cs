/*
 * Takes a request to use or buy items, settles the price and passes the item on to its effect.
 * Find checks id and count before anything is paid; PayAndUse then pays, applies the effect and
 * raises the deed. Using costs the item itself and buying costs gems, while Buy only grants the
 * item and runs no effect.
 */
namespace Server;

/// <summary>Using and buying items.</summary>
internal static class ItemHandlers
{
    /// <summary>
    /// Limits the entries of the list, not the distinct items: an item named twice is paid for and
    /// used twice.
    /// </summary>
    private const int MostKindsAtOnce = 100;

    [Handler]
    public static void Use(Turn turn, MsgCL2GSItemUseRequest request, MsgGS2CLItemUseReply reply)
    {
        (reply.Id, reply.Count, reply.Reward) = (request.Id, request.Count, new());
        reply.Params.Add(request.Params);
        var item = Find(turn, request.Id, request.Count);
        reply.Reward = PayAndUse(turn, Goods.Item(item.item_id), item, request.Count, [.. request.Params]).ToSet();
    }

    [Handler]
    public static void BuyAndUse(Turn turn, MsgCL2GSItemBuyAndUseRequest request, MsgGS2CLItemBuyAndUseReply reply)
    {
        (reply.Id, reply.Count, reply.Reward) = (request.Id, request.Count, new());
        reply.Params.Add(request.Params);
        var item = Find(turn, request.Id, request.Count);
        reply.Reward = PayAndUse(turn, PriceOf(item), item, request.Count, [.. request.Params]).ToSet();
    }

    [Handler]
    public static void Buy(Turn turn, MsgCL2GSItemBuyRequest request, MsgGS2CLItemBuyReply reply)
    {
        var item = Find(turn, request.Id, request.Count);
        turn.Pay(turn.Player, PriceOf(item) * request.Count);
        turn.Grant(turn.Player, Goods.Item(item.item_id, request.Count));
    }

    /// <summary>Packs, or speed-ups for one work; all of them or none. What the work no longer needs is left out.</summary>
    [Handler]
    public static void UseSeveral(Turn turn, MsgCL2GSItemMultiUseRequest request, MsgGS2CLItemMultiUseReply reply)
    {
        reply.ItemParamInfo.Add(request.ItemParamInfo);
        Refusal.Unless(request.ItemParamInfo.Count is > 0 and <= MostKindsAtOnce, ErrorCode.KEcgeneralInvalidParameter);
        foreach (var (index, entry) in request.ItemParamInfo.Index())
        {
            var item = Find(turn, entry.ItemId, entry.Count);
            var isChest = ItemRules.IsChoiceChest(item);
            var choice = isChest ? ItemEffects.ChoiceAt(turn, item, entry.Params) : null;
            // An itemid that is not in the item table gives null, which TargetOf refuses, so
            // content is not null after that call.
            var content = choice != null ? turn.Tables.Find<ItemDefine>(choice.itemid) : item;
            var target = TargetOf(request, content);
            // Worked out anew for each entry, when the earlier ones have already shortened the
            // work. With 250 seconds left, a chest of 2 speed-ups of 60 seconds counts as 120, so
            // (250 + 119) / 120 = 3 chests are used, even if 5 were sent.
            var count = content!.type != (int)ItemType.KItemTypeSpeedUp ? entry.Count
                : Math.Min(entry.Count, SpeedUps.NeededFor(turn, turn.Player, target, content.data1[0] * (choice?.num ?? 1)));

            // The first one is tried all the same, to be refused if the work has long been over.
            if (count > 0 || index == 0)
                PayAndUse(turn, Goods.Item(item.item_id), item, Math.Max(1, count), isChest ? [entry.Params[0], ItemEffects.AtOnce, .. target] : target);
        }
    }

    /// <summary>
    /// For a speed-up this is the kind and subject that SpeedUps reads by position, so their order
    /// matters. A null item matches neither pattern and is refused.
    /// </summary>
    private static ulong[] TargetOf(MsgCL2GSItemMultiUseRequest use, ItemDefine? item) => ((MultiItemUseType)use.UseType, item) switch
    {
        (MultiItemUseType.KMultiItemUseTypeResource, { type: (int)ItemType.KItemTypeResource }) => [],
        (MultiItemUseType.KMultiItemUseTypeSpeed, { type: (int)ItemType.KItemTypeSpeedUp }) => [use.TargetType, use.TargetId],
        _ => throw new Refusal(ErrorCode.KEcgeneralInvalidParameter),
    };

    private static ItemDefine Find(Turn turn, uint id, uint count)
    {
        // A count of 0 would cost nothing and still raise a deed.
        Refusal.Unless(count is > 0 and <= int.MaxValue, ErrorCode.KEcgeneralInvalidParameter);
        return turn.Tables.Find<ItemDefine>((int)id) ?? throw new Refusal(ErrorCode.KEcitemNotExist);
    }

    /// <summary>
    /// Only a price above 0 puts an item on sale.
    /// </summary>
    private static Goods PriceOf(ItemDefine item) =>
        item.price_gem > 0 ? Goods.Gems(item.price_gem) : throw new Refusal(ErrorCode.KEcshopItemNotExist);

    private static Goods PayAndUse(Turn turn, Goods priceOfOne, ItemDefine item, long count, ulong[] arguments)
    {
        // The effect may still refuse after this, for instance a wrong choice from a chest. That
        // refusal must leave the handler uncaught, so that the payment is undone with the turn.
        turn.Pay(turn.Player, priceOfOne * count);
        var gain = ItemEffects.Apply(turn, new ItemUse(turn.Player, item, count, arguments));
        turn.Raise(turn.Player, new Deed(DeedKind.UsedItem, count, item.item_id));
        return gain;
    }
}
