using Google.Protobuf;

namespace Server;

/// <summary>What an event gives by mail as it ends. Each is sent once: the run remembers that it is decided.</summary>
internal static class Prizes
{
    /// <summary>For the stages that have ended since the last time.</summary>
    public static void AwardStages(Turn turn, ActivityDefine row, ActivityRun run)
    {
        var over = Stages.Begun(turn, row, run).Count - (run.CountsUntil <= turn.Now ? 0 : 1);
        if (over <= run.DecidedStages)
            return;

        foreach (var board in ActivityBoards.Of(turn.Tables, row).Where(board => board.Stage != null).Take(over).Skip(run.DecidedStages))
            AwardRanks(turn, row, board);
        run.DecidedStages = over;
        turn.Save(run);
    }

    /// <summary>When the counting is over.</summary>
    public static void Award(Turn turn, ActivityDefine row, ActivityRun run)
    {
        foreach (var board in ActivityBoards.Of(turn.Tables, row).Where(board => board.Stage == null))
            AwardRanks(turn, row, board);
        if (row.activityType == (int)ActivityType.KActivityTypeMegMain)
            ContestHistory.Keep(turn, row, run);
        AwardGoals(turn, row);

        // Its chests can still be opened while the results are shown.
        if (row.activityType != (int)ActivityType.KActivityTypeFightHorn)
            SendUnclaimed(turn, row, run);
    }

    /// <summary>When the results are no longer shown.</summary>
    public static void Close(Turn turn, ActivityDefine row, ActivityRun run)
    {
        SendUnclaimed(turn, row, run);
        if (row.activityType == (int)ActivityType.KActivityTypeExchange)
            Exchanges.BuyBack(turn, row);
    }

    /// <summary>What players have reached in this run, or on its days before today, and not claimed. It counts as claimed then.</summary>
    public static void SendUnclaimed(Turn turn, ActivityDefine row, ActivityRun run)
    {
        var tasks = ActivityPlan.Of(turn.Tables).TasksOf(row).ToList();
        foreach (var part in turn.Query<ActivityPart>(
            "select * from activity_parts where ActivityId = ? and Begin >= ? and Begin < ?", row.id, run.Begin, turn.Now))
        {
            var due = tasks.FindAll(task => part.TaskOf(task.Row).Status == (uint)TaskStatus.KTaskStatusAward);
            due.ForEach(task => part.TaskOf(task.Row).Status = (uint)TaskStatus.KTaskStatusComplete);
            var gift = part.HasBox ? Goods.None : GiftOf(turn, row, run, part);
            var goods = RewardsOf(turn, due) + gift;
            if (goods.Entries.Count == 0)
                continue;

            part.HasBox |= gift.Entries.Count > 0;
            part.Save(turn);
            Unclaimed.Send(turn, turn.PlayerOf(part.PlayerId), MailType.KMailActivityOpenServerReward, goods, $"{row.l_nameID}");
        }
    }

    private static void AwardRanks(Turn turn, ActivityDefine row, ActivityBoard board)
    {
        ActivityRivals.KeepPace(turn, board);
        foreach (var band in turn.Tables.All<ActivityRankDefine>().Where(band => band.id == board.Ranking))
        {
            foreach (var (index, score) in Scores.Page(turn, board.Id, band.targetMin, band.rank + 1 - band.targetMin).Index())
            {
                var rank = band.targetMin + index;
                foreach (var winner in WinnersOf(turn, board, score))
                    Post.Send(turn, winner, TypeOf(row, board), ContentOf(row, board, rank, score.Score), turn.Draw(band.rewardid));
            }
        }
    }

    private static List<Player> WinnersOf(Turn turn, ActivityBoard board, BoardScore score) =>
        board.IsOfAlliances ? AllianceShares.HoldersIn(turn, board.Id, score.Owner) : [turn.PlayerOf(score.Owner)];

    private static MailType TypeOf(ActivityDefine row, ActivityBoard board) => board switch
    {
        { IsOfAlliances: true } => MailType.KMailActivityGuildRankReward,
        { Stage: not null } => MailType.KMailCityActivityCommandSubRank,
        _ when row.activityType == (int)ActivityType.KActivityTypeMegMain => MailType.KMailCityActivityCommandRank,
        _ => MailType.KMailActivityRankReward,
    };

    private static IMessage ContentOf(ActivityDefine row, ActivityBoard board, int rank, long score) => board.Stage is { } stage
        ? new ActivitySubRankRewardMailContent
            { ActivityId = (uint)row.id, ActivitySubId = (uint)stage.id, Rank = (uint)rank, Score = (ulong)score }
        : new ActivityRankRewardMailContent { ActivityId = (uint)row.id, Rank = (uint)rank, Score = (ulong)score };

    /// <summary>An alliance's boxes are for all who have helped to reach them, and nobody opens them by hand.</summary>
    private static void AwardGoals(Turn turn, ActivityDefine row)
    {
        foreach (var score in ActivityBoards.Of(turn.Tables, row).Where(board => board.IsOfAlliances)
            .SelectMany(board => Scores.Page(turn, board.Id, 1, int.MaxValue)).ToList())
        {
            var rewards = ActivityPlan.Of(turn.Tables).GoalsOfAlliances(row).Where(task => score.Score >= task.Row.param[^1]).ToList();
            if (rewards.Count == 0)
                continue;

            foreach (var helper in AllianceShares.HoldersIn(turn, score.Board, score.Owner))
                Post.Send(turn, helper, MailType.KMailActivityStageGuildReward, new CommonMailContent(), RewardsOf(turn, rewards));
        }
    }

    /// <summary>What an event gives besides its tasks. The chest of the first days can be opened until they close.</summary>
    private static Goods GiftOf(Turn turn, ActivityDefine row, ActivityRun run, ActivityPart part) => (ActivityType)row.activityType switch
    {
        ActivityType.KActivityTypeServerOpen when run.End <= turn.Now => OpeningBox.Content(turn, row, part),
        ActivityType.KActivityTypeMegMain => turn.Draw(turn.Tables.Config.activityKillHintReward),
        _ => Goods.None,
    };

    private static Goods RewardsOf(Turn turn, List<ActivityTask> tasks) => tasks.Select(task => TaskRewards.Of(turn, task.Row))
        .Aggregate(Goods.None, (all, each) => all + each).Merged();
}
