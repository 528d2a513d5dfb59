/*
 * Builds the messages a server would send, for the guide's films to play locally. One group of
 * methods makes single components, which Get_SyncEntityData serialises into an entity at the
 * moment of the call, so later changes to a component have no effect on it. LandObjMediator then
 * turns that entity into an add or update notice, depending on whether its id is known. The
 * Simulate methods need no such step: they build a complete notice and publish it at once through
 * Post.
 */
using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>Makes entities and notices as the server would, so that the guide's films play through the ordinary code.</summary>
public static class LandObjSimulator
{
    /// <summary>
    /// Shared by all armies made here; callers cannot vary them.
    /// </summary>
    private const int MaxRage = 100, Radius = 2000;

    /// <summary>
    /// The braces add to the message's own repeated fields, so each troop sequence is read once,
    /// here, and must not be null.
    /// </summary>
    public static Protomsg.ArmyData Get_PropertyField_ArmyData(
        uint hero1, uint hero1Level, IEnumerable<Protomsg.TroopData> initTroops, IEnumerable<Protomsg.TroopData> currentTroops,
        uint maxTroopNum) => new()
    {
        MaxRage = MaxRage,
        Hero1 = hero1,
        Hero1Level = hero1Level,
        Radius = Radius,
        InitTroops = { initTroops },
        CurrentTroops = { currentTroops },
        MaxTroopNum = maxTroopNum,
    };

    /// <summary>
    /// The client keeps ids as long and the messages as ulong, hence the casts here; EntitySync
    /// casts back on arrival.
    /// </summary>
    public static AttackTargetData Get_PropertyField_AttackTargetData(long targetId) => new() { TarEntityId = (ulong)targetId };

    public static BattleStatusData Get_PropertyField_BattleStatusData(uint isBattle) => new() { IsBattle = isBattle };

    /// <summary>
    /// BarbariansId has 32 bits, so entityId must lie between 0 and 4,294,967,295 to keep its
    /// value.
    /// </summary>
    public static BarbariansData Get_PropertyField_BarbariansData(long createTime, long entityId) =>
        new() { CreateTime = (ulong)createTime, BarbariansId = (uint)entityId };

    /// <summary>The role's id also stands for an alliance, which exists nowhere.</summary>
    public static EntityOwnerData Get_PropertyField_EntityOwnerData(long rid, string playerName) =>
        new() { PlayerId = (ulong)rid, PlayerName = playerName, GuildId = (ulong)rid };

    /// <summary>
    /// Both numbers become unsigned, so neither may be negative.
    /// </summary>
    public static EntityTypeData Get_PropertyField_EntityTypeData(int configId, int level) =>
        new() { ConfigId = (uint)configId, Level = (uint)level };

    public static MapData Get_PropertyField_MapData(vector2d position) => new() { Position = position };

    public static MarchCommand Get_PropertyField_MarchCommand(long targetId, MarchCommandTarget target, MarchCommandStatus status) =>
        new() { TargetId = (ulong)targetId, TargetType = target, CommandStatus = status };

    /// <summary>
    /// The path needs at least one point, since the first is also the current position. A path of
    /// A, B, C gives position A and all three as the route.
    /// </summary>
    public static MoveData Get_PropertyField_MoveData(IReadOnlyList<vector2d> path) =>
        new() { Position = path[0], PathFind = new PathData { CurKingdomPath = { path } } };

    public static MoveSpeedData Get_PropertyField_MoveSpeedData(long speed) => new() { MoveSpeed = speed };

    /// <summary>
    /// The count is passed apart from the attackers, and nothing here makes the two agree.
    /// </summary>
    public static MultiStrikeData Get_PropertyField_MultiStrikeData(int count, IEnumerable<ulong> attackerIds) =>
        new() { MultiStrike = count, RptAtkId = { attackerIds } };

    /// <summary>Send it as <see cref="CmdConstant.GuideMapObjectInfo"/>. The components are applied in the order of the map.</summary>
    public static SyncEntityData Get_SyncEntityData(long entityId, EntityType type, IReadOnlyDictionary<EntityPropertyType,
        IMessage> components) =>
        new()
        {
            EntityId = (ulong)entityId,
            EntityType = type,
            Data = { components.Select(component =>
                new SyncData { Type = (uint)component.Key, Content = component.Value.ToByteString() }) },
        };

    public static void Simulate_EntityMultiStrikeNotice(long entityId, IEnumerable<ulong> attackerIds, long targetId) =>
        Post(new MsgGS2CLEntityMultiStrikeNotice { EntityId = (ulong)entityId, RptAtkId = { attackerIds }, AtkTargetId = (ulong)targetId });

    public static void Simulate_BattleRoundDataNotice(long attackerId, long targetId, IEnumerable<SkillResult> results) =>
        Post(new MsgGS2CLBattleRoundDataNotice
        {
            AttackEntityId = (ulong)attackerId,
            TargetEntityId = (ulong)targetId,
            SkillResults = { results },
        });

    /// <summary>
    /// Carries the start and end places but no target id, whereas Get_PropertyField_MarchCommand
    /// sets the id and no places.
    /// </summary>
    public static void Simulate_MarchCommandUpdateNotice(
        long entityId, vector2d start, vector2d end, MarchCommandTarget target, MarchCommandStatus status) =>
        Post(new MsgGS2CLMarchCommandUpdateNotice
        {
            EntityId = (ulong)entityId,
            Command = new MarchCommand { StartPos = start, Position = end, TargetType = target, CommandStatus = status },
        });

    /// <summary>
    /// Sets no separate position, so unlike Get_PropertyField_MoveData it accepts an empty path
    /// without throwing.
    /// </summary>
    public static void Simulate_EntityMovePathNotice(long entityId, ulong speed, ulong radius, IEnumerable<vector2d> path) =>
        Post(new MsgGS2CLEntityMovePathNotice { EntityId = (ulong)entityId, Speed = speed, Radius = radius, Paths = { path } });

    public static void Simulate_EntityStopMoveNotice(long entityId, vector2d end) =>
        Post(new MsgGS2CLEntityStopMoveNotice { EntityId = (ulong)entityId, Pos = end });

    /// <summary>Hands a message to its listeners as if it had come over the connection.</summary>
    public static void Post(IMessage notice) => ProtobufAp.Publish(notice);
}
