namespace Server;

/// <summary>So many of an item, already paid for, with the arguments that the client has sent.</summary>
internal sealed record ItemUse(Player Player, ItemDefine Item, long Count, ulong[] Arguments)
{
    /// <summary>The item's first value, times the count.</summary>
    public long Total => Item.data1.FirstOrDefault() * Count;
}

/// <summary>
/// <c>Goods Name(Turn, ItemUse)</c>: what items of a type, or of one sub-type of it, do. Returns what the player has got.
/// </summary>
internal sealed class ItemEffectAttribute(ItemType type, int subType = ItemEffectAttribute.Any) : HookAttribute
{
    private const int Any = -1;

    public bool Covers(ItemDefine item) => item.type == (int)type && (subType == Any || subType == item.subType);
}

/// <summary>Finds the effect of an item, and has those of packs and chests.</summary>
internal static class ItemEffects
{
    /// <summary>The argument after a chest's choice by which the chosen item is used at once.</summary>
    public const ulong AtOnce = 1;

    private const int PlainChest = 1, ChoiceChest = 2, ExchangeChest = 3;
    private const int MostChests = 9999;

    /// <summary>An item without an effect is refused.</summary>
    public static Goods Apply(Turn turn, ItemUse use)
    {
        var effect = Hook<ItemEffectAttribute, Func<Turn, ItemUse, Goods>>.Find(mark => mark.Covers(use.Item));
        Refusal.Unless(effect != null, ErrorCode.KEcitemUnknown);
        return effect(turn, use);
    }

    /// <summary>The entry of a chest at a position of the list that the client shows.</summary>
    public static RewardDropDefine ChoiceAt(Turn turn, ItemDefine chest, IReadOnlyList<ulong> arguments)
    {
        var offered = chest.data1.SelectMany(group => RewardRules.Shown(turn.Tables, group) ?? []).ToList();
        Refusal.Unless(arguments.Count > 0 && arguments[0] < (ulong)offered.Count, ErrorCode.KEcgeneralInvalidParameter);
        return offered[(int)arguments[0]];
    }

    [ItemEffect(ItemType.KItemTypeResource)]
    public static Goods OpenPack(Turn turn, ItemUse use) => turn.Grant(use.Player, Goods.Of((CurrencyType)use.Item.subType, use.Total));

    /// <summary>Each chest is drawn by itself.</summary>
    [ItemEffect(ItemType.KItemTypeGift, PlainChest)]
    [ItemEffect(ItemType.KItemTypeGift, ExchangeChest)]
    public static Goods OpenChests(Turn turn, ItemUse use)
    {
        Refusal.Unless(use.Count <= MostChests, ErrorCode.KEcitemUseOverLimit);
        var draws = Enumerable.Range(0, (int)use.Count).SelectMany(_ => use.Item.data1).SelectMany(group => turn.Draw(group).Entries);
        return turn.Grant(use.Player, new Goods(draws).Merged());
    }

    [ItemEffect(ItemType.KItemTypeGift, ChoiceChest)]
    public static Goods Choose(Turn turn, ItemUse use)
    {
        var choice = ChoiceAt(turn, use.Item, use.Arguments);
        if (use.Arguments is not [_, AtOnce, .. var rest])
            return turn.Grant(use.Player, new Goods([new Good((GoodKind)choice.type, choice.itemid, choice.num)]) * use.Count);

        var content = choice.type == (int)GoodKind.Item ? turn.Tables.Get<ItemDefine>(choice.itemid) : null;
        Refusal.Unless(content != null && content.type != (int)ItemType.KItemTypeGift, ErrorCode.KEcgeneralInvalidParameter);
        return Apply(turn, new ItemUse(use.Player, content, choice.num * use.Count, rest));
    }
}
