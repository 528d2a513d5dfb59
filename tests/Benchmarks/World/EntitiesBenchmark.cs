/*
 * Measures how long the client takes to apply server notices about 2000 entities, set against
 * merely parsing the same bytes. Run builds three notices: the whole view, a partial update of its
 * marches and a full one. Report times each with Time, 200 runs apiece. The view comes first and
 * its last run leaves the entities in place, so the two updates find their marches.
 */
using System.Diagnostics;
using Client;
using Google.Protobuf;
using Protomsg;
using static Protomsg.EntityPropertyType;
using static Protomsg.EntityType;

namespace Benchmarks;

/// <summary>Hands a client with its whole model a view full of entities, then changes to the marches among them.</summary>
internal sealed class EntitiesBenchmark : IBenchmark
{
    private const int Entities = 2000, Runs = 200;

    public string Name => "entities";

    public void Run(string[] options)
    {
        using var client = new StartedClient();
        AppFacade.GetInstance().SendNotification(CmdConstant.ResetSceneCmd);
        var nodes = Shortcuts.Proxy<LandObjNodeProxy>();
        var view = new MsgGS2CLAddSyncEntitieNotice { SyncData = { Enumerable.Range(0, Entities).Select(Entity) } };
        // Every fourth entity is a march, so there are 500 of them.
        var marches = view.SyncData.Where(entity => entity.EntityType == KEntityTypeMarch).ToList();
        var rounds = new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { marches.Select(Round) } };
        var whole = new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { marches } };

        // Leave runs before each post, outside the timed part, so each run adds the entities anew
        // instead of meeting them already there.
        Report($"{Entities} entities come into view (10 ms allowed)", view, before: Leave);
        Report($"{marches.Count} marches get a new place and army (1 ms allowed)", rounds);
        Report($"{marches.Count} marches get all their components again", whole);
        Console.WriteLine($"{nodes.GetAllLandObjNode().Count} entities are mirrored");

        // As in the game, frames pass between two views, and garbage is collected in the rest of one.
        void Leave()
        {
            LandObjSimulator.Post(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { view.SyncData.Select(entity => entity.EntityId) } });
            client.Frame();
            Garbage.CollectInRest();
        }
    }

    private static void Report(string what, IMessage notice, Action? before = null)
    {
        var bytes = notice.ToByteArray();
        var applying = Time(() => LandObjSimulator.Post(notice), before);
        // The parser comes from the message's own descriptor, so this works for any kind of
        // notice. Parsing leaves the client's model alone and needs no preparation.
        var parsing = Time(() => notice.Descriptor.Parser.ParseFrom(bytes), null);
        Console.WriteLine($"{what}: median {applying.Median:F2} ms, the first time {applying.First:F1} ms; "
            + $"before that, parsing the notice's {bytes.Length / 1000} kB takes {parsing.Median:F2} ms");
    }

    private static (double First, double Median) Time(Action work, Action? before)
    {
        var times = new double[Runs];
        for (var run = 0; run < Runs; run++)
        {
            // Preparation stays outside the measured span, because the timestamp is taken after
            // it.
            before?.Invoke();
            var start = Stopwatch.GetTimestamp();
            work();
            times[run] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        // The first run is reported alone, as it carries first-use costs, but it also remains
        // among the 200 from which the median is taken.
        return (times[0], times.Order().ElementAt(Runs / 2));
    }

    /// <summary>Marches, cities, barbarians and mines in turn.</summary>
    private static SyncEntityData Entity(int index)
    {
        // Each entity gets its own place on a slanted line: index 4 stands at (1,000,548,
        // 1,000,244).
        var place = new vector2d { X = 1_000_000 + (index * 137), Y = 1_000_000 + (index * 61) };
        var owner = new EntityOwnerData { PlayerId = (ulong)index + 9, PlayerName = $"Lord {index}", PlayerHead = "3|1", GuildId = 4,
            GuildShortName = "OAK" };
        // The path starts at the entity's own place, goes 9000 along X and then far off to (5, 5).
        var path = LandObjSimulator.Get_PropertyField_MoveData([place, new() { X = place.X + 9000, Y = place.Y }, new() { X = 5, Y = 5 }]);
        var parts = new SortedDictionary<EntityPropertyType, IMessage> { [KEntityPropertyTypeMap] = new MapData { Position = place } };
        // The remainder picks the kind and the row: index 6 is a barbarian with row 1001 + 6 =
        // 1007.
        var (type, row) = (index % 4) switch
        {
            0 => (KEntityTypeMarch, 0),
            1 => (KEntityTypeCastle, 0),
            2 => (KEntityTypeBarbarians, 1001 + (index % 25)),
            _ => (KEntityTypeCollect, 10001 + (index % 6)),
        };
        parts[KEntityPropertyTypeEntityType] = LandObjSimulator.Get_PropertyField_EntityTypeData(row, level: 3);
        if (type is KEntityTypeMarch or KEntityTypeCastle)
            parts[KEntityPropertyTypeOwner] = owner;
        // Mines have no army and no battle status; the other three kinds do.
        if (type != KEntityTypeCollect)
            (parts[KEntityPropertyTypeArmy], parts[KEntityPropertyTypeBattleStatus]) = (Army(), new BattleStatusData());
        // Only the kinds that move get a path and a speed; cities and mines go without.
        if (type is KEntityTypeMarch or KEntityTypeBarbarians)
            (parts[KEntityPropertyTypeMove], parts[KEntityPropertyTypeMoveSpeed]) = (path, new MoveSpeedData { MoveSpeed = 2000 });
        if (type == KEntityTypeMarch)
        {
            parts[KEntityPropertyTypeMarchCommand] = new MarchCommand { CommandStatus = MarchCommandStatus.KMarchCommandStatusMoving };
            parts[KEntityPropertyTypeMarch] = new EntityMarchData { MarchIndex = 1, MarchSpeed = 2000 };
        }

        if (type == KEntityTypeCastle)
            parts[KEntityPropertyTypeCastleExtendData] = new CastleExtendData { BattlePower = 120_000, CampId = 101 };
        if (type == KEntityTypeCollect)
            parts[KEntityPropertyTypeCollect] = new CollectData { RemainResourceCount = 50_000 };
        return LandObjSimulator.Get_SyncEntityData(100_000 + index, type, parts);
    }

    /// <summary>
    /// Keeps the id and type of a march but just its place and army, taken from its own data, so
    /// the update is much smaller than the full one.
    /// </summary>
    private static SyncEntityData Round(SyncEntityData march) => new()
    {
        EntityId = march.EntityId,
        EntityType = march.EntityType,
        Data = { march.Data.Where(part => (EntityPropertyType)part.Type is KEntityPropertyTypeMap or KEntityPropertyTypeArmy) },
    };

    private static Protomsg.ArmyData Army()
    {
        // Three troops, 10101, 10201 and 10301, of 5000 each fill the maximum of 15,000 exactly.
        var troops = Enumerable.Range(1, 3)
            .Select(kind => new Protomsg.TroopData { TroopId = (uint)(10001 + (kind * 100)), TroopUints = 5000 });
        return LandObjSimulator.Get_PropertyField_ArmyData(1001, 20, troops, troops, maxTroopNum: 15_000);
    }
}
