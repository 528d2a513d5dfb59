/*
 * Watches the figures of CityNPC in a running town: workers stroll, carry, build and fight fires,
 * and soldiers drill at their barracks. The constructor waits for the people to load, so the tests
 * begin with a full crew. Most tests then send a request or a command, step the game until the
 * figures reach a state, and compare where they stand with the footprints of the buildings.
 * CellsInside supplies that measure, where 0 is the edge of a building.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;
using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client.Tests;

/// <summary>The first town's workers and soldiers, watched frame by frame.</summary>
public class CityPeopleTests : PlayerTest
{
    private const int WorkerCount = 6;

    /// <summary>
    /// People load over several frames, so a test that began at once would find the lists empty or
    /// half filled.
    /// </summary>
    public CityPeopleTests() => StepUntil(() => People.Workers.Count == WorkerCount && People.Soldiers.Count > 0, "the people");

    private static CityGlobalMediator Town => Global<CityGlobalMediator>();

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static CityNPC People => City.MyCityObjData!.m_cityNPCManager;

    [Fact]
    public void Strolling_workers_go_round_every_building()
    {
        var (deepest, start) = (float.MinValue, People.Workers.Select(worker => worker.Object.Position).ToList());
        // Buildings one cell wide are left out, so roads and the like do not count as something to
        // walk around.
        var houses = City.CityBuildingInfoDic.Values.Where(building => CityLayout.GetBuildCellRow(building.type) > 1).ToList();
        for (var look = 0; look < 800; look++)
        {
            Driver.Pause(0.05);
            // Keeps the deepest that any worker has come into any house. The lower bound below
            // matters as well: at least one worker must come within 0.1 of a cell of a building,
            // or workers who keep far away would pass.
            deepest = Math.Max(deepest, People.Workers.Max(worker => houses.Max(house => CellsInside(house, worker))));
        }

        // A diagonal step may cut the corner of a yard.
        Assert.InRange(deepest, -0.1f, 0.52f);
        Assert.All(People.Workers, (worker, index) => Assert.NotEqual(start[index], worker.Object.Position));
    }

    [Fact]
    public void Workers_carry_to_a_site_and_hammer_on_its_edge_until_the_work_is_called_off()
    {
        var (site, store) = (City.GetBuildingInfoByType(Barracks)!, City.GetBuildingInfoByType(Storage)!);
        Gm("townhall 4");
        Gm("build 9 3");
        Shortcuts.Send(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = (uint)site.buildingIndex });
        StepUntil(() => People.Workers.All(worker => worker.IsWorkForBuild(site.buildingIndex)), "the workers' order");

        // The tasks follow the worker's index, not the place in the list: number 0 fetches loads
        // from the store and number 1 hammers at the site.
        var (carrier, builder) = (People.Workers.Single(worker => worker.index == 0), People.Workers.Single(worker => worker.index == 1));
        StepUntil(() => carrier.Owner.m_state == Status.CARRY, "the load");
        // The load is picked up at the edge of the store, with a tenth of a cell allowed either
        // way.
        Assert.Equal(0, CellsInside(store, carrier), 0.1f);
        Assert.Single(carrier.Owner.m_resource_icon, icon => icon.ActiveInHierarchy);
        StepUntil(() => builder.Owner.m_state == Status.BUILD, "the hammer");
        Assert.Equal(0, CellsInside(site, builder), 0.02f);

        Shortcuts.Send(new MsgCL2GSCityCancelBuildingRequest { BuildingId = (uint)site.buildingIndex });
        StepUntil(() => People.Workers.All(worker => !worker.IsWorking()), "the end of the work");
        // The icon of the load must go with the order, even if the carrier was stopped on the way.
        Assert.DoesNotContain(carrier.Owner.m_resource_icon, icon => icon.ActiveInHierarchy);
    }

    [Fact]
    public void Workers_put_out_every_fire_but_the_walls_and_stroll_again()
    {
        var buildings = City.GetAllBuldingObjData();
        Gm("burn");
        StepUntil(() => People.Workers.All(worker => worker.CrrWorkState == PeopleState.RunAway), "the flight");
        StepUntil(() => People.Workers.Any(worker => worker.Owner.m_state == Status.FIREFIGHTING), "the first bucket", seconds: 60);
        StepUntil(() => LoosePath.Find("build_3012") != null, "its splash");
        // Takes the fire from all but the wall and the store, which leaves the workers one
        // building to put out and keeps the wait below short.
        buildings.FindAll(building => building.type is not (CityWall or Storage)).ForEach(building => building.DestroyFireObj());

        StepUntil(() => !People.IsFightingFire(), "the last bucket", seconds: 200);

        // The wall still burns when the fight is over, so a burning wall must not hold the workers
        // back from strolling.
        Assert.Equal([CityWall], buildings.Where(building => building.fireState == FireState.FIRED).Select(building => building.type));
        Assert.All(People.Workers, worker => Assert.True(worker.IsRunning && worker.CrrWorkState == PeopleState.WalkAround));
    }

    [Fact]
    public void Soldiers_run_to_their_moved_barracks_and_drill_there()
    {
        var barracks = City.GetBuildingInfoByType(Barracks)!;
        // The posts are noted before the move, since the soldiers must end up in the same
        // formation at the new place.
        var (posts, old) = (People.Soldiers.Select(soldier => soldier.Object.LocalPosition).ToList(), barracks.pos);

        People.TrainSoldiersFindHome(barracks.buildingIndex, old.x, old.y - 8);
        Step(5);
        Notify(CmdConstant.ArmyTrainStart, barracks.buildingIndex);
        // The drill is announced while the soldiers are still on their way. They must go on moving
        // and fight after they arrive.
        Assert.All(People.Soldiers, soldier => Assert.Equal(Status.MOVE, soldier.Owner.m_state));
        StepUntil(() => People.Soldiers.All(soldier => soldier.Owner.m_state == Status.FIGHT), "the drill");

        // The barracks moved by 8 cells along y, which is 0.8 along z in the scene, or 0.1 a cell.
        Assert.All(People.Soldiers, (soldier, index) =>
            Assert.Equal(0, Vector3.Distance(posts[index] - new Vector3(0, 0, 0.8f), soldier.Object.LocalPosition), 0.002f));
    }

    [Fact]
    public void People_that_are_removed_while_they_load_do_not_come_twice()
    {
        // Clears and restarts the people with a gap of 0 to 5 frames, so that the removal meets
        // the loading at different stages.
        for (var frames = 0; frames < 6; frames++)
        {
            Town.clearBuilder();
            Town.StartBuilder();
            Step(frames);
        }

        Driver.Pause(2);

        Assert.Equal((WorkerCount, CityWallPatrolSoldier.m_posNum), (People.Workers.Count, People.GetPatrolsNum()));
        // Counts the figures in the scene as well as the lists, inactive ones included. A figure
        // that finished loading after its removal would be in no list but would still hang under
        // the container.
        Assert.Equal(WorkerCount + CityWallPatrolSoldier.m_posNum + People.Soldiers.Count,
            Town.CityBuildingContainer!.GetAllInChildren<CityNpc>(includeInactive: true).Count);
    }

    private static void Gm(string command) => Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = command });

    /// <summary>How far within a building's footprint a figure stands; below 0 outside it.</summary>
    private static float CellsInside(CityBuildingInfo building, PeopleFMS figure)
    {
        // The footprint is a square around the model's position, so the larger of the two
        // distances decides. For a building of three cells, a figure 1 cell away is 1.5 - 1 = 0.5
        // inside, and one 2 cells away is at -0.5.
        var away = Vector3.Abs(figure.Object.LocalPosition - building.sceneObject!.LocalPosition) / CityObjData.CITY_GRID_SIZE;
        return (CityLayout.GetBuildCellRow(building.type) / 2f) - Math.Max(away.X, away.Z);
    }
}
