namespace Server;

/// <summary>
/// Shortens timed work. The client names a work by its kind and its <see cref="Work.Subject"/>; a healing needs no subject.
/// </summary>
internal static class SpeedUps
{
    /// <summary>The arguments are the queue's kind and the subject; an item for one kind of queue may leave the kind out.</summary>
    [ItemEffect(ItemType.KItemTypeSpeedUp)]
    public static Goods UseItem(Turn turn, ItemUse use)
    {
        var (queue, subject) = use.Arguments switch
        {
            [var only] => ((EnumSpeedUpType)use.Item.subType, only),
            [<= byte.MaxValue and var kind, var second] => ((EnumSpeedUpType)kind, second),
            _ => throw new Refusal(ErrorCode.KEcgeneralInvalidParameter),
        };
        Refusal.Unless(ItemRules.SpeedsUp(use.Item, queue), ErrorCode.KEcgeneralInvalidParameter);
        var work = Running(turn, use.Player, KindOf(queue), subject);
        TimedWork.Shorten(turn, work, use.Total);
        turn.Raise(use.Player, new Deed(DeedKind.SpedUp, use.Total, (long)work.Kind));
        return Goods.None;
    }

    /// <summary>How many items of that length the rest of a work takes, which is named by its kind and its subject; 0 if it is over.</summary>
    public static long NeededFor(Turn turn, Player player, ulong[] target, long seconds) =>
        Find(turn, player, KindOf((EnumSpeedUpType)target[0]), target[1]) is { } work ? (work.EndTime - turn.Now + seconds - 1) / seconds : 0;

    /// <summary>Ends a building work of which no more than the VIP's free time is left.</summary>
    [Handler]
    public static void FinishForFree(Turn turn, MsgCL2GSVipFreeAccelerateRequest request, MsgGS2CLVipFreeAccelerateReply reply)
    {
        Refusal.Unless(request.Type == VipFreeAccelerateType.Building, ErrorCode.KEcgeneralInvalidParameter);
        var privileges = AttributeRules.OfVip(turn.Tables, VipRules.LevelOf(turn.Tables, turn.Player.VipPoints));
        var freeSeconds = AttributeRules.Sum(privileges, (int)PlayerExtendAttribute.KExtendAttrVipAccelerateBuilding);
        Refusal.Unless(freeSeconds > 0, ErrorCode.KEcvipLvNotEnough);
        var work = Running(turn, turn.Player, WorkKind.Building, request.Param);
        Refusal.Unless(work.EndTime - turn.Now <= freeSeconds, ErrorCode.KEcvipAccelerateTimeOverStep);
        TimedWork.Shorten(turn, work, freeSeconds);
    }

    private static Work Running(Turn turn, Player player, WorkKind kind, ulong subject) =>
        Find(turn, player, kind, subject) ?? throw new Refusal(ErrorCode.KEcarmyBadWorkStatus);

    private static Work? Find(Turn turn, Player player, WorkKind kind, ulong subject) =>
        TimedWork.Of(turn, player, kind).Find(work => !work.IsDone && (kind == WorkKind.Healing || (ulong)work.Subject == subject));

    private static WorkKind KindOf(EnumSpeedUpType queue) => queue switch
    {
        EnumSpeedUpType.buiding => WorkKind.Building,
        EnumSpeedUpType.train => WorkKind.Training,
        EnumSpeedUpType.research => WorkKind.Research,
        EnumSpeedUpType.heal => WorkKind.Healing,
        _ => throw new Refusal(ErrorCode.KEcgeneralInvalidParameter),
    };
}
