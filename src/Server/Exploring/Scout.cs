using Google.Protobuf;
using SQLite;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>A scout that is out. Its id is that of its entity.</summary>
[Table("scouts")]
internal sealed class Scout : KeyedRow
{
    [Indexed]
    public long PlayerId { get; set; }

    /// <summary>From 1.</summary>
    public int Slot { get; set; }

    public ScoutCommandTarget Errand { get; set; }
    public ScoutCommandStatus Status { get; set; }
    public long StatusStartTime { get; set; }
    public long StatusEndTime { get; set; }
    public int FogTile { get; set; }

    /// <summary>How long it stays where it has cleared the fog.</summary>
    public long WaitSeconds { get; set; }

    /// <summary>What it was sent to spy on, as a <see cref="ScoutCommonContent"/>: the report needs that if the target has gone.</summary>
    public byte[] Orders { get; set; } = [];

    [Components(EntityType.KEntityTypeScout)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        var scout = turn.Find<Scout>(entity.Id)!;
        return
        [
            Alliances.OwnerData(turn, turn.PlayerOf(scout.PlayerId)).As(KEntityPropertyTypeOwner),
            new MoveSpeedData { MoveSpeed = entity.Speed }.As(KEntityPropertyTypeMoveSpeed),
            scout.CommandOf(entity).As(KEntityPropertyTypeScoutCommand),
            new EntityScoutData { ScoutIndex = (uint)scout.Slot }.As(KEntityPropertyTypeScout),
        ];
    }

    [Alarm(EntityType.KEntityTypeScout)]
    public static MapAlarmData? Alarm(Turn turn, Entity entity)
    {
        var content = new ScoutAlarmData
        {
            PlayerId = (ulong)entity.OwnerId,
            PlayerName = turn.PlayerOf(entity.OwnerId).Name,
            Pos = entity.PlaceAt(turn).ToWire(),
            Speed = Approaches.StraightSpeed(turn, entity),
        };
        return new MapAlarmData { AlarmType = MapAlarmType.KMapAlarmScout, AlarmContent = content.ToByteString() };
    }

    public ScoutCommand CommandOf(Entity entity) => new()
    {
        TargetType = Errand,
        CommandStatus = Status,
        TargetId = (ulong)entity.TargetId,
        FogIndex = (uint)FogTile,
        WaitFor = WaitSeconds * 1000,
        StatusStartTime = StatusStartTime,
        StatusEndTime = StatusEndTime,
    };
}
