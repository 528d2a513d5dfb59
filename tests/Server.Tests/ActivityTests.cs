/*
 * Plays the timed events and the milestones of a kingdom through a real server and its client
 * messages. A test enters players, moves the clock or grants things with Gm commands, and often
 * restarts the server, with or without days of downtime, to prove that progress is stored and that
 * what fell due meanwhile is made up exactly once. StatusOf and BoardOf read what a client is
 * shown; Held, IsTaken and MailsOf read the server's state directly.
 */
using TaskStatus = Protomsg.TaskStatus;

namespace Server.Tests;

public sealed class ActivityTests : WorldTest
{
    /// <summary>
    /// These ids must exist in the game tables. Boards derive from them: a stage of the contest is
    /// its id times 100 plus the stage, so 301101 is the first, and the alliance board of an event
    /// is its id times 10 plus 2.
    /// </summary>
    private const int Opening = 1001, Market = 2001, Contest = 3011, Ride = 3031, Errands = 4011, Moon = 5001;
    private const int FourthStage = 301104;
    private const int GoldenEar = 505010001;
    private const uint FirstErrand = 40111101, HuntErrand = 40111102;
    private const long Day = TimeSpan.SecondsPerDay;

    [Fact]
    public void A_new_world_has_events_at_once_and_a_deed_is_counted_claimed_once_and_kept()
    {
        var player = Enter();
        // A subset check, so further events in the tables do no harm.
        Assert.Superset(new HashSet<int> { Opening, Market, Errands, Moon }, Running(player).Keys.ToHashSet());

        // Who comes in has done the first errand: to be here.
        Assert.Equal(TaskStatus.KTaskStatusAward, StatusOf(player, Errands, FirstErrand));
        Assert.Equal(TaskStatus.KTaskStatusExecute, StatusOf(player, Errands, HuntErrand));
        // The request is copied for the other task, which leaves this one unchanged for the two
        // claims that follow.
        var claim = new MsgCL2GSActivityTaskAwardRequest { ActivityId = Errands, TaskId = FirstErrand };
        Assert.Equal(ErrorCode.KEctaskInvalidTaskStatus,
            player.CodeOf(new MsgCL2GSActivityTaskAwardRequest(claim) { TaskId = HuntErrand }));
        Assert.Contains(player.Ask<MsgCL2GSActivityTaskAwardReply>(claim).Awards, award => award.SubType == GoldenEar);
        Assert.Equal(ErrorCode.KEctaskInvalidTaskStatus, player.CodeOf(claim));

        // The claimed state must come from storage, or the prize could be had again after a
        // restart.
        Restart();
        player = Enter();
        Assert.Equal(TaskStatus.KTaskStatusComplete, StatusOf(player, Errands, FirstErrand));

        // The errands begin afresh the next day, and the player is told.
        Gm(player, $"time +{Day}");
        // Has to come before StatusOf, which clears the notices.
        Assert.Contains(player.Notices.OfType<MsgGS2CLActivityRemoveNotice>(), notice => notice.ActivityId == Errands);
        Assert.Equal(TaskStatus.KTaskStatusAward, StatusOf(player, Errands, FirstErrand));
    }

    [Fact]
    public void Days_of_presence_count_from_the_first_day_of_an_event()
    {
        // The day of entry is the first, so four steps of the clock reach the fifth day and both
        // tasks are due.
        const uint FourDays = 10014301, FiveDays = 10015301;
        var player = Enter();
        for (var day = 2; day <= 5; day++)
            Gm(player, $"time +{Day}");

        Assert.Equal([TaskStatus.KTaskStatusAward, TaskStatus.KTaskStatusAward],
            new[] { StatusOf(player, Opening, FourDays), StatusOf(player, Opening, FiveDays) });
    }

    [Fact]
    public void Exchanges_end_at_their_limit_and_tokens_are_bought_back_at_the_end()
    {
        var player = Enter();
        Gm(player, $"give {GoldenEar} 200");
        // A new player has no VIP level, so the offer must not ask for one.
        var offer = Tables.All<ActivityConversionTypeDefine>().First(row => row.activityId == Market && row.vipLimit == 0);
        var exchange = new MsgCL2GSActivityExchangeRequest { ActivityId = Market, ExchangeId = (uint)offer.ID };

        for (var i = 0; i < offer.timeLimit; i++)
            Assert.NotEmpty(player.Ask<MsgCL2GSActivityExchangeReply>(exchange).Awards);
        // Taken after the last allowed exchange, to show that a refused one costs nothing.
        var left = Held(GoldenEar);

        Assert.Equal(ErrorCode.KEcacticityCompleteCount, player.CodeOf(exchange));
        Assert.Equal(left, Held(GoldenEar));
        Assert.Equal((uint)offer.timeLimit, player.Ask<MsgCL2GSActivityExchangeInfoReply>(new MsgCL2GSActivityExchangeInfoRequest())
            .ExchangeInfo.Single(market => market.ActivityId == Market).ExchangeInfo.Single().Count);

        // The player stays away while the markets end. The token may be accepted by a later market
        // too, so days pass until none takes it; the bound of 60 keeps the loop finite, and the
        // checks below fail if it was not enough.
        Restart(downSeconds: 10 * Day);
        for (var days = 0; days < 60 && IsTaken(GoldenEar); days++)
            Restart(downSeconds: Day);
        Enter();
        Assert.Equal(0, Held(GoldenEar));
        Assert.Single(MailsOf(MailType.KMailActivityExchangeCompensate));
    }

    [Fact]
    public void A_contest_that_ends_while_the_server_is_stopped_sends_each_prize_once_and_is_remembered()
    {
        // Five days on, the contest is in its first stage, so the points count on the stage's
        // board and on that of the whole contest.
        var player = Enter();
        Gm(player, $"time +{5 * Day}", $"score {Contest} 9000");
        Assert.Equal((1u, 9_000ul), BoardOf(player, Contest));
        Assert.Equal((1u, 9_000ul), BoardOf(player, 301101));
        Assert.Equal(TaskStatus.KTaskStatusAward, StatusOf(player, Contest, 30111103));

        Restart(downSeconds: 6 * Day);
        player = Enter();
        // The second restart is the real test of once: the contest is already settled, and
        // starting again must not send the prizes anew.
        Restart(downSeconds: Day);
        player = Enter();

        Assert.Single(MailsOf(MailType.KMailCityActivityCommandRank));
        Assert.Single(MailsOf(MailType.KMailCityActivityCommandSubRank));
        var history = player.Ask<MsgCL2GSActivityCommandHistoryBordReply>(new MsgCL2GSActivityCommandHistoryBordRequest());
        Assert.Equal(9_000ul, history.Boards.Single().Data.Single().Data.Score);
    }

    [Fact]
    public void Members_score_for_their_alliance_and_those_who_did_get_its_prize_wherever_they_are()
    {
        var player = Enter();
        // All three join the same alliance: the second scores and leaves, the third joins late and
        // never scores.
        var (removed, late) = (Enter(8), Enter(9));
        Gm(player, "alliance OAK Oathkeepers", $"time +{Day}", $"score {Ride} 1000");
        Gm(removed, "alliance OAK", $"score {Ride} 500", "alliance leave");
        Gm(late, "alliance OAK");

        // The 500 points stay with the alliance after the member who made them has left.
        Assert.Equal((1u, 1_500ul), BoardOf(player, (Ride * 10) + 2));
        Gm(player, $"time +{Day}");
        Assert.Equal(1, Server.Run(turn => Scores.Find(turn, Ride, 1)!.LastRank));
        Gm(player, $"time +{4 * Day}");
        // The prize follows the points, not the membership: the one who left gets it, the late one
        // does not.
        Assert.Equal([1, 1, 0], new[] { 1, 2, 3 }.Select(id => MailsOf(MailType.KMailActivityGuildRankReward, id).Count));
        Assert.Single(MailsOf(MailType.KMailActivityRankReward));
    }

    /// <summary>
    /// Downtime of eight days leads to the ninth, the fourth day of a contest that begins on the
    /// sixth. Ten hours of that stage have passed, so the best rival may have at most 10 * 400 =
    /// 4000 points; more would mean that hours outside the stage were counted, and none that the
    /// downtime was not made up.
    /// </summary>
    [Fact]
    public async Task Rivals_score_in_each_stage_for_as_long_as_it_lasts_also_while_the_server_is_stopped()
    {
        const int PointsOfAnHour = 25 * 16;
        Options = Options with { IsPopulated = true };
        Restart();
        Enter();

        // The contest begins on the sixth day, and it is ten in the morning.
        Restart(downSeconds: 8 * Day);
        // Waits until the server has caught up, so the board is not read half filled.
        await Server.Ready;

        var best = Server.Run(turn => Scores.Page(turn, FourthStage, 1, 1).Single().Score);
        Assert.InRange(best, 1, 10 * PointsOfAnHour);
    }

    [Fact]
    public void A_promotion_scores_only_when_its_soldiers_are_collected()
    {
        const uint Militia = 10101, Swordsmen = 10102;
        var player = Enter();
        // Provides all that the promotion needs, then moves to the stage whose board is read.
        Gm(player, "build 9 10", "tech 211", $"troops {Militia} 30", "give food 9000", $"time +{8 * Day}");
        var (before, order) = (Score(), new MsgCL2GSUpRankRequest { Army = new ArmyInfo { ArmyId = Militia, Count = 30 } });

        player.Ask<MsgGS2CLUpRankReply>(order);
        Assert.Equal(before, Score());
        // A promotion that scored when ordered could be ordered and cancelled again and again for
        // points.
        player.Ask<MsgGS2CLCancelTrainReply>(new MsgCL2GSCancelTrainRequest { ArmyId = Swordsmen });
        player.Ask<MsgGS2CLUpRankReply>(order);
        Assert.Equal(before, Score());

        Gm(player, "finish");
        player.Ask<MsgGS2CLDealArmyReply>(new MsgCL2GSDealArmyRequest { ArmyId = Swordsmen });
        // Only the gain in power counts, at two points each: 30 soldiers give 30 * rise * 2.
        var rise = Tables.Get<TroopDefine>((int)Swordsmen).power - Tables.Get<TroopDefine>((int)Militia).power;
        Assert.Equal(before + (ulong)(30 * rise * 2), Score());

        ulong Score() => BoardOf(player, FourthStage).Score;
    }

    /// <summary>
    /// The same claim meets each refusal in turn: first the castle level, then the unfinished
    /// chapter, and after the reward the repeated claim. The refused attempts must leave the reward
    /// untouched.
    /// </summary>
    [Fact]
    public void The_milestones_follow_each_other_and_a_reward_is_claimed_once()
    {
        var player = Enter();
        var claim = new MsgCL2GSMileStoneGetRewardRequest { MileStoneId = 1 };
        Assert.Equal(ErrorCode.KEcmileStoneCastleLevelLimit, player.CodeOf(claim));
        Gm(player, "townhall 6");
        Assert.Equal(ErrorCode.KEcmileStoneNotComplete, player.CodeOf(claim));

        // Completes the current chapter, which opens the second.
        Gm(player, "milestone");
        Assert.NotEmpty(player.Notices.OfType<MsgGS2CLMileStoneChangeNotice>());

        var list = player.Ask<MsgGS2CLMileStoneInfoReply>(new MsgCL2GSMileStoneInfoRequest()).List;
        Assert.Equal([(1u, true), (2u, false)], list.Select(info => (info.MileStoneId, info.IsComplete)));
        Assert.NotEmpty(player.Ask<MsgGS2CLMileStoneGetRewardReply>(claim).Ress.Res);
        Assert.Equal(ErrorCode.KEcmileStoneRewardIsGet, player.CodeOf(claim));
    }

    [Fact]
    public void A_kingdom_whose_last_chapter_is_over_goes_on_with_one_that_a_newer_version_adds()
    {
        Enter();
        // The row is changed while no server runs, so the next start reads it as stored state.
        Server.Dispose();
        Execute("update milestones set IsOver = 1");
        Restart();
        Enter();
        Assert.Equal(2, Server.Run(turn => Milestone.Current(turn)!.Id));
    }

    [Fact]
    public void A_kingdom_that_loses_its_first_chapter_plays_on_without_one()
    {
        Enter();
        // Removes the first row of the table while the stored kingdom is still in that chapter, so
        // its row refers to a definition that is gone. Growing the town hall and passing a day
        // must then work without a logged error.
        Options = Options with { Hotfix = HotfixOf(typeof(EvolutionMilestoneDefine), (rows, _) => rows.RemoveAt(0)) };
        Restart();

        Gm(Enter(), "townhall 8", "time +86400");

        Assert.Empty(Logged);
    }

    private static Dictionary<int, ActivityBaseInfo> Running(Caller player) =>
        player.Ask<MsgCL2GSAllActivityInfosReply>(new MsgCL2GSAllActivityInfosRequest()).Infos.Activity
            .Where(info => info.Master.Status == ActivityStatus.KActivityStatuExecute)
            .ToDictionary(info => (int)info.Master.ActivityId, info => info.Master);

    /// <summary>
    /// Asks for all activities only to make the server send its notice with the tasks. Old notices
    /// are cleared first, and the ping gives the new one time to arrive. A task may hang on the
    /// event itself or on one of its stages, so both are searched, and it must be found exactly
    /// once. Callers that need earlier notices must read them before.
    /// </summary>
    private static TaskStatus StatusOf(Caller player, int activity, uint task)
    {
        player.Notices.Clear();
        Running(player);
        player.Ping();
        var progress = player.Notices.OfType<MsgGS2CLPlayerAllActivityNotice>().Last().Infos.Single(info => info.Master.ActivityId == activity);
        return (TaskStatus)progress.Sub.Append(progress.Master).SelectMany(part => part.Tasks).Single(each => each.TaskId == task).Status;
    }

    /// <summary>
    /// Gives the asker's own standing; on an alliance board that is the standing of the alliance.
    /// </summary>
    private static (uint Rank, ulong Score) BoardOf(Caller player, int board)
    {
        var reply = player.Ask<MsgGS2CLRankQueryRankBoardReply>(
            new MsgCL2GSRankQueryRankBoardRequest { Type = RankBoardType.KRankBoardTypeActivity, RankBoardId = (uint)board });
        return (reply.SelfRank, reply.SelfScore);
    }

    /// <summary>
    /// Reads the bag of player 1, the first to enter, inside a server turn, so no message from the
    /// client is needed.
    /// </summary>
    private long Held(int item) => Server.Run(turn => Bag.CountOf(turn, turn.PlayerOf(1), item));

    /// <summary>By any market that is on.</summary>
    private bool IsTaken(int token) => Server.Run(turn => Tables.All<ActivityConversionTypeDefine>().Any(offer =>
        turn.Find<ActivityRun>(offer.activityId) != null && offer.conversionItem.Exists(cell => Amount.Parse(cell).Id == token)));

    private List<StoredMail> MailsOf(MailType type, long playerId = 1) =>
        Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(playerId)).FindAll(mail => mail.Type == type));
}
