/*
 * Builds a crowd of map entities around a point and posts it to the client as a server notice.
 * Arrive numbers the entities in one run, with the 500 marches first and the standing objects
 * after them, so MarchIds can name the marches without keeping them. Places come from one seeded
 * random generator, so the same calls in the same order give the same crowd. Halt reads the drawn
 * troops, so it must wait until IsDrawn is true.
 */
using Client;
using Google.Protobuf;
using Protomsg;
using static Client.LandObjSimulator;
using static Protomsg.EntityPropertyType;
using static Protomsg.EntityType;

namespace Benchmarks;

/// <summary>
/// Mines, forts and cities all over the served view, and marches of three arms that zigzag on screen, told as the server would.
/// </summary>
internal sealed class Crowd(Vector2 middle)
{
    public const int Objects = 2000, Marches = 500;

    private const long FirstId = 9_000_000_000;
    private const float ServedReach = 135, ScreenReach = 24;
    private const int Corners = 10;

    private readonly Random _dice = new(1);

    public static IEnumerable<long> MarchIds => Enumerable.Range(0, Marches).Select(index => FirstId + index);

    /// <summary>
    /// Index 0 to 499 makes marches and later ones standing objects; with objects at 0, the marches
    /// come alone.
    /// </summary>
    public void Arrive(int objects = Objects) => Post(new MsgGS2CLAddSyncEntitieNotice
    {
        SyncData = { Enumerable.Range(0, Marches + objects).Select(index => index < Marches ? March(index) : Standing(index)) },
    });

    public bool IsDrawn() => MarchIds.All(id => WorldMapLogicMgr.Instance.TroopMgr!.IsContainTroop(id));

    /// <param name="walking">So many go on.</param>
    public void Halt(int walking = 0)
    {
        // The first marches, as many as walking says, are skipped and go on: 100 halts the other
        // 400, and 500 or more halts none.
        foreach (var id in MarchIds.Skip(walking))
        {
            // The march is told to stand where its object is drawn now, so it does not jump.
            // GetTroop must find it.
            var place = Point(WorldMapLogicMgr.Instance.TroopMgr!.GetTroop(id)!.Object.Position.XZ());
            Simulate_MarchCommandUpdateNotice(
                id, place, place, MarchCommandTarget.KMarchCommandTargetStation, MarchCommandStatus.KMarchCommandStatusStation);
        }
    }

    /// <summary>
    /// The server's coordinates are a thousand times the client's; the cast drops the fraction, so
    /// 1.5 becomes 1500.
    /// </summary>
    public static vector2d Point(Vector2 place) => new() { X = (long)(place.X * 1000), Y = (long)(place.Y * 1000) };

    private static EntityOwnerData Owner(int index) => new() { PlayerId = (ulong)(FirstId + index), PlayerName = $"Lord {index}" };

    /// <summary>
    /// Moves each axis by less than or exactly the reach, in a square: with reach 24, a draw of
    /// 0.75 gives +12.
    /// </summary>
    private vector2d Within(float reach) => Point(middle + (new Vector2(_dice.NextSingle() - 0.5f, _dice.NextSingle() - 0.5f) * 2 * reach));

    private SyncEntityData March(int index)
    {
        // The corners are drawn independently within the screen's reach, so the path keeps turning
        // and stays in view.
        vector2d[] path = [.. Enumerable.Range(0, Corners).Select(_ => Within(ScreenReach))];
        // One troop of each arm, with the same last digits: index 7 gives 10103, 10203 and 10303.
        var troops = Enumerable.Range(1, 3)
            .Select(arm => new Protomsg.TroopData { TroopId = (uint)(10001 + (arm * 100) + (index % 5)), TroopUints = 5000 });
        return Get_SyncEntityData(FirstId + index, KEntityTypeMarch, new SortedDictionary<EntityPropertyType, IMessage>
        {
            [KEntityPropertyTypeMap] = Get_PropertyField_MapData(Within(ScreenReach)),
            [KEntityPropertyTypeEntityType] = Get_PropertyField_EntityTypeData(0, level: 1),
            [KEntityPropertyTypeOwner] = Owner(index),
            [KEntityPropertyTypeArmy] = Get_PropertyField_ArmyData((uint)(1001 + (index % 12)), 20, troops, troops, maxTroopNum: 15_000),
            [KEntityPropertyTypeMove] = Get_PropertyField_MoveData(path),
            [KEntityPropertyTypeMarch] = new EntityMarchData { MarchIndex = 1, MarchSpeed = 2000 },
            [KEntityPropertyTypeMarchCommand] = new MarchCommand { CommandStatus = MarchCommandStatus.KMarchCommandStatusMoving },
        });
    }

    private SyncEntityData Standing(int index)
    {
        // Of ten objects in a row, one is a city, one a fort and eight are mines. Index 503 is a
        // mine with row 10001 + 30000 + 5 = 40006.
        var (type, row) = (index % 10) switch
        {
            0 => (KEntityTypeCastle, 0),
            1 => (KEntityTypeBarbarianFort, 2001 + (index % 5)),
            _ => (KEntityTypeCollect, 10001 + (index % 4 * 10000) + (index % 6)),
        };
        var parts = new SortedDictionary<EntityPropertyType, IMessage>
        {
            [KEntityPropertyTypeMap] = Get_PropertyField_MapData(Within(ServedReach)),
            [KEntityPropertyTypeEntityType] = Get_PropertyField_EntityTypeData(row, level: 3),
        };
        if (type == KEntityTypeCollect)
            parts[KEntityPropertyTypeCollect] = new CollectData { RemainResourceCount = 50_000 };
        // A city needs an owner and its extra data; forts get neither.
        if (type == KEntityTypeCastle)
            (parts[KEntityPropertyTypeOwner], parts[KEntityPropertyTypeCastleExtendData]) =
                (Owner(index), new CastleExtendData { CampId = 101 });
        return Get_SyncEntityData(FirstId + index, type, parts);
    }
}
