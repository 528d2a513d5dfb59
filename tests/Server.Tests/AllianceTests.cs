/*
 * Exercises the alliance rules of the server from the players' side. The constructor enters two
 * players, lets the first found an alliance and the second join it, so each test starts with a
 * master and a member of the lowest rank. Tests send requests through `Ask` or `CodeOf` and read
 * the reply, the error code or the notices that arrive. `Gm` commands prepare goods, studies,
 * gifts and the passing of time, while `Server.Run` reads or writes the stored state directly.
 * xUnit builds a new instance for each test case, so fields carry nothing from one to the next.
 */
using Google.Protobuf;
using static Protomsg.ErrorCode;
using static Protomsg.GuildPosition;

namespace Server.Tests;

public sealed class AllianceTests : WorldTest
{
    /// <summary>
    /// Not readonly, unlike the member: a test that restarts the server has to put a newly entered
    /// caller here.
    /// </summary>
    private Caller _leader;
    private readonly Caller _member;
    private readonly ulong _leaderId, _memberId, _allianceId;

    /// <summary>
    /// The order matters: both ids come from the notice that entering brings, and the join needs
    /// the id that founding returns. A new alliance admits people without approval, so the member
    /// is inside as soon as the join answers `default`, the code of success.
    /// </summary>
    public AllianceTests()
    {
        _leader = Enter(1);
        _leaderId = _leader.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        _member = Enter(2);
        _memberId = _member.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        Gm(_leader, "give gems 5000");
        _allianceId = _leader.Ask<MsgGS2CLGuildCreateReply>(Founding("Oak Wardens", "OAK")).GuildId;
        Assert.Equal(default, _member.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = _allianceId }));
    }

    /// <summary>
    /// Only the names of the messages travel as test data. The real leader's id is unknown while
    /// this static property is read, so 0 stands in for it and the test builds the requests anew.
    /// </summary>
    public static TheoryData<string> OfficersOnly => [.. Forged(0).Select(request => request.Descriptor.Name)];

    /// <summary>
    /// Finds the request again by its message name, now aimed at the leader. `Single` demands that
    /// `Forged` lists each message type once; a second entry of the same type would make the lookup
    /// throw.
    /// </summary>
    [Theory]
    [MemberData(nameof(OfficersOnly))]
    public void The_lowest_rank_is_refused_what_officers_do(string name) =>
        Assert.Equal(KEcguildNoPermission, _member.CodeOf(Forged(_leaderId).Single(request => request.Descriptor.Name == name)));

    /// <summary>
    /// Each row has one bad value beside a good one, so the code shows which rule refused it. The
    /// first two rows differ from "Oak Wardens" and "OAK" only in capitals, which means names and
    /// tags are compared without regard to case.
    /// </summary>
    [Theory]
    [InlineData("oak wardens", "NEW", KEcguildRepeatName)]
    [InlineData("New Wardens", "oak", KEcguildRepeatShortName)]
    [InlineData("<b>Bold</b>", "NEW", KEcguildInvalidName)]
    [InlineData("New Wardens", "N W", KEcguildInvalidShortName)]
    [InlineData("New Wardens", "LONGER", KEcguildInvalidShortName)]
    public void Founding_checks_the_names(string name, string tag, ErrorCode code) =>
        Assert.Equal(code, Enter(3).CodeOf(Founding(name, tag)));

    /// <summary>
    /// Names are unique regardless of case, but an alliance must not collide with itself when it
    /// only changes capitals. Repeating the present name exactly is still refused as a repeat.
    /// </summary>
    [Fact]
    public void An_alliance_can_write_its_own_name_another_way()
    {
        var param = Query(_leader).Param;
        param.Type = GuildParamChangeType.KGuildParamChangeTypeName;
        // The unchanged name has to go first: once "OAK Wardens" is stored, "Oak Wardens" would be
        // a real change and no longer a repeat.
        foreach (var (name, code) in new[] { ("Oak Wardens", KEcguildRepeatName), ("OAK Wardens", default) })
        {
            param.Name = name;
            // The check in advance and the update itself must give the same answer, or a player
            // would be told a name is free and then be refused.
            Assert.Equal(code, _leader.CodeOf(new MsgCL2GSGuildNameCheckRequest { Type = (uint)GuildNameType.KGuildNameTypeName, Name = name }));
            Assert.Equal(code, _leader.CodeOf(new MsgCL2GSGuildUpdateParamRequest { Param = param }));
        }
    }

    [Fact]
    public void Only_allies_learn_where_the_members_live()
    {
        var (inside, outside) = (Query(_member), Query(Enter(3)));

        // The founder comes first here because of the order in the list, not because of his rank;
        // a later test shows him still first after he has given up the lead.
        Assert.Equal([KGuildPositionMaster, KGuildPositionMember], inside.Members.Select(member => member.Position));
        Assert.All(inside.Members, member => Assert.NotNull(member.CastlePos));
        Assert.All(outside.Members, member => Assert.Null(member.CastlePos));
    }

    /// <summary>
    /// Covers both ways into an alliance that asks for applications: the officer's answer decides
    /// on an application, while an invitation needs only the consent of the invited.
    /// </summary>
    [Fact]
    public void An_application_waits_for_an_officer_and_an_invitation_lets_in_at_once()
    {
        var settings = Query(_leader).Param;
        settings.JoinType = GuildJoinType.KGuildJoinTypeApply;
        Assert.Equal(default, _leader.CodeOf(new MsgCL2GSGuildUpdateParamRequest { Param = settings }));
        var stranger = Enter(3);
        var id = stranger.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        var accept = new MsgCL2GSJoinMailOperaRequest { GuildId = _allianceId, OpType = GuildInviteeOpType.KInviteeOpTypeAgree };

        // Agreeing without having been invited is refused. The same message is sent again below,
        // where an invitation exists, and succeeds.
        Assert.Equal(KEcguildInviteeNoExist, stranger.CodeOf(accept));
        // `default` means here that the application was received, not that the player is in; the
        // list of applicants is what proves it.
        Assert.Equal(default, stranger.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = _allianceId }));
        Assert.Equal(id, _leader.Ask<MsgGS2CLGuildListApplicantReply>(new MsgCL2GSGuildListApplicantRequest())
            .Applicants.Single().PlayerId);
        // The answer names the player and sets nothing else, which counts as a refusal: the
        // alliance still has two members.
        Assert.Equal(default, _leader.CodeOf(new MsgCL2GSGuildAnswerApplyRequest { PlayerId = id }));
        Assert.Equal(2, Query(_leader).Members.Count);

        // The alliance still asks for applications, yet accepting the invitation raises the number
        // of members from 2 to 3 without another officer's word.
        Assert.Equal(default, _leader.CodeOf(new MsgCL2GSGuildInviteRequest { PlayerId = id }));
        Assert.Equal(default, stranger.CodeOf(accept));
        Assert.Equal(3u, stranger.Notice<MsgGS2CLGuildJoinNotice>().Info.MemberNum);
    }

    /// <summary>
    /// Guards against lost updates: an officer who saves an older copy of the settings must not
    /// undo what another has changed meanwhile.
    /// </summary>
    [Fact]
    public void Two_officers_who_edit_keep_both_changes()
    {
        // The member has to rise first, since the lowest rank may not change the settings.
        Assert.Equal(default,
            _leader.CodeOf(new MsgCL2GSGuildChangePositionRequest { PlayerId = _memberId, Position = KGuildPositionViceMaster }));
        // Both copies are read before either is written. The second therefore still says "Oak
        // Wardens" when it is saved, and the server must not take that for a wish to change the
        // name back.
        var (first, second) = (Query(_leader).Param, Query(_member).Param);
        (first.Type, first.Name, second.Bulletin) = (GuildParamChangeType.KGuildParamChangeTypeName, "Ash Wardens", "Hello");

        _leader.CodeOf(new MsgCL2GSGuildUpdateParamRequest { Param = first });
        var merged = _member.Ask<MsgGS2CLGuildUpdateParamReply>(new MsgCL2GSGuildUpdateParamRequest { Param = second }).Param;

        Assert.Equal(("Ash Wardens", "Hello"), (merged.Name, merged.Bulletin));
    }

    /// <summary>
    /// A vice master may hand out neither the master's rank nor his own. `KGuildPositionLeader`
    /// lies below both in spite of its name, so it is the one that succeeds.
    /// </summary>
    [Fact]
    public void An_officer_promotes_only_to_ranks_below_their_own()
    {
        Assert.Equal(default,
            _leader.CodeOf(new MsgCL2GSGuildChangePositionRequest { PlayerId = _memberId, Position = KGuildPositionViceMaster }));
        var recruit = Enter(3);
        var id = recruit.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        Assert.Equal(default, recruit.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = _allianceId }));

        // The refused ranks are tried before the permitted one, so the recruit still holds the
        // lowest rank at each attempt.
        Assert.Equal([KEcguildNoPermission, KEcguildNoPermission, default],
            new[] { KGuildPositionMaster, KGuildPositionViceMaster, KGuildPositionLeader }
                .Select(rank => _member.CodeOf(new MsgCL2GSGuildChangePositionRequest { PlayerId = id, Position = rank })));
    }

    [Fact]
    public void An_office_goes_with_the_rank_and_the_lead_can_be_handed_over()
    {
        // The same appointment is sent before and after the promotion, so the rank alone explains
        // the different answers.
        var appoint = new MsgCL2GSAppointOfficialRequest { PlayerId = _memberId, Official = GuildOfficial.KGuildOfficialWarMars };
        Assert.Equal(KEcguildUnderOfficialCondition, _leader.CodeOf(appoint));
        Promote(KGuildPositionViceMaster);
        Assert.Equal(default, _leader.CodeOf(appoint));
        Assert.Equal(_memberId, Query(_leader).Officials.Single().PlayerId);
        // Moving down from vice master takes the office away without any separate dismissal from
        // it.
        Promote(KGuildPositionLeader);
        Assert.Empty(Query(_leader).Officials);

        // A master cannot simply quit; he has to hand over the lead or disband the alliance. Both
        // follow below.
        Assert.Equal(KEcguildMasterQuitForbidden, _leader.CodeOf(new MsgCL2GSGuildQuitRequest()));
        Promote(KGuildPositionMaster);
        // Handing over the lead makes the old master a vice master in the same step, so there is
        // one master throughout. The list keeps its order and does not sort by rank.
        Assert.Equal([KGuildPositionViceMaster, KGuildPositionMaster], Query(_leader).Members.Select(member => member.Position));
        Assert.Equal(default, _member.CodeOf(new MsgCL2GSGuildDismissRequest()));
        // The dismissal was the member's request, so the leader has no reply of his own to wait
        // for. The round trip gives the notices pushed to him time to arrive.
        _leader.Ping();
        Assert.Equal(0ul, _leader.Notices.OfType<MsgGS2CLPlayerAttributeNotice>().Last().Attributes.Single(each => each.Type == 13).Value);
        // Skips everything up to the first notice that sets attribute 13 to 0, which marks the end
        // of the alliance for this player. What follows must not describe the alliance any more.
        var sinceTheEnd = _member.Notices.SkipWhile(notice =>
            notice is not MsgGS2CLPlayerAttributeNotice it || !it.Attributes.Any(each => each is { Type: 13, Value: 0 }));
        // Needed for the next assertion to mean something, as an empty sequence contains no
        // forbidden notice either.
        Assert.NotEmpty(sinceTheEnd);
        Assert.DoesNotContain(sinceTheEnd, notice => notice is MsgGS2CLGuildBaseInfoReply);
        Assert.Equal(KEcguildGuildNoExist, _leader.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = _allianceId }));

        // Sent by the first leader each time, so it works only while he outranks the member; the
        // call that grants the master's rank has to be the last.
        void Promote(GuildPosition rank) =>
            Assert.Equal(default, _leader.CodeOf(new MsgCL2GSGuildChangePositionRequest { PlayerId = _memberId, Position = rank }));
    }

    [Fact]
    public void Each_ally_helps_once_and_the_request_ends_with_the_work()
    {
        // Starts the research inside the server, without an academy or a price, so that its length
        // is a round 10 000 and each help is easy to count.
        var work = Server.Run(turn => TimedWork.Start(turn, turn.PlayerOf((long)_leaderId),
            new Work { Kind = WorkKind.Research, Subject = 101 }, 10_000, Goods.None));
        var ask = new MsgCL2GSGuildAssistAskForAssistRequest { Item = new() { Type = AssistType.KAssistTypeScience, Id = 101 } };
        // One work can be put up for help once; the second request is refused.
        Assert.Equal([default, KEcguildRepeatedAskForAssist], [_leader.CodeOf(ask), _leader.CodeOf(ask)]);

        // The member's first call helps with one request. The second finds nothing left that he
        // has not helped with and returns 0, not an error.
        Assert.Equal([1u, 0], Enumerable.Range(0, 2)
            .Select(_ => _member.Ask<MsgGS2CLGuildAssistHelpOtherReply>(new MsgCL2GSGuildAssistHelpOtherRequest()).AssistCount));
        // One help takes 100 off the end time.
        Assert.Equal(work.EndTime - 100, Server.Run(turn => turn.Db.Get<Work>(work.Id).EndTime));

        // The two added members help by themselves within the 20 seconds. With the first help that
        // makes 3 × 100 = 300. The end time is a point in time, so the passing seconds do not
        // change it.
        Gm(_leader, "members 2", "time +20");
        Assert.Equal(work.EndTime - 300, Server.Run(turn => turn.Db.Get<Work>(work.Id).EndTime));
        // The round trip comes before the check for absence, which would otherwise pass merely
        // because a notice was still on its way.
        _member.Ping();
        Assert.DoesNotContain(_member.Notices.OfType<MsgGS2CLGuildAssistUpdateNotice>(), notice => notice.Detail.PlayerId == _leaderId);

        Gm(_leader, "finish");
        // An update with `MaxTimes` 0 is how clients learn that the request is over.
        Assert.Equal(0u, _leader.Notice<MsgGS2CLGuildAssistUpdateNotice>().Detail.Data.MaxTimes);
    }

    [Fact]
    public void Midnight_thanks_the_best_donors_of_the_day_and_the_week_and_tells_officers_who_stays_away()
    {
        // Takes a first-level study without preconditions, so that the donation cannot be refused
        // for a missing earlier study.
        var study = (uint)Tables.All<AllianceStudyDefine>().First(row => row.studyLv == 1 && row.preconditionStudy.Count == 0).studyType;
        Gm(_member, "give food 900000", "give wood 900000");
        Assert.Equal(default, _member.CodeOf(new MsgCL2GSGuildRescourceDonateRequest { TechId = study }));
        // Disconnects the member, who then counts as absent while the days pass.
        _member.Dispose();

        // Advances one day at a time for 15 days, which passes each midnight in its own step and
        // at least two ends of a week.
        for (var day = 0; day < 15; day++)
            Gm(_leader, $"time +{TimeSpan.SecondsPerDay}");

        // One donation earns one daily and one weekly prize. The later days and the second week,
        // in which he gave nothing, must add no mail.
        Assert.Equal([MailType.KMailGuildRankDayAward, MailType.KMailGuildRankdSeasonAward],
            NewsOf(_memberId).Where(mail => mail.HasGoodsToClaim).Select(mail => mail.Type));
        // `Assert.Single` covers two rules: the leader, who gave nothing, gets no prize, and the
        // absence is reported once rather than every midnight.
        var absent = Assert.Single(NewsOf(_leaderId)).Read().Content.Unpack<GuildInactiveContent>();
        Assert.Equal(_memberId, Assert.Single(absent.Data).Player.PlayerId);
    }

    /// <summary>
    /// Someone who leaves keeps his prize but no longer takes a place from those who stay, and
    /// someone who comes back keeps his points.
    /// </summary>
    [Fact]
    public void Each_member_gets_the_prize_of_the_place_that_the_ranking_shows_him_whoever_has_left()
    {
        var (left, back) = (Enter(3), Enter(4));
        var (leftId, backId) = (left.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId, back.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId);
        var join = new MsgCL2GSGuildJoinRequest { GuildId = _allianceId };
        Assert.Equal([default, default], new[] { left, back }.Select(donor => donor.CodeOf(join)));
        foreach (var (id, points) in new[] { (leftId, 900), (_memberId, 500), (_leaderId, 400), (backId, 300) })
        {
            Server.Run(turn =>
            {
                // Writes the points directly, and only the weekly ones. `DonatedToday` stays
                // untouched, so one mail with goods is expected for each player.
                MemberBoards.Score(turn, turn.PlayerOf((long)id), member => member.Donated = points);
                return true;
            });
        }

        Assert.Equal([default, default], new[] { left, back }.Select(donor => donor.CodeOf(new MsgCL2GSGuildQuitRequest())));
        Assert.Equal(default, back.CodeOf(join));
        var shown = _member.Ask<MsgGS2CLGuildQueryMemberRankBoardReply>(new MsgCL2GSGuildQueryMemberRankBoardRequest
            { Type = CommonRankBoardType.KCommonRankBoardTypeGuildScience }).Board.Infos;
        // The 900 points of the player who left are gone from the board, while the one who
        // rejoined is back with his 300. The test sorts by score itself, so it does not depend on
        // the order of the reply.
        Assert.Equal([(_memberId, 500), (_leaderId, 400), (backId, 300)],
            shown.OrderByDescending(entry => entry.Score).Select(entry => (entry.PlayerId, entry.Score)));

        for (var day = 0; day < 7; day++)
            Gm(_leader, $"time +{TimeSpan.SecondsPerDay}");

        // The prizes must match the board just shown: 500, 400 and 300 points give places 1, 2 and
        // 3. The player who left is placed by his own 900 points and gets a first place too,
        // without pushing the others down.
        Assert.Equal([1, 2, 3, 1], new[] { _memberId, _leaderId, backId, leftId }.Select(id =>
            NewsOf(id).Single(mail => mail.HasGoodsToClaim).Read().Content.Unpack<GuildRankAwardContent>().RankList
                .Single(rank => rank.Name == Server.Run(turn => turn.PlayerOf((long)id).Name)).Rank));
    }

    [Fact]
    public void Donations_fill_a_study_whose_bonus_ends_on_leaving()
    {
        var level = Tables.All<AllianceStudyDefine>().First(row => row is { attrType: 1, studyLv: 1 });
        var bonus = Amount.Parse(level.buffData[0]);
        // Brings each study that this level depends on to the required level and fills the depot,
        // so that only the missing donations can hold it up.
        Gm(_leader, [.. Amount.ParseAll(level.preconditionStudy).Select(needed => $"study {needed.Id} {needed.Count}"), "depot 500000"]);
        // The clock moves one second past `AllianceGemGiftCD`, because the loop below expects its
        // gem donations to be accepted from the first one on.
        Gm(_member, "give food 900000", "give wood 900000", "give gems 90000", $"time +{Tables.Config.AllianceGemGiftCD + 1}");
        var (before, start) = (Bonus(), new MsgCL2GSGuildTechnologyUpgradeRequest { TechId = (uint)level.studyType });
        Assert.Equal(KEcguildTechExpNotEnough, _leader.CodeOf(start));

        // Donates until the study is full. Any other refusal, such as running out of gems, fails
        // the assertion at once instead of looping for ever.
        while (_member.CodeOf(new MsgCL2GSGuildGemDonateRequest { TechId = start.TechId }) is var code && code != KEcguildTechExpIsFull)
            Assert.Equal(default, code);

        Assert.Equal(default, _leader.CodeOf(start));
        // The study completes by time alone; nobody has to collect it before the bonus counts.
        Gm(_leader, $"time +{level.costTime}");
        Assert.Equal(before + bonus.Count, Bonus());
        Assert.Single(_leader.Ask<MsgGS2CLGuildQueryStoreReply>(new MsgCL2GSGuildQueryStoreRequest()).History.Actions);
        // The bonus belongs to membership: leaving brings the sum back to exactly what it was
        // before the study.
        _member.CodeOf(new MsgCL2GSGuildQuitRequest());
        Assert.Equal(before, Bonus());

        long Bonus() => Server.Run(turn => Attributes.Sum(turn, turn.PlayerOf((long)_memberId), bonus.Id));
    }

    [Fact]
    public void Chances_to_donate_run_out_and_come_back_one_by_one()
    {
        Gm(_leader, "study 101 4", "give food 900000");
        var donate = new MsgCL2GSGuildRescourceDonateRequest { TechId = 101 };
        // There are 20 chances, so 20 donations succeed and the 21st is refused. `ToList` sends
        // them all now, in order.
        var codes = Enumerable.Range(0, 21).Select(_ => _leader.CodeOf(donate)).ToList();
        Assert.Equal([.. new ErrorCode[20], KEcguildTechDonateCountNotEnough], codes);

        // One chance returns every 1800 seconds, also while the server is down: 3600 seconds give
        // back 2 of the 20.
        Restart(downSeconds: 2 * 1800);
        Assert.Equal(2u, Enter(1).Notice<MsgGS2CLGuildTechDonateNotice>().DonateCount);
    }

    [Fact]
    public void A_gift_opens_once_for_each_member_makes_treasures_and_expires_across_a_restart()
    {
        Gm(_leader, "gift 13 2");
        // Reads the ids of both gifts before the next request. The first is for opening, the
        // second stays closed until it expires.
        var ids = _leader.Notices.OfType<MsgGS2CLGuildGiftUpdateNotice>()
            .Select(notice => new MsgCL2GSGuildGiftRecvRequest { Id = notice.GiftInfo.Id }).ToList();
        // Having opened a gift is remembered for each member, so the leader's second attempt fails
        // and the member's first still succeeds.
        Assert.Equal([default, KEcguildGiftAlreadyRecv, default], [_leader.CodeOf(ids[0]), _leader.CodeOf(ids[0]), _member.CodeOf(ids[0])]);

        var treasure = new MsgCL2GSGuildTreasureRecvRequest { Id = _member.Notice<MsgGS2CLGuildTreasureUpdateNotice>().TreasureInfo.Id };
        Assert.Equal([default, KEcguildTreasureAlreadyRecv], [_member.CodeOf(treasure), _member.CodeOf(treasure)]);

        // A whole day passes while the server is down, and the gift must count as expired
        // afterwards although nothing ran at the moment it ended.
        Restart(downSeconds: 86_400);
        _leader = Enter(1);
        Assert.Equal(KEcguildGiftAlreadyExpired, _leader.CodeOf(ids[1]));
    }

    [Fact]
    public void A_gift_that_somebody_can_still_open_makes_room_for_no_other()
    {
        Gm(_leader, "gift 13");
        var rare = new MsgCL2GSGuildGiftRecvRequest { Id = _leader.Notice<MsgGS2CLGuildGiftUpdateNotice>().GiftInfo.Id };
        Assert.Equal(default, _member.CodeOf(rare));
        // Adds 201 newer gifts. The rare one has to survive them, since the leader has not opened
        // it yet.
        Gm(_leader, "gift 1 200", "gift 1 1");
        Assert.Equal(default, _leader.CodeOf(rare));
        // Now both members have opened it, and a single further gift is enough to push it out. The
        // code says that it does not exist, not that it was already received.
        Gm(_leader, "gift 1 1");
        Assert.Equal(KEcguildGiftNoExist, _leader.CodeOf(rare));
    }

    /// <summary>
    /// The three ways out of an alliance must settle a member's claims alike: unopened gifts and
    /// booked goods go with him, and the prizes for his donations still come.
    /// </summary>
    [Theory]
    [InlineData("leaves")]
    [InlineData("is removed")]
    [InlineData("is disbanded")]
    public void Who_loses_his_alliance_takes_along_what_he_could_still_have_collected_there(string way)
    {
        Gm(_member, "townhall 5");
        Gm(_leader, "gift 13");
        var gift = new MsgCL2GSGuildGiftRecvRequest { Id = _leader.Notice<MsgGS2CLGuildGiftUpdateNotice>().GiftInfo.Id };
        Gm(_leader, "keys 1000");
        // Books 500 food and 500 points for the member directly and returns his food as it stands
        // before he goes, for the comparison below.
        var food = Server.Run(turn =>
        {
            var player = turn.PlayerOf((long)_memberId);
            MemberBoards.Score(turn, player, member => (member.Booked, member.Donated, member.DonatedToday) =
                (Goods.Of(CurrencyType.KCurrencyTypeFood, 500).ToBytes(), 500, 500));
            return player.Food;
        });
        Assert.Equal(default, way switch
        {
            "leaves" => _member.CodeOf(new MsgCL2GSGuildQuitRequest()),
            "is removed" => _leader.CodeOf(new MsgCL2GSGuildKickMemberRequest { PlayerId = _memberId }),
            _ => _leader.CodeOf(new MsgCL2GSGuildDismissRequest()),
        });

        var letter = Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf((long)_memberId)))
            .Single(mail => mail.Type == MailType.KMailGuildParting).Read();
        var held = Goods.Of(letter.Ress.Ress.Res).Entries;
        // The letter is only a receipt: it arrives already claimed. More than two entries show
        // that it holds more than the booked food.
        Assert.True(letter.Ress.IsGet && held.Count > 2);
        // Adds up all the food in the letter instead of assuming 500, because food may also come
        // from other sources than the booking.
        Assert.Equal(food + held.Where(good => good is { Kind: GoodKind.Currency, Id: (int)CurrencyType.KCurrencyTypeFood }).Sum(good => good.Count),
            Server.Run(turn => turn.PlayerOf((long)_memberId).Food));
        // Rejoining must not pay twice: the gift whose content he took along counts as opened. A
        // disbanded alliance cannot be joined again, so that case is left out.
        if (way != "is disbanded")
        {
            Assert.Equal([default, KEcguildGiftAlreadyRecv],
                [_member.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = _allianceId }), _member.CodeOf(gift)]);
        }

        for (var day = 0; day < 7; day++)
            Gm(_leader, $"time +{TimeSpan.SecondsPerDay}");

        // Exactly one daily and one weekly prize, whether he has rejoined or his alliance no
        // longer exists.
        Assert.Equal([MailType.KMailGuildRankDayAward, MailType.KMailGuildRankdSeasonAward],
            NewsOf(_memberId).Where(mail => mail.HasGoodsToClaim).Select(mail => mail.Type));
    }

    [Fact]
    public void The_shop_sells_what_was_stocked_for_merit()
    {
        var row = Tables.All<AllianceShopItemDefine>()[0];
        var buy = new MsgCL2GSGuildShopBuyItemRequest { ShopItemId = (uint)row.itemType, Count = 2 };
        var stock = new MsgCL2GSGuildShopAddItemRequest { ShopItemId = buy.ShopItemId, Count = 3 };
        Assert.Equal(KEcguildBuildingResourceLimit, _leader.CodeOf(stock));
        // The depot gets exactly the price of the three pieces to be stocked.
        Gm(_leader, $"depot {3 * row.stockPrice}");
        // Merit for four pieces is enough for both purchases, so the second can fail only for lack
        // of stock: 3 − 2 leaves 1, and 2 are wanted.
        Gm(_member, $"give merit {4 * row.sellingPrice}");

        Assert.Equal([default, default, KEcshopItemCountNotEnough], [_leader.CodeOf(stock), _member.CodeOf(buy), _member.CodeOf(buy)]);
        // Of the merit for four pieces, two remain: the refused purchase cost nothing.
        Assert.Equal(2 * row.sellingPrice, Server.Run(turn => turn.PlayerOf((long)_memberId).Merit));
    }

    [Fact]
    public void Computer_allies_keep_an_alliance_alive_for_an_hour()
    {
        Gm(_leader, "members 5", "depot 900000", "study 101 0 90");
        // Hands the lead to the last in the list, one of the members just added, so that the
        // alliance has to get on without a human master.
        _leader.CodeOf(new MsgCL2GSGuildChangePositionRequest { PlayerId = Query(_leader).Members[^1].PlayerId,
            Position = KGuildPositionMaster });
        // 240 steps of 15 seconds make the hour. Small steps give the computer members many turns
        // to act.
        for (var tick = 0; tick < 240; tick++)
            Gm(_leader, "time +15");

        Assert.Empty(Logged);
        // The study was set to level 0 and nobody here donates or starts it, so reaching level 1
        // is the work of the computer members.
        Assert.Equal(1, Server.Run(turn => Studies.Of(turn, Alliances.Get(turn, _allianceId), 101).Level));
        Assert.Equal(default, _member.CodeOf(new MsgCL2GSGuildAssistListRequest()));
        // Neither player asks for help in this test, so such a notice must stem from a computer
        // ally.
        Assert.Contains(_member.Notices, notice => notice is MsgGS2CLGuildAssistUpdateNotice);
    }

    /// <summary>
    /// Icon and language are always filled in, so that a refusal can be traced to the name or the
    /// tag.
    /// </summary>
    private static MsgCL2GSGuildCreateRequest Founding(string name, string tag) =>
        new() { Param = new GuildParam { Name = name, ShortName = tag, Icon = FlagIcon.Default, Language = 1 } };

    /// <summary>
    /// Most of these carry nothing but a player or are quite empty. The server must therefore check
    /// the rank before the content, or another code would come back. A request added here is tested
    /// without further changes.
    /// </summary>
    private static IMessage[] Forged(ulong other) =>
    [
        new MsgCL2GSGuildKickMemberRequest { PlayerId = other }, new MsgCL2GSGuildChangePositionRequest { PlayerId = other },
        new MsgCL2GSAppointOfficialRequest { PlayerId = other }, new MsgCL2GSGuildInviteRequest { PlayerId = other },
        new MsgCL2GSGuildAnswerApplyRequest { PlayerId = other }, new MsgCL2GSGuildDismissRequest(), new MsgCL2GSGuildUpdateParamRequest(),
        new MsgCL2GSUpdateWelcomeMailRequest(), new MsgCL2GSGuildShopAddItemRequest(), new MsgCL2GSGuildTechnologyUpgradeRequest(),
        new MsgCL2GSGuildSetRecommendTechIdRequest(), new MsgCL2GSGuildSendMailRequest(),
    ];

    /// <summary>
    /// Names the alliance by id, so an outsider can ask as well as a member.
    /// </summary>
    private MsgGS2CLGuildQueryReply Query(Caller caller) =>
        caller.Ask<MsgGS2CLGuildQueryReply>(new MsgCL2GSGuildQueryRequest { GuildId = _allianceId });

    /// <summary>What the officers' post brings at midnight.</summary>
    private List<StoredMail> NewsOf(ulong player) => Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf((long)player)).FindAll(mail =>
        mail.Type is MailType.KMailGuildRankDayAward or MailType.KMailGuildRankdSeasonAward or MailType.KMailGuildInactive));
}
