/*
 * Builds the messages that tell clients about a march, from its March row and the Entity of the
 * same id: the row gives army, load and status, the entity place, path, errand and target.
 * CommandOf is the shared piece, used in the full description, in the notice of a changed command
 * and in the reply to a new march. Nothing here changes either row.
 */
using Google.Protobuf;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>A march as the wire describes one.</summary>
internal static class MarchLooks
{
    [Components(EntityType.KEntityTypeMarch), Components(EntityType.KEntityTypeGuildMarch)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        var march = turn.Find<March>(entity.Id)!;
        // The mine is named only while the march gathers in it, not on the way there. The count of
        // beaten monsters is capped at the configured limit: with a limit of 5, 8 beaten are shown
        // as 5.
        var facts = new EntityMarchData
        {
            MarchIndex = (uint)march.Slot,
            MarchSpeed = entity.Speed,
            ApTargetEntityId = (ulong)march.PaidTargetId,
            CollectEntityId = march.Status == MarchCommandStatus.KMarchCommandStatusCollect ? (ulong)entity.TargetId : 0,
            SweeperEffectValue = Math.Min(march.MonstersBeaten, turn.Tables.Config.vitalityReduceLevelLimit),
        };
        return
        [
            Alliances.OwnerData(turn, turn.PlayerOf(march.PlayerId)).As(KEntityPropertyTypeOwner),
            march.Army.As(KEntityPropertyTypeArmy),
            CommandOf(turn, march).As(KEntityPropertyTypeMarchCommand),
            facts.As(KEntityPropertyTypeMarch),
            march.Load.As(KEntityPropertyTypeResource),
            new AttackTargetData().As(KEntityPropertyTypeAttackTarget),
            new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
        ];
    }

    [Alarm(EntityType.KEntityTypeMarch), Alarm(EntityType.KEntityTypeGuildMarch)]
    public static MapAlarmData? Alarm(Turn turn, Entity entity)
    {
        // Only attacks and reinforcements raise an alarm; on other errands there is none.
        if (entity.Errand is not (MarchCommandTarget.KMarchCommandTargetBattle or MarchCommandTarget.KMarchCommandTargetJoinReenforce))
            return null;

        var content = new MarchAlarmData
        {
            EntityId = (ulong)entity.Id,
            OwnerData = Alliances.OwnerData(turn, turn.PlayerOf(entity.OwnerId)),
            ArmyData = turn.Find<March>(entity.Id)!.Army,
            Pos = entity.PlaceAt(turn).ToWire(),
            Speed = Approaches.StraightSpeed(turn, entity),
        };
        // The check above lets two errands through, so what is not a battle is a reinforcement.
        // Only attacks are told apart by whether a rally or a single march comes.
        var type = entity.Errand != MarchCommandTarget.KMarchCommandTargetBattle ? MapAlarmType.KMapAlarmReenforce
            : entity.Type == EntityType.KEntityTypeGuildMarch ? MapAlarmType.KMapAlarmGuildMarchAttack
            : MapAlarmType.KMapAlarmMarchAttack;
        return new MapAlarmData { AlarmType = type, AlarmContent = content.ToByteString() };
    }

    public static MarchCommand CommandOf(Turn turn, March march)
    {
        var entity = march.Entity(turn);
        // The start is where it stands at this moment, not where it set out, and the position is
        // the last point of its path.
        return new MarchCommand
        {
            StartPos = entity.PlaceAt(turn).ToWire(),
            Position = entity.Points[^1].ToWire(),
            TargetType = entity.Errand,
            TargetId = (ulong)entity.TargetId,
            IsQuarter = march.Stays ? 1 : 0,
            CommandStatus = march.Status,
        };
    }

    /// <summary>
    /// Call it once march and entity have both changed, as SetOut and Stop do, or the notice
    /// carries the old command.
    /// </summary>
    public static void TellCommand(Turn turn, March march) =>
        turn.News.Announce(new MsgGS2CLMarchCommandUpdateNotice { EntityId = (ulong)march.Id, Command = CommandOf(turn, march) }, march.Id);
}
