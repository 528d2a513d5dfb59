/*
 * Covers what serves development only: the command line inside the game, skipped time and the
 * scenario files that prepare a first player. Options are read when the server starts, so a test
 * sets them first, then restarts and only then connects.
 */
namespace Server.Tests;

public sealed class DeveloperTests : WorldTest
{
    public static TheoryData<string> Scenarios => [.. Directory.GetFiles(Path.Combine(ContentFolder.Find(), "scenarios"))];

    /// <summary>
    /// The last amount is the largest long. It parses as a number, so it is refused as a parameter
    /// and not as a malformed command.
    /// </summary>
    [Theory]
    [InlineData(false, "give food 5", ErrorCode.KEcpmForbidden)]
    [InlineData(true, "nonsense", ErrorCode.KEcpmInvalidCommand)]
    [InlineData(true, "give food", ErrorCode.KEcpmInvalidCommand)]
    [InlineData(true, "time -5", ErrorCode.KEcpmInvalidCommand)]
    [InlineData(true, "build 2 98", ErrorCode.KEcpmInvalidCommand)]
    [InlineData(true, "give food 9223372036854775807", ErrorCode.KEcgeneralInvalidParameter)]
    public void A_command_is_refused_outside_developer_mode_or_when_it_makes_no_sense(bool isDeveloper, string line, ErrorCode code)
    {
        Options = Options with { DeveloperMode = isDeveloper };
        Restart();
        var player = Enter();

        Assert.Equal((int)code, player.Ask<MsgGS2CLPMCommandReply>(new MsgCL2GSPMCommandRequest { Command = line }).ErrorCode);
        Assert.Empty(player.Notices);
    }

    [Fact]
    public void Skipped_time_is_told_at_once_is_kept_and_is_no_silence()
    {
        var player = Enter();
        Gm(player, "time +3600");
        // The test's clock has not moved; the server adds the skipped hour to it and reports
        // milliseconds.
        Assert.Equal((Clock.Seconds + 3600) * 1000, player.Notice<MsgGS2CLKeepLiveReply>().ServerTime);
        // An hour exceeds the silence limit by far, so this fails if skipped time counts as
        // silence.
        player.Ping();

        Restart();

        Assert.Equal((Clock.Seconds + 3600) * 1000, Connect().Ask<MsgGS2CLKeepLiveReply>(new MsgCL2GSKeepLiveRequest()).ServerTime);
    }

    [Theory]
    [MemberData(nameof(Scenarios))]
    public void A_scenario_prepares_the_first_player_only_with_buildings_that_do_not_overlap(string file)
    {
        Options = Options with { Scenario = File.ReadAllLines(file) };
        Restart();

        var player = Connect().Enter(Ticket(camp: 0));

        Assert.True(player.Notice<MsgGS2CLAllHeroNotice>().Infos.Count >= 2);
        var level = (int)player.Notice<MsgGS2CLPlayerBaseNotice>().Level;
        var areas = player.Ask<MsgGS2CLCityInfoReply>(new MsgCL2GSCityInfoRequest()).Map.Buildings
            .Select(building => (building.Position, Type: Tables.Get<CityBuildingDefine>((int)building.Type)))
            .Where(entry => entry.Type.isMove != 0)
            .Select(entry => new CellArea(entry.Position.X, entry.Position.Y, entry.Type.size)).ToList();
        // An area overlaps itself, so exactly one match means that it is clear of the others.
        // Buildings that can't be moved were left out above.
        Assert.All(areas, area => Assert.Single(areas, area.Overlaps));
        Assert.All(areas, area => Assert.True(CellArea.Ground(Tables.Get<CityCastleLvDefine>(level).size).Contains(area)));
        // The second player starts at level 1, untouched by the scenario.
        Assert.Equal(1u, Enter(account: 8).Notice<MsgGS2CLPlayerBaseNotice>().Level);
    }
}
