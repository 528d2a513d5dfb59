/*
 * Measures the frames of a fully built city with eight copies of it around, then path finding and
 * the arrival and removal of further cities. Run raises the player's city by command, Pave turns
 * it into a layout with 600 roads, and Visit shows that same layout as a neighbour. Measure then
 * times frames at rest and while panning. The steps depend on each other: the layout can be taken
 * once the age change is over, and the measurements need the neighbours in place.
 */
using System.Diagnostics;
using Client;
using Protomsg;
using Tables;
using static Client.Shortcuts;

namespace Benchmarks;

/// <summary>A city of the last age with every building, 600 roads and its people, among eight neighbours like it.</summary>
internal sealed class CityBenchmark : IBenchmark
{
    private const int Frames = 600, Roads = 600, Visits = 100, Paths = 2000;
    private const long FirstNeighbour = 900_001;
    private const float Apart = 8, AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE;

    public string Name => "city";

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static CityGlobalMediator Town => Global<CityGlobalMediator>();

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Until(() => Town.IsSettled);
        Send(new MsgCL2GSPMCommandRequest { Command = "city 25" });
        // Waits first for the age change to begin and then for it to end; with the second wait
        // alone, the run could go on before the command had taken effect.
        game.Until(Town.IsInAgeChangeProcess);
        game.Until(() => !Town.IsInAgeChangeProcess());

        var camera = WorldMainCamera.Instance!;
        var layout = Pave();
        LandObjSimulator.Post(new MsgGS2CLCityInfoReply { Map = layout });
        game.Pause(2);

        // Places the neighbours on a circle of radius 8, 45 degrees apart: i = 0 lies at (8, 0)
        // and i = 2 at (0, 8).
        for (var i = 0; i < 8; i++)
            Visit(game, FirstNeighbour + i, Apart * new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4)), layout);
        camera.SetCameraDxf(camera.getCameraDxf("city_bound"), AtOnce);
        game.Pause(10);
        Console.WriteLine($"{City.CityBuildingInfoDic.Count} buildings and roads in each city, {CountObjects()} objects");

        var (own, idle) = Measure(game, "at rest", _ => { });
        // The share runs from 0 to 2, so the camera sways twice by one unit to either side of the
        // city; at frame 150 the share is 0.25 and the offset 1.
        Measure(game, "panning", share => camera.ViewTerrainPos(City.RolePos.X + MathF.Sin(share * MathF.Tau), City.RolePos.Y, AtOnce));
        MeasurePaths();
        MeasureVisits(game, layout);
        Console.WriteLine($"own {own:F2} ms idle {idle} bytes");
    }

    /// <summary>The player's city as the server would tell it, with roads on free cells until it has them all.</summary>
    private static CityInfo Pave()
    {
        var city = new CityInfo { Road = new() };
        // Splits the records into roads (true) and other buildings (false); a lookup gives an
        // empty sequence for a key without entries.
        var records = City.CityBuildingInfoDic.Values.ToLookup(each => BuildingRules.IsRoad(each.type));
        city.Buildings.Add(records[false].Select(each => new BuildingInfo
        {
            Id = (uint)each.buildingIndex, Type = (uint)each.type, Level = (uint)each.level, Status = each.buildingStatus,
            Position = PosHelper.ClientPosToServerBuildingPos(each.pos),
        }));
        // Existing roads come first and free ground cells fill up the rest, so Take keeps the
        // present roads as long as there are no more than 600.
        var cells = records[true].Select(road => road.pos).Concat(Town.Cells!.Ground.Where(cell => !Town.Cells.CheckGridIsUeded(cell)));
        // Each road cell becomes a row of its own with one entry, even where several cells share a
        // Y.
        city.Road.Rows.Add(cells.Take(Roads).Select(cell => PosHelper.ClientPosToServerBuildingPos(cell)).Select(at =>
            new RoadRowInfo { Y = (uint)at.Y, E = { new RoadLineInfo { X = (uint)at.X, V = { (uint)EnumCityBuildingType.NewRoad } } } }));
        return city;
    }

    private static CastleLandObjData Visit(StartedGame game, long rid, Vector2 offset, CityInfo layout)
    {
        // The remainder of the id spreads the cities over three countries: 900,001 gets 201,
        // 900,002 gets 301 and 900,003 gets 101.
        var castle = new CastleLandObjData { objectId = rid, playerRid = rid, cityCountry = 101 + (100 * (int)(rid % 3)) };
        castle.Level.Value = 25;
        castle.Set(new MapData { Position = PosHelper.ClientPosToServerV2(City.RolePos + offset) });
        Global<GlobalViewLevelMediator>().m_isViewCityID.Add(rid);
        Notify(CmdConstant.AddOtherCity, castle);
        Notify(CmdConstant.MapCreateOtherCity, castle);
        LandObjSimulator.Post(new MsgGS2CLQueryKingdomPlayerCityInfoReply { PlayerId = (ulong)rid, Map = layout });
        // Returns once the buildings have their scene objects, so that loading them does not spill
        // into a later measurement.
        game.Until(() => City.GetCityObjData(rid)!.buildingList.Values.All(building => building.sceneObject != null));
        return castle;
    }

    private static int CountObjects() => Scene.Find("SceneObject")!.SelfAndDescendants().Count;

    private static (double Milliseconds, long Bytes) Measure(StartedGame game, string what, Action<float> move)
    {
        var (times, bytes) = (new double[Frames], new long[Frames]);
        for (var frame = 0; frame < 2 * Frames; frame++)
        {
            game.Settle();
            var (start, allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            move(frame / (float)Frames);
            game.Frame();
            // The second round overwrites the first, as frame 600 writes to slot 0 again; the
            // first 600 frames thus serve as warm-up.
            times[frame % Frames] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[frame % Frames] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }

        var (time, size) = (times.Order().ElementAt(Frames / 2), bytes.Order().ElementAt(Frames / 2));
        Console.WriteLine($"{what}: median {time:F2} ms and {size} bytes; longest {times.Max():F1} ms, mean {bytes.Average():F0} bytes");
        return (time, size);
    }

    private static void MeasurePaths()
    {
        var finder = Town.CityBuildingContainer!.Get<CityGridPathFinder>()!;
        var times = new double[Paths];
        for (var i = 0; i < Paths; i++)
        {
            // Tuple parts are evaluated from left to right, so the clock is read after both
            // positions have been picked.
            var (from, to, start) = (finder.GetRandPos(), finder.GetRandPos(), Stopwatch.GetTimestamp());
            finder.GetGridPath(from, to);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Console.WriteLine($"a path: median {times.Order().ElementAt(Paths / 2):F3} ms");
    }

    private static void MeasureVisits(StartedGame game, CityInfo layout)
    {
        for (var visit = 1; visit <= Visits; visit++)
        {
            // Ids start at 900,010, clear of the eight neighbours, and the place is twice as far
            // out as their circle.
            var castle = Visit(game, FirstNeighbour + 8 + visit, new Vector2(2 * Apart, 0), layout);
            game.Pause(0.5);
            Notify(CmdConstant.RemoveOtherCity, castle);
            // Takes back the id that Visit added, so visits leave no entries behind in this
            // collection.
            Global<GlobalViewLevelMediator>().m_isViewCityID.Remove(castle.playerRid);
            game.Pause(0.1);
            // Reports after visits 10 and 100; objects or memory that grow between the two point
            // to something that removal leaves behind.
            if (visit is Visits / 10 or Visits)
                Console.WriteLine(
                    $"after {visit} visits: {CountObjects()} objects, {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB");
        }
    }
}
