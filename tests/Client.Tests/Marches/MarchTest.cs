/*
 * Gives march tests a logged-in player with one hero, and a map that they fill by playing server
 * notices into the client. The small builders nest: Soldiers and Owner make the contents, Part
 * wraps them, Entity joins the parts, and the Add methods send the result through Receive and
 * return the object that the client made of it. The constructor hooks the client's outgoing
 * messages into one list, which Sent filters by type. It also installs a Screen that notes what
 * the formations are told to show.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.EntityPropertyType;

namespace Client.Tests;

/// <summary>A new player, onto whose map a test puts marches and targets, and whose requests it sees.</summary>
public abstract class MarchTest : PlayerTest
{
    /// <summary>
    /// All three exceed 32 bits, so an id that is cut short on its way no longer matches. Own is a
    /// base to which the index of a march is added.
    /// </summary>
    protected const long Own = 7_000_000_000, Target = 8_000_000_000, Stranger = 9_000_000_000;
    protected const int Hero = 1001, Infantry = 10101, Cavalry = 10201;

    /// <summary>
    /// Keeps the requests in the order of sending, from the constructor to the end of the test.
    /// </summary>
    private readonly List<IMessage> _sent = [];

    protected MarchTest()
    {
        Net.netClient!.IsNetworkingViewerEnable = true;
        // Assigned, not added, so it replaces any handler set before. A test that wants its own as
        // well has to use +=.
        Net.netClient.OnSendMessage = (_, request) => _sent.Add(request);
        Receive(new MsgGS2CLAllHeroNotice { Infos = { new HeroInfo { HeroId = Hero, HeroLv = 1, Star = 1 } } });
        // The manager is a shared instance, so each new test object puts its own Screen in place
        // of the last one's.
        WorldMapLogicMgr.Instance.BehaviorHandler = Shown;
        WorldMapLogicMgr.Instance.BattleUIHandler = Shown;
    }

    protected static TroopProxy Marches => Shortcuts.Proxy<TroopProxy>();

    protected Screen Shown { get; } = new();

    /// <summary>
    /// Converts map units to the thousandths that messages carry: At(5, 6) is X 5000 and Y 6000.
    /// The cast cuts off anything finer.
    /// </summary>
    protected static vector2d At(float x, float y) => new() { X = (long)(x * 1000), Y = (long)(y * 1000) };

    protected static Protomsg.TroopData Soldiers(int kind, int count) => new() { TroopId = (uint)kind, TroopUints = (uint)count };

    /// <summary>
    /// The content is turned into bytes at once, so changing the message afterwards has no effect
    /// on the part.
    /// </summary>
    protected static SyncData Part(EntityPropertyType type, IMessage content) =>
        new() { Type = (uint)type, Content = content.ToByteString() };

    protected static SyncData Owner(long rid) =>
        Part(KEntityPropertyTypeOwner, new EntityOwnerData { PlayerId = (ulong)rid, PlayerName = $"Lord {rid % 10}" });

    /// <summary>One of the player's marches, with the entity id <see cref="Own"/> + index, standing at (100, 100).</summary>
    protected static ArmyLandObjData AddMarch(int index, int soldiers = 500)
    {
        // The player's own entities come with a notice of their own; those of others come with
        // MsgGS2CLAddSyncEntitieNotice.
        Receive(new MsgGS2CLAddPlayerEntityNotice { SyncData = { March(Own + index, Player.Rid, index, soldiers) } });

        // As the map does once it has drawn a march.
        Marches.AddMyTroopId(Own + index);
        return TroopHelp.GetArmyLandObjData(Own + index)!;
    }

    /// <summary>
    /// Has the id Target unless told otherwise, so an order can be aimed at the march as at any
    /// other target.
    /// </summary>
    protected static ArmyLandObjData AddForeignMarch(long id = Target)
    {
        Receive(new MsgGS2CLAddSyncEntitieNotice { SyncData = { March(id, Stranger, 1, 500) } });
        return TroopHelp.GetArmyLandObjData(id)!;
    }

    /// <summary>The entity <see cref="Target"/>, at (130, 140).</summary>
    protected static LandObjDataBase AddTarget(EntityType type, int configId, params SyncData[] parts)
    {
        Receive(new MsgGS2CLAddSyncEntitieNotice { SyncData = { Entity(Target, type, configId, At(130, 140), parts) } });
        return TroopHelp.GetLandObjData(Target)!;
    }

    /// <summary>
    /// The cast also checks that the client builds its barbarian type for this entity; any other
    /// type ends the test with an exception.
    /// </summary>
    protected static BarbarianLandObjData AddMonster() => (BarbarianLandObjData)AddTarget(
        EntityType.KEntityTypeBarbarians, 1001,
        Part(KEntityPropertyTypeArmy, new Protomsg.ArmyData { CurrentTroops = { Soldiers(20101, 75) } }));

    /// <summary>The target leaves the client, whose view is so far beside it.</summary>
    protected static void RemoveTarget(int distance)
    {
        // The view has to move first, so that the client already knows its distance from the
        // target when the removal arrives.
        Receive(new MsgGS2CLViewMapReply { Position = At(130 + distance, 140) });
        Receive(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { Target } });
    }

    /// <summary>
    /// The map and type parts come first; the bare parts entry then adds the whole array through
    /// the Add overload for sequences.
    /// </summary>
    protected static SyncEntityData Entity(long id, EntityType type, int configId, vector2d pos, params SyncData[] parts) => new()
    {
        EntityId = (ulong)id,
        EntityType = type,
        Data =
        {
            Part(KEntityPropertyTypeMap, new MapData { Position = pos }),
            Part(KEntityPropertyTypeEntityType, new EntityTypeData { ConfigId = (uint)configId, Level = 1 }),
            parts,
        },
    };

    /// <summary>
    /// Returns a new array in the order of sending. Requests sent later do not appear in an array
    /// already taken.
    /// </summary>
    protected T[] Sent<T>() => [.. _sent.OfType<T>()];

    private static SyncEntityData March(long id, long owner, int index, int soldiers) => Entity(
        id, EntityType.KEntityTypeMarch, 0, At(100, 100), Owner(owner),
        Part(
            KEntityPropertyTypeArmy,
            new Protomsg.ArmyData { Hero1 = Hero, Radius = 1000, CurrentTroops = { Soldiers(Infantry, soldiers) } }),
        Part(KEntityPropertyTypeMarch, new EntityMarchData { MarchIndex = (uint)index, MarchSpeed = 2000 }));

    /// <summary>Takes down what the formations are told to show.</summary>
    protected sealed class Screen : IBehaviorHandler, IBattleUIHandler
    {
        public List<(long Id, ArmyStatus Status)> States { get; } = [];

        public List<(long Id, long Change)> Texts { get; } = [];

        public void ChageState(long id, long armyStatus) => States.Add((id, (ArmyStatus)armyStatus));

        public void SetBattleUIData(long id, BattleUIType type, long parm1, long parm2)
        {
            // Only the two kinds of attack are kept, with their first number; other calls leave no
            // trace in Texts.
            if (type is BattleUIType.BattleUI_GeneralAttack or BattleUIType.BattleUI_Attack)
                Texts.Add((id, parm1));
        }

        public void PushBattleBuff(long id, int buffId) { }

        public void Remove(long id) { }

        public void Init() { }

        public void Clear() { }
    }
}
