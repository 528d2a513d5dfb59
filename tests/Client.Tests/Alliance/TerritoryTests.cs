/*
 * Checks how TerritoryProxy turns changed land objects into territory. Flag and Put place objects
 * in the world's data, and Report then sends only their ids, so an object must be changed before
 * it is reported. The proxy works through reports over several frames, which is why the tests
 * pause before they look at AllianceTerritoryUpdate, the message that names the alliances to
 * redraw.
 */
using Protomsg;

namespace Client.Tests;

public class TerritoryTests : PlayerTest
{
    private const int RedSign = 10;

    private static TerritoryProxy Territory => Shortcuts.Proxy<TerritoryProxy>();

    [Fact]
    public void Many_changes_are_worked_through_in_batches_and_told_once()
    {
        var told = Listen(CmdConstant.AllianceTerritoryUpdate);
        var flags = Enumerable.Range(1, 200).Select(number => Flag(number, alliance: number % 3 + 1)).ToList();

        Report([.. flags]);
        Report(flags[^1]);
        // No time has passed yet: the work has come as far as flag 80, whose alliance is 80 % 3 +
        // 1 = 3, and has not reached flag 81.
        Assert.Equal((3, 0), (Territory.GetGuildIdByPos(80 * 6, 60), Territory.GetGuildIdByPos(81 * 6, 60)));

        Driver.Pause(0.5);
        Assert.Equal([1, 2, 3], Assert.Single(told).BodyAs<HashSet<long>>().Order());
        // Flag 200 holds the cell from (1200, 60) up to (1206, 66), so this point is just inside
        // its far corner.
        Assert.True(Territory.IsPosInGuildArea(200 * 6 + 5.9f, 65.9f, 3));

        // A removal does not wait for a batch: the message is there, and the cell is free, without
        // a pause.
        Send(CmdConstant.LandObjTerritoryRemove, new List<LandObjDataBase> { flags[0] });
        Assert.Equal([2], told[1].BodyAs<HashSet<long>>());
        Assert.Equal(0, Territory.GetGuildIdByPos(6, 60));

        Send(CmdConstant.NetWorkReconnecting);
        Assert.Null(Territory.GetTerritoryInfo(3));
    }

    [Fact]
    public void A_site_plans_its_square_and_a_finished_building_holds_only_what_the_server_lists()
    {
        var flag = Flag(16, alliance: 5);
        flag.buildingStatus = MapBuildingStatus.KMapBuildingStatusBuild;
        flag.territoryPositions.Clear();
        flag.Pos.Value = new Vector3(100.009f, 0, 59.999f);
        Report(flag);

        // The position is divided by 6 and rounded down, giving (16, 9). With an empty list, a
        // site still plans 5 by 5 cells around it.
        var source = Territory.GetObjectTerritoryData(flag.objectId)!;
        Assert.Equal((16, 9, 25, Color.Parse("#c4372f")),
            (source.territory_pos_x, source.territory_pos_y, source.posList.Count, source.color));
        // (84, 42) is cell (14, 7), the corner of the planned square. Planned ground has no owner,
        // hence 0, but the planner is reported separately.
        Assert.Equal((0, true, 5), (Territory.IsPosInGuildArea(84, 42, out var isPlanned, out var planner), isPlanned, planner));

        flag.buildingStatus = MapBuildingStatus.KMapBuildingStatusNormal;
        Report(flag);
        Driver.Pause(0.2);
        Assert.Null(Territory.GetTerritoryInfo(5));
    }

    [Fact]
    public void A_pass_redraws_its_last_holder_and_its_new_one()
    {
        var told = Listen(CmdConstant.AllianceTerritoryUpdate);
        var pass = Put(new PassLandObjData { objectId = 900, guildId = 42, isActive = true });
        pass.Pos.Value = new Vector3(600, 0, 600);
        Report(pass);
        Driver.Pause(0.2);
        (pass.lastGuildId, pass.guildId) = (42, 9);
        Report(pass);
        Driver.Pause(0.2);

        // While the pass has no last holder, its own id with a minus sign is named instead.
        Assert.Equal([[-900, 42], [9, 42]], told.Select(each => each.BodyAs<HashSet<long>>().Order().ToArray()));
        Assert.Equal(9, Territory.GetGuildIdByPos(612, 588));
    }

    private static GuildFlagLandObjData Flag(int column, long alliance) => Put(new GuildFlagLandObjData
    {
        objectId = 9_000_000_000 + column,
        guildId = alliance,
        guildIcon = RedSign << 16,
        configId = AllianceBuildingType.Flag,
        buildingActive = MapBuildingActive.KMapBuildingActive,
        territoryPositions = { new Vector2(column, 10) },
    });

    private static void Report(params LandObjDataBase[] changed) =>
        Send(CmdConstant.LandObjTerritoryUpdate, changed.Select(data => data.objectId).ToHashSet());
}
