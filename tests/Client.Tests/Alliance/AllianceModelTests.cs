/*
 * Checks the client's model of an alliance by feeding it server notices and reading back its
 * lists, red points and events. Each test starts from the three members that AllianceTest has set
 * up and builds its messages with the helpers at the end. Some let real timers run out through
 * Driver.Pause or StepUntil, so lifetimes of two seconds are chosen to pass within a test and
 * those of 600 to outlast it.
 */
using Protomsg;
using static Protomsg.AssistType;
using static Protomsg.GuildCurrencyType;
using static Protomsg.GuildGiftType;
using static Protomsg.GuildOpType;
using static Protomsg.GuildPosition;

namespace Client.Tests;

public class AllianceModelTests : AllianceTest
{
    private const GuildOfficial Warlord = GuildOfficial.KGuildOfficialWarMars;

    private static AllianceResarchProxy Research => Shortcuts.Proxy<AllianceResarchProxy>();

    [Fact]
    public void Ranks_offices_and_the_lead_follow_the_notices()
    {
        // The office was given 500 seconds ago and 100 remain below, so the wait is 600 in all.
        var officer = Member(Ally, KGuildPositionViceMaster, Warlord);
        (officer.Time, officer.Name) = ((long)Now - 500, "<b>Ann");
        Update(KGuildOpTypeAppointment, officer);

        // Only two of the three members are counted, as the master belongs to no group. The ally
        // has moved to the first group and the player is in the last.
        Assert.Equal([1, 0, 0, 1], Alliance.GetGuildMemberLevels().Select(group => group.members.Count));
        Assert.Equal(100, Alliance.GetGuildOfficerTransferCD(Warlord));
        // The "<" of the name is missing from the message, so a name can't open a markup tag.
        Driver.Expect("UI_Common_Aggregation/lbl_message", "b>Ann has been appointed Warlord.");
        // The same appointment again must not keep the message up or raise it anew: after 3.2
        // seconds it is gone.
        Update(KGuildOpTypeAppointment, officer);
        Driver.Pause(3.2);
        Assert.Null(LoosePath.Find("UI_Common_Aggregation/lbl_message"));
        Assert.False(Alliance.GetSelfRoot(GuildRoot.endGuild));

        // The notice doesn't mention the ally, yet he loses the office, because it has a single
        // holder and now belongs to the old leader.
        Update(KGuildOpTypeAppointment, Member(Player.Rid, KGuildPositionMaster), Member(Leader, KGuildPositionViceMaster, Warlord));

        Assert.True(Alliance.GetSelfRoot(GuildRoot.endGuild));
        Assert.Equal((Player.Rid, null), (Alliance.GetGuildMasterId(), Alliance.GetGuildOfficerByPlayerId(Ally)));
        Assert.Equal([2, 0, 0, 0], Alliance.GetGuildMemberLevels().Select(group => group.members.Count));
    }

    [Fact]
    public void Members_come_and_go_and_a_new_list_replaces_all_but_what_is_unfolded()
    {
        var removed = Listen(CmdConstant.AllianceMemberRemoveEntity);
        Alliance.GetGuildMemberLevels()[3].selected = true;

        // The newcomer is sent twice in one notice and must be listed once.
        Update(KGuildOpTypeLogin, Member(8, KGuildPositionMember), Member(8, KGuildPositionMember));
        // Number 99 was never a member, so only the ally's removal is announced. The event carries
        // his city's object index, which Member sets to the id plus 100.
        Update(KGuildOpTypeKick, Member(Ally, KGuildPositionMember), Member(99, KGuildPositionMember));

        Assert.Equal([0, 0, 0, 2], Alliance.GetGuildMemberLevels().Select(group => group.members.Count));
        Assert.Equal(Ally + 100, Assert.Single(removed).Body);

        // The full list drops member 8 and brings the ally back into the third group, but the
        // fourth stays unfolded.
        ReceiveMembers("News");
        // An answer about another alliance must change nothing, so the bulletin is still "News".
        Receive(new MsgGS2CLGuildQueryReply { GuildId = 3, Param = new() });

        Assert.Equal([(0, true), (0, false), (1, false), (1, true)],
            Alliance.GetGuildMemberLevels().Select(group => (group.members.Count, group.selected)));
        Assert.Equal("News", Alliance.GetGuildSetting()?.Bulletin);
    }

    [Fact]
    public void An_ally_who_has_left_unnoticed_goes_from_the_minimap_with_the_next_list()
    {
        // He needs a castle position to appear on the minimap. No notice of his leaving follows,
        // so the new list alone has to take him off.
        var newcomer = Member(8, KGuildPositionMember);
        newcomer.CastlePos = new() { X = 600_000, Y = 600_000 };
        Update(KGuildOpTypeLogin, newcomer);
        Assert.Contains(8, Shortcuts.Proxy<MinimapProxy>().MemberPos);

        ReceiveMembers();

        Assert.DoesNotContain(8, Shortcuts.Proxy<MinimapProxy>().MemberPos);
    }

    [Fact]
    public void A_request_that_is_over_leaves_the_lists_whatever_came_after_it()
    {
        var helps = Alliance.Helps;
        Help(Ally, KAssistTypeBuilding);
        Help(Leader, KAssistTypeScience);
        Help(Player.Rid, KAssistTypeBuilding);
        // Level 5 of building 7 is already asked for by the player; level 6 is not.
        Assert.Equal((false, true), (helps.BuildingCanHelp(7, 5), helps.BuildingCanHelp(7, 6)));

        // The leader's request is full and goes from the middle of the list. The ally's, completed
        // by the player, and the player's own both stay, with counts of 0 and 10.
        Help(Leader, KAssistTypeScience, given: 10, by: Ally);
        Help(Ally, KAssistTypeBuilding, given: 10, by: Player.Rid);
        Help(Player.Rid, KAssistTypeBuilding, given: 10, by: Ally);

        Assert.Equal([Ally], helps.GetHelpsWithoutPlayer().Select(request => (long)request.PlayerId));
        Assert.Equal([0u, 10u], helps.getHelps().Select(request => request.Data.HelpCounts));
        ExpectTip("Ann has helped with your building (10/10).");

        // A limit of 0 ends the player's own request, so the building can ask again and only the
        // ally's is left.
        Help(Player.Rid, KAssistTypeBuilding, limit: 0);
        Assert.Equal((true, 1), (helps.BuildingCanHelp(7, 5), helps.getHelps().Count));
    }

    [Fact]
    public void Gifts_stop_counting_when_opened_or_expired_and_go_with_the_next_removal()
    {
        var gifts = Alliance.Gifts;
        // Gift 5 expires at once and never counts, which leaves three common gifts and one
        // uncommon.
        Receive(new MsgGS2CLGuildGiftInfoNotice
            { Gift = { Gift(1, 2), Gift(2, 600), Gift(3, 600), Gift(4, 600, KGuildGiftUnCommon), Gift(5, 0) } });
        Assert.Equal((3, 1), (gifts.GetGiftRedCommon(), gifts.GetGiftRedUnCommon()));

        // Opening gift 2 and the end of gift 1 bring the count from 3 to 1, but both stay in the
        // list, highest id first, until the removal below.
        Receive(new MsgCL2GSGuildGiftRecvReply { Id = 2, RecvData = new() { RecvTime = Now } });
        StepUntil(() => gifts.GetGiftRedCommon() == 1, "the first gift to expire");
        Assert.Equal([5, 3, 2, 1], gifts.MGiftCommons.Select(gift => gift.id));

        Receive(new MsgCL2GSGuildGiftRemoveReply { DeleteOptTime = Now });
        Assert.Equal([3], gifts.MGiftCommons.Select(gift => gift.id));

        // A refused opening must still release the request flag. Gift 3 stays unopened and counts
        // together with the uncommon one.
        Alliance.IsRequesting_gift = true;
        Receive(new MsgCL2GSGuildGiftRecvReply { Id = 3, ErrorCode = 1 });
        Assert.Equal((false, 2), (Alliance.IsRequesting_gift, gifts.GetGiftRed()));

        // The notice replaces the whole list, so an empty one clears it.
        Receive(new MsgGS2CLGuildGiftInfoNotice());
        Assert.Equal(0, gifts.GetGiftRed());
    }

    [Fact]
    public void Treasures_wait_in_the_order_of_their_ids_until_they_expire()
    {
        var treasures = Alliance.Treasures;
        // They are sent out of order, and number 4 is then reported as received, which leaves 5, 7
        // and 9 sorted.
        Receive(new MsgGS2CLGuildGiftInfoNotice { Treasure = { Treasure(9, 600), Treasure(7, 2), Treasure(5, 600), Treasure(4, 600) } });
        Receive(new MsgGS2CLGuildGiftRecvInfoNotice { RecvTreasureId = 4 });
        Assert.Equal([5, 7, 9], treasures.MTreasures.Select(treasure => treasure.id));

        Receive(new MsgCL2GSGuildTreasureRecvReply { Id = 5 });
        // Listening starts after treasure 5 is taken, so only the end of treasure 7 is heard, once
        // for the list and once for the point.
        var heard = Listen(CmdConstant.AllianceTreasureInfoChange, CmdConstant.AllianceTreasureRedPoint);
        StepUntil(() => treasures.GetTreasureRed() == 1, "a treasure to expire");

        Assert.Equal(["AllianceTreasureInfoChange", "AllianceTreasureRedPoint"], heard.Select(each => each.Name));
    }

    [Fact]
    public void Research_raises_the_store_as_soon_as_a_level_is_reached()
    {
        var heard = Listen(CmdConstant.AllianceTechUpdate);
        Receive(new MsgGS2CLGuildTechAllInfoNotice { Infos = { Tech(101, 2), Tech(108, 1) }, Work = new() { TechId = 202, EndTime = 99 } });
        Assert.Equal(18, Research.GetAttrMultiValue(PlayerExtendAttribute.KExtendGuildAttrMemberCapacity));
        Assert.Equal(500_000, AllianceStore.GetGuildResLimit(KGuildCurrencyTypeGold));
        Assert.Equal([206, 207], Research.CheckPreAllTechnology(Research.GetTechnologyByLevel(208, 1)!).Select(row => row.studyType));

        // The first news of level 1 and its repetition are no update; only the step from 1 to 2 is
        // flagged as one.
        foreach (var level in new[] { 1, 1, 2 })
            Receive(new MsgGS2CLGuildTechInfoUpdateNotice { Info = Tech(202, level) });
        // This notice names no work, and still 202 remains the current technology.
        Receive(new MsgGS2CLGuildTechhWorkInfoUpdateNotice());

        Assert.Equal(600_000, AllianceStore.GetGuildResLimit(KGuildCurrencyTypeGold));
        Assert.Equal([false, false, true], heard.Select(each => each.Body).OfType<AllianceTechParam>().Select(change => change.isUpdate));
        Assert.Equal(202, Research.GetCrrTechnologying());
        Assert.Equal([1, 2, 2, 2, 1], Research.GetTechnologyByType(EAllianceResearchType.war).Select(column => column.Count));
    }

    [Theory]
    [InlineData(CurrencyType.KCurrencyTypeGold, 1)]
    [InlineData(CurrencyType.KCurrencyTypeVip, 0)]
    public void The_share_lights_its_point_when_its_period_is_full(CurrencyType currency, int red)
    {
        ReceiveShare(currency, fullIn: 2);
        Assert.Equal(0, Alliance.Share.GetRedPointRss());

        Driver.Pause(3);
        Assert.Equal(red, Alliance.Share.GetRedPointRss());

        // Taking the award starts a new period, so the point goes out.
        Receive(new MsgGS2CLGetGuildResourceDotAwardReply());
        Assert.Equal(0, Alliance.Share.GetRedPointRss());
    }

    [Fact]
    public void Leaving_undoes_everything_and_leaves_no_timer()
    {
        Help(Ally, KAssistTypeCure);
        ReceiveShare(CurrencyType.KCurrencyTypeGold, fullIn: 2);
        Receive(new MsgGS2CLGuildGiftInfoNotice { Gift = { Gift(1, 2) }, Treasure = { Treasure(1, 2) } });
        Receive(new MsgGS2CLGuildTechAllInfoNotice { Infos = { Tech(202, 1), Tech(102, 3) } });
        // Sets the last donation back so that the next one falls due in two seconds, after the
        // player has left.
        Receive(new MsgGS2CLGuildTechDonateNotice
            { DonateCount = 4, DonateUpdateTime = Now - (ulong)Alliance.Config.AllianceStudyGiftCD + 2 });
        Receive(new MsgG2CLUpdateTempleNotice { Data = new() { ConfigId = 1 } });
        // One request, one gift, one treasure and four donations. The share isn't full yet and
        // adds nothing.
        Assert.Equal(7, Alliance.AllRedPoint());
        var removed = Listen(CmdConstant.AllianceMemberRemoveEntity);

        Leave();
        // Listening starts after leaving, so the events of the leaving itself don't count. Any
        // timer still alive would fire within the three seconds.
        var later = Listen(CmdConstant.AllianceGiftRedPoint, CmdConstant.AllianceTreasureRedPoint, CmdConstant.AllianceRssRedPoint,
            CmdConstant.AllianceStudyDonateRedCount);
        Driver.Pause(3);

        Assert.Empty(later);
        // The two others are removed, not the player himself.
        Assert.Equal([Leader + 100, Ally + 100], removed.Select(each => each.BodyAs<long>()));
        Assert.Equal((Player.PlayerName, false, false),
            (Alliance.GetName(), Alliance.GetSelfRoot(GuildRoot.help), Alliance.HolyLands.HasGuildHolyLand(1)));
        Assert.Equal(500_000, AllianceStore.GetGuildResLimit(KGuildCurrencyTypeGold));
        // Being in an alliance again shows that the count is 0 because the data is gone, not
        // merely because there is no alliance.
        Player.GuildId = 3;
        Assert.Equal(0, Alliance.AllRedPoint());
    }

    private static void Update(GuildOpType kind, params GuildMemberData[] members) =>
        Receive(new MsgGS2CLGuildMemberUpdataNotice { OperateType = kind, OperateTypeEx = GuildOpTypeEx.GoOut, MemberData = { members } });

    /// <summary>
    /// Each request is for level 5 of object 7, so a second call with the same asker and type
    /// updates the first one.
    /// </summary>
    private static void Help(long asker, AssistType type, uint given = 0, uint limit = 10, long by = 0) => Receive(
        new MsgGS2CLGuildAssistUpdateNotice
        {
            AssistPlayerId = (ulong)by,
            AssistPlayerName = "Ann",
            Detail = new()
            {
                PlayerId = (ulong)asker,
                Data = new() { Items = new() { Type = type, Id = 7, Level = 5 }, HelpCounts = given, MaxTimes = limit },
            },
        });

    /// <summary>
    /// Puts the last taking so far back that the period, given in hours, ends fullIn seconds from
    /// now.
    /// </summary>
    private static void ReceiveShare(CurrencyType currency, long fullIn) => Receive(new MsgGS2CLGuildBuildingListReply
    {
        ResourceAward = { new ResourceDotAward { Type = currency, Value = 10 } },
        GetResourceDotTime = (long)Now + fullIn - Alliance.Config.allianceResourcePersonTime * 3600,
    });

    private static GuildGiftInfo Gift(ulong id, ulong life, GuildGiftType type = KGuildGiftCommon) =>
        new() { Id = id, Type = type, ExpireTime = Now + life };

    private static TreasureInfo Treasure(ulong id, ulong life) => new() { Id = id, ExpireTime = Now + life };

    private static GuildTechInfoData Tech(int type, int level) => new() { TechId = (uint)type, Level = (uint)level };
}
