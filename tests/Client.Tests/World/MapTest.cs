/*
 * Waits until the player's city is known and the map has a centre, then gives derived tests the
 * way a server message takes: components are wrapped into an entity, the entity into a notice, and
 * Receive hands the notice to the client. What the client made of it is read through Nodes and
 * DataOf. Update, the default of DataOf and the Add that takes a type share one Id, so a test
 * about a single entity need not name it; tests with several build them with Entity.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.EntityPropertyType;

namespace Client.Tests;

/// <summary>A player on the main screen, and the means to describe entities as the server does.</summary>
public abstract class MapTest : PlayerTest
{
    /// <summary>Beyond 32 bits, and 7 in its lower half.</summary>
    protected const long Id = (1L << 32) + 7;

    /// <summary>
    /// Entity looks up the run-time type of a component here, so a message type without an entry
    /// throws KeyNotFoundException. A new kind of component needs its line before a test can send
    /// it.
    /// </summary>
    private static readonly Dictionary<Type, EntityPropertyType> s_types = new()
    {
        [typeof(MapData)] = KEntityPropertyTypeMap,
        [typeof(EntityOwnerData)] = KEntityPropertyTypeOwner,
        [typeof(MoveData)] = KEntityPropertyTypeMove,
        [typeof(GuildBuildingData)] = KEntityPropertyTypeGuildBuilding,
        [typeof(Protomsg.ArmyData)] = KEntityPropertyTypeArmy,
        [typeof(PassData)] = KEntityPropertyTypePass,
        [typeof(TempleData)] = KEntityPropertyTypeTemple,
        [typeof(CollectData)] = KEntityPropertyTypeCollect,
        [typeof(BarbariansData)] = KEntityPropertyTypeBarbarian,
        [typeof(CityWallData)] = KEntityPropertyTypeCityWall,
        [typeof(EntityTypeData)] = KEntityPropertyTypeEntityType,
        [typeof(MarchCommand)] = KEntityPropertyTypeMarchCommand,
        [typeof(EntityMarchData)] = KEntityPropertyTypeMarch,
        [typeof(CastleExtendData)] = KEntityPropertyTypeCastleExtendData,
        [typeof(AttackTargetData)] = KEntityPropertyTypeAttackTarget,
        [typeof(MoveSpeedData)] = KEntityPropertyTypeMoveSpeed,
        [typeof(SkillStatusData)] = KEntityPropertyTypeSkillStatus,
        [typeof(MultiStrikeData)] = KEntityPropertyTypeMultiStrike,
        [typeof(BattleStatusData)] = KEntityPropertyTypeBattleStatus,
        [typeof(ScoutCommand)] = KEntityPropertyTypeScoutCommand,
        [typeof(EntityScoutData)] = KEntityPropertyTypeScout,
        [typeof(AllMarchDot)] = KEntityPropertyTypeMarchDot,
        [typeof(TransportData)] = KEntityPropertyTypeTransport,
        [typeof(TransportCommand)] = KEntityPropertyTypeTransportCommand,
        [typeof(GuildManorData)] = KEntityPropertyTypeGuildManor,
    };

    /// <summary>
    /// The base constructor has run before this wait, and that of a derived class runs after it, so
    /// derived tests can rely on the city's record.
    /// </summary>
    protected MapTest() => StepUntil(() => Nodes.ContainsId(Player.MyCityEntityId) && Map.GetMapMoveCenter() != default, "the first view");

    protected static LandObjNodeProxy Nodes => Facade.RetrieveProxy<LandObjNodeProxy>()!;

    protected static RssProxy Map => Facade.RetrieveProxy<RssProxy>()!;

    /// <summary>
    /// The exclamation mark only silences the compiler: where the store has no data of type T for
    /// the id, the result can still be null.
    /// </summary>
    protected static T DataOf<T>(long id = Id) where T : class => Nodes.GetLandObjDataById<T>(id)!;

    /// <summary>
    /// A component that is already a SyncData goes in unchanged, which lets a test choose type and
    /// bytes itself; another message is serialized under its type from s_types.
    /// </summary>
    protected static SyncEntityData Entity(EntityType type, long id, params IMessage[] components) => new()
    {
        EntityType = type,
        EntityId = (ulong)id,
        Data = { components.Select(each => each as SyncData
            ?? new() { Type = (uint)s_types[each.GetType()], Content = each.ToByteString() }) },
    };

    protected static void Add(EntityType type, params IMessage[] components) => Add(Entity(type, Id, components));

    /// <summary>
    /// The entities travel in one notice, so the client gets them together and in the order given.
    /// </summary>
    protected static void Add(params SyncEntityData[] entities) => Receive(new MsgGS2CLAddSyncEntitieNotice { SyncData = { entities } });

    protected static void Update(EntityType type, params IMessage[] components) =>
        Receive(new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { Entity(type, Id, components) } });

    protected static void Remove(params long[] ids) =>
        Receive(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { ids.Select(id => (ulong)id) } });

    /// <summary>
    /// Server positions count 1000 to a map unit, so Point(6, 0) has X = 6000.
    /// </summary>
    protected static vector2d Point(long x, long y) => new() { X = x * 1000, Y = y * 1000 };

    protected static MapData At(long x, long y) => new() { Position = Point(x, y) };

    protected static EntityTypeData Row(int configId, int level = 1) => new() { ConfigId = (uint)configId, Level = (uint)level };

    protected static BattleStatusData Battle(bool isOn) => new() { IsBattle = isOn ? 1u : 0 };

    /// <summary>
    /// A pair becomes one TroopData: Army(1001, (10_101, 100)) is a hero with a single troop of 100
    /// units. Without pairs CurrentTroops stays empty.
    /// </summary>
    protected static Protomsg.ArmyData Army(uint hero, params (uint Troop, uint Units)[] troops) => new()
    {
        Hero1 = hero,
        CurrentTroops = { troops.Select(troop => new Protomsg.TroopData { TroopId = troop.Troop, TroopUints = troop.Units }) },
    };

    /// <summary>The names that are sent while the action runs, of those given.</summary>
    protected string[] Sent(string[] names, Action action)
    {
        // Listening begins before the action, and the names are copied as soon as it returns. A
        // notification that waits for a later frame is therefore absent unless the action itself
        // steps. Repeated names stay, in the order heard.
        var heard = Listen(names);
        action();
        return [.. heard.Select(notification => notification.Name)];
    }
}
