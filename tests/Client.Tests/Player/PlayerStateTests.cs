/*
 * Checks how PlayerProxy takes in the server's messages and what it announces to the rest of the
 * game. Most tests start listening with Listen, hand over a notice or call the proxy, and compare
 * the recorded notifications with the state afterwards. Order matters in several of them, since
 * announcements depend on the value held before. Two tests talk to the local server instead and
 * wait for its replies before they go on.
 */
using Protomsg;
using static Client.EnumCurrencyType;
using static Protomsg.PlayerAttributeType;

namespace Client.Tests;

public class PlayerStateTests : PlayerTest
{
    [Fact]
    public void The_base_notice_overwrites_the_state_and_keeps_64_bits()
    {
        // The order here is only what to listen for; the order in which they are heard is checked
        // below.
        var heard = Listen(CmdConstant.UpdatePlayerCountry, CmdConstant.LoginProgress, CmdConstant.AddTroopsCapacityChange,
            CmdConstant.VipPointChange);

        Receive(new MsgGS2CLPlayerBaseNotice
        {
            PlayerId = 5_000_000_000, Name = "Ada", CampId = 301, Head = "3|102", Food = 6_000_000_000, Wood = 2, Stone = 3, Gold = 4,
            Emoney = 100, Payemoney = 50, VipPoint = 100, Currencies = { 1, 2, 3, 4, 5, 6, 77, 8 }, Displayphotos = { "3" },
        });

        // Five thousand million does not fit into 32 bits, and nor does the food, so a narrowing
        // on the way would show.
        Assert.Equal((5_000_000_000, "Ada", "3|102", "myrrowen"),
            (Player.Rid, Player.PlayerName, Player.GetHeadIcon(), Player.GetCountry()?.name));
        // Free and paid gems are added up: 100 and 50 give the 150 at index 1.
        Assert.Equal([0, 150, 4, 6_000_000_000, 2, 3, 0], Enumerable.Range(0, 7).Select(Player.GetResNumByType));
        Assert.Equal((77, 1, "5000000000"), (Player.PersonalGuildPoint, Player.VipLevel, TessivSDK.shareInstance().getCharID()));
        Assert.Equal(["3"], Player.OwnedHeadIconList);
        Assert.Equal(["VipPointChange", "AddTroopsCapacityChange", "LoginProgress", "UpdatePlayerCountry"],
            heard.Select(each => each.Name));
        Assert.Equal(Player.Rid, Player.GetDecodeId(Player.GetEncryptId(0)));

        // The guild points are the seventh of eight currencies, 77 above. This list has only seven
        // and is passed over, so 77 stays and does not become 7. Client data for which the notice
        // brings no slot is dropped and reads as null.
        Receive(new MsgGS2CLPlayerBaseNotice { CampId = 301, Currencies = { 1, 2, 3, 4, 5, 6, 7 } });
        Player.SetClientLocalData(ClientLocalDataType.Troop, "no such slot");
        Assert.Equal((77, null), (Player.PersonalGuildPoint, Player.GetClientLocalData(ClientLocalDataType.Troop)));
    }

    [Fact]
    public void Only_a_net_loss_of_gems_counts_as_spending()
    {
        // Sets the starting amounts before anything is recorded: 500 and 100, together 600 gems.
        Change(Currency(denar, 500), Currency(payDenar, 100));
        var tracked = Listen(CmdConstant.EventTracking);
        var changed = Listen(CmdConstant.UpdateFloatCurrency);

        Change(Currency(gold, 1), Currency(leaguePoints, 9));
        // Free gems fall by 200 and paid ones rise by 50, so 600 becomes 450 and the spending is
        // 150. It is reported once for the whole notice, not once per currency.
        Change(Currency(denar, 300), Currency(payDenar, 150));

        Assert.Equal([(EnumEventTracking.spent_credits, "150")], Events(tracked));
        // Paid gems are announced as denar too, hence denar twice, and league points are not
        // announced here.
        Assert.Equal([gold, denar, denar], changed.Select(each => each.BodyAs<EnumCurrencyType>()));
    }

    [Fact]
    public void Attributes_are_announced_one_by_one()
    {
        var full = Player.ActionPower;
        var heard = Listen(CmdConstant.ActionPowerChanged, CmdConstant.AllianceJoinUpdate, CmdConstant.AllianceEixt,
            CmdConstant.AllianceEixtEx);

        // Each change of action points carries the value before it, so the full amount and 40 are
        // heard, and 30 is not.
        Change(Attribute(KPlayerAttrAp, 40), Attribute(KPlayerAttrAp, 30), Attribute(KPlayerAttrGuild, 9), Attribute(KPlayerAttrGuild, 0));

        (string, object?)[] expected =
        [
            ("ActionPowerChanged", full), ("ActionPowerChanged", 40L), ("AllianceJoinUpdate", Player.Rid), ("AllianceEixt", Player.Rid),
            ("AllianceEixtEx", null),
        ];
        Assert.Equal(expected, heard.Select(each => (each.Name, each.Body)));
    }

    [Fact]
    public void An_alliance_that_was_joined_or_left_over_a_cut_link_is_announced()
    {
        var heard = Listen(CmdConstant.AllianceJoinUpdate, CmdConstant.AllianceEixt);

        // The first 7 joins and the second says nothing. Going from 7 to 8 leaves one alliance and
        // joins another, and 0 leaves for good.
        foreach (var alliance in new ulong[] { 7, 7, 8, 0 })
            Receive(new MsgGS2CLPlayerBaseNotice { PlayerId = (ulong)Player.Rid, CampId = 101, GuildId = alliance });

        Assert.Equal(["AllianceJoinUpdate", "AllianceEixt", "AllianceJoinUpdate", "AllianceEixt"], heard.Select(each => each.Name));
    }

    [Fact]
    public void A_head_text_changes_the_parts_that_it_has()
    {
        // Each text builds on the head left by the one before. "5" has no second part, so 7 stays;
        // "x" is no number, so 5 stays; an empty text changes nothing.
        foreach (var (text, head) in new[] { ("12|7", "12|7"), ("5", "5|7"), ("x|8", "5|8"), ("", "5|8") })
        {
            Player.UpdateHeadIconAndFrame(text);
            Assert.Equal(head, Player.GetHeadIcon());
        }
    }

    [Fact]
    public void A_refused_change_leaves_name_and_civilisation()
    {
        var name = Player.PlayerName;
        var replies = Listen(CmdConstant.ResponseChangeCamp, CmdConstant.ResponsePlayerRename);
        // Only the change of civilisation is refused on purpose. The name "x" has to be turned
        // down by the server's own rules.
        LocalServer.Faults.RefuseNext<MsgCL2GSChangeCampRequest>(103);

        Player.ChangeCountry(CoreUtils.dataService.QueryRecord<ChooseInfluenceDefine>(201)!);
        Player.SendRenameRequest("x");
        StepUntil(() => replies.Count == 2);

        Assert.Equal((101, name), (Player.GetCountry()?.id, Player.PlayerName));
    }

    [Fact]
    public void Client_data_comes_back_at_the_next_login()
    {
        var before = Player;
        var replies = Listen(CmdConstant.ResponsePlayerHeadIcon);
        Player.SetClientLocalData(ClientLocalDataType.Troop, "kept");
        Player.SendModifyHeadIconRequest(5);
        // Waits for the icon's reply, so that the reload does not overtake the change.
        StepUntil(() => replies.Count == 1);

        Send(CmdConstant.ReloadGame);
        ReachGame();

        // The reload makes a new proxy, so the values below were not simply left over in the old
        // one.
        Assert.NotSame(before, Player);
        Assert.Equal(("kept", 5), (Player.GetClientLocalData(ClientLocalDataType.Troop), Player.HeadIconID));
    }

    /// <summary>
    /// At level 0 the recorded level decides: "5" or no record reports nothing, while "4" reports
    /// the step to 5. Reaching 5 adds an event of its own, which 11 does not.
    /// </summary>
    [Theory]
    [InlineData(4, "4", 5, "reach_castlelv5 LevelAchieved")]
    [InlineData(10, "10", 11, "LevelAchieved")]
    [InlineData(0, "5", 5, "")]
    [InlineData(0, "", 5, "")]
    [InlineData(0, "4", 5, "reach_castlelv5 LevelAchieved")]
    public void A_level_is_reported_once(long level, string recorded, long reached, string events)
    {
        Player.Level = level;
        Player.SetClientLocalData(ClientLocalDataType.CityLevel, recorded);
        var tracked = Listen(CmdConstant.EventTracking);

        Player.SetPlayerLevel(reached);
        // The repeated call must not report the level again.
        Player.SetPlayerLevel(reached);

        Assert.Equal((reached, events), (Player.GetTownHall(), string.Join(' ', Events(tracked).Select(each => each.Kind))));
    }

    [Fact]
    public void The_reward_group_is_that_of_the_first_sound_entry_of_the_civilisation()
    {
        // The player is of civilisation 101. The entry for 201 is passed over, "101" has no group
        // and "101*x" no number, so 500 is the first that counts. Without a usable entry the
        // result is 0.
        Assert.Equal(500, Player.GetCivilizationRewardGroup(["201*300", "101", "101*x", "101*500", "101*600"]));
        Assert.Equal(0, Player.GetCivilizationRewardGroup(["201*300"]));
    }

    private static IEnumerable<(EnumEventTracking Kind, string Value)> Events(List<Notification> tracked) =>
        tracked.Select(each => each.BodyAs<EventTrackingData>()).Select(data => (data.enumEventTracking, data.value));
}
