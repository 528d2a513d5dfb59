using Google.Protobuf;
using static Protomsg.EntityType;

namespace Server;

/// <summary>
/// <c>MapAlarmData? Name(Turn, Entity mover)</c>: how a player is warned of an entity of this type that heads for one of theirs.
/// </summary>
internal sealed class AlarmAttribute(EntityType type) : HookAttribute
{
    public EntityType Type => type;
}

/// <summary>
/// What follows from one entity heading for another: the end of its line at the target, and the alarm of that one's owner.
/// </summary>
internal static class Approaches
{
    public static void Begin(Turn turn, Entity mover)
    {
        if (TargetOf(turn, mover) is not { } target)
            return;

        turn.Touch(target.Id);
        if (AlarmOf(turn, mover, target) is { } alarm)
            turn.Push(turn.PlayerOf(target.OwnerId), new MsgGS2CLMapAddAlarmNotice { Datas = Group(target, [alarm]) });
    }

    public static void End(Turn turn, Entity mover)
    {
        if (TargetOf(turn, mover) is not { } target)
            return;

        turn.Touch(target.Id);
        if (IsForeign(mover, target) && !IsOneOfSeveralScouts(turn, mover, target))
            turn.Push(turn.PlayerOf(target.OwnerId), Withdrawal(mover, target));
    }

    /// <summary>Whatever is under way to the entity.</summary>
    public static List<Entity> To(Turn turn, Entity target) =>
        turn.Query<Entity>("select * from entities where TargetId = ? and Path is not null order by Id", target.Id);

    /// <summary>
    /// For an alarm: its reader counts on the straight line to the target's middle, and at this speed that takes as long as the real way.
    /// </summary>
    public static ulong StraightSpeed(Turn turn, Entity mover)
    {
        var way = Paths.Length(mover.RestOfPath(turn));
        return way > 0 && TargetOf(turn, mover) is { } target
            ? (ulong)Math.Max(1, mover.Speed * mover.PlaceAt(turn).DistanceTo(target.PlaceAt(turn)) / way)
            : (ulong)mover.Speed;
    }

    /// <summary>Whoever is ordered to attack the entity, on the way or at work.</summary>
    public static List<Entity> AttackersOf(Turn turn, Entity target) => turn.Query<Entity>(
        "select * from entities where TargetId = ? and Errand = ? order by Id", target.Id, MarchCommandTarget.KMarchCommandTargetBattle);

    /// <summary>The alarms of an entity go with it.</summary>
    public static void Withdraw(Turn turn, Entity target)
    {
        foreach (var mover in To(turn, target).Where(mover => IsForeign(mover, target)))
            turn.Push(turn.PlayerOf(target.OwnerId), Withdrawal(mover, target));
    }

    [Entry(EntryOrder.Alarms)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var groups = MapViews.OwnedBy(turn, player)
            .Select(target => Group(target, To(turn, target).Select(mover => AlarmOf(turn, mover, target)).OfType<MapAlarmData>()));
        return [new MsgGS2CLMapAlarmNotice { Datas = { groups.Where(group => group.Datas.Count > 0) } }];
    }

    [Components]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity target)
    {
        if (target.Type == KEntityTypeScout)
            return [];

        var dots = To(turn, target).Where(mover => mover.OwnerId != 0).Select(mover => new MarchDot
        {
            EntityMarchId = (ulong)mover.Id,
            EntityType = mover.Type,
            StartPos = mover.Place.ToWire(),
            PlayerId = (ulong)mover.OwnerId,
            GuildId = (ulong)turn.PlayerOf(mover.OwnerId).AllianceId,
        });
        return [new AllMarchDot { RptDot = { dots } }.As(EntityPropertyType.KEntityPropertyTypeMarchDot)];
    }

    private static Entity? TargetOf(Turn turn, Entity mover) =>
        mover is { Path: not null, TargetId: not 0 } ? turn.Find<Entity>(mover.TargetId) : null;

    private static bool IsForeign(Entity mover, Entity target) =>
        target.OwnerId != 0 && mover.OwnerId != 0 && mover.OwnerId != target.OwnerId;

    private static MapAlarmData? AlarmOf(Turn turn, Entity mover, Entity target) =>
        IsForeign(mover, target)
            ? Hook<AlarmAttribute, Func<Turn, Entity, MapAlarmData?>>.Find(mark => mark.Type == mover.Type)?.Invoke(turn, mover)
            : null;

    private static MapAlarmDatas Group(Entity target, IEnumerable<MapAlarmData> alarms) =>
        new() { TargetEntityId = (ulong)target.Id, Datas = { alarms } };

    /// <summary>The alarm stays until the last scout of that player has gone.</summary>
    private static bool IsOneOfSeveralScouts(Turn turn, Entity mover, Entity target) => mover.Type == KEntityTypeScout
        && To(turn, target).Exists(other => other.Type == mover.Type && other.OwnerId == mover.OwnerId && other.Id != mover.Id);

    /// <summary>A client knows a scout's alarm only by who has sent it.</summary>
    private static MsgGS2CLRemoveAlarmNotice Withdrawal(Entity mover, Entity target) => mover.Type == KEntityTypeScout
        ? new() { TargetEntityId = (ulong)target.Id, ScoutPlayers = { (ulong)mover.OwnerId } }
        : new() { TargetEntityId = (ulong)target.Id, SrcEntityIds = { (ulong)mover.Id } };
}
