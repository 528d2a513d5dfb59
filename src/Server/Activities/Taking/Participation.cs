/*
 * Turns a player's deeds into task progress, goods and points in the events that are counting.
 * Each deed goes to the events that ActivityPlan lists for its kind; there the tasks advance
 * first, then the points go to Score, which feeds the boards and the tasks that ask for a score.
 * One ActivityPart is loaded per event and handed along, and whoever loaded it saves it once at
 * the end. Loading a second one in between could lose changes.
 */
using static Protomsg.TaskConditionType;

namespace Server;

/// <summary>Counts deeds in the events that are on: for tasks, scores and finds.</summary>
internal static class Participation
{
    [OnDeed]
    public static void Count(Turn turn, Player player, Deed deed)
    {
        foreach (var interest in ActivityPlan.Of(turn.Tables).InterestsIn(deed.Kind))
        {
            // Deeds done while an event only shows its results find no run here and count nothing.
            if (ActivityRun.Counting(turn, interest.Row) is { } run)
                Count(turn, player, deed, interest, run);
        }
    }

    [Gm("score EVENT POINTS", "adds to the player's score in an event that is on")]
    public static void Score(Turn turn, Player player, GmWords words)
    {
        var (row, run) = ActivityRun.Asked(turn, (uint)words.Number(0, 1, int.MaxValue));
        var part = ActivityPart.Of(turn, player, row, run);
        // Score changes the part but does not save it, so the caller must.
        Score(turn, player, row, run, part, words.Number(1, 1, long.MaxValue));
        part.Save(turn);
    }

    /// <summary>Adds points to a player's score, to the boards where it counts, and to the tasks that ask for one.</summary>
    private static void Score(Turn turn, Player player, ActivityDefine row, ActivityRun run, ActivityPart part, long points)
    {
        // The last stage begun is the one under way; it is null for an event without stages, and
        // then only boards and tasks without a stage take part.
        var stage = Stages.Begun(turn, row, run).LastOrDefault();
        var stageScore = 0L;
        foreach (var board in ActivityBoards.Of(turn.Tables, row).Where(board => board.Stage == null || board.Stage == stage))
        {
            // The pattern "is var score" always matches, so the points reach every player board in
            // this loop; the test after it only decides whether the new total is kept as the
            // stage's score.
            if (board.IsOfAlliances)
                AllianceShares.Add(turn, board.Id, player, points);
            else if (Scores.Add(turn, board.Id, player.Id, points) is var score && board.Stage != null)
                stageScore = score;
        }

        part.Score = Goods.Add(part.Score, points);
        turn.Push(player, new MsgGS2CLPlayerActivityScoreNotice { ActivityId = row.id, Score = (ulong)part.Score });
        foreach (var task in ActivityPlan.Of(turn.Tables).TasksOf(row).Where(task => task.Stage == null || task.Stage == stage))
        {
            // Advance takes the new total, not an increase. Tasks of other kinds get 0, which
            // never exceeds their value, so they stay as they are.
            var value = (TaskConditionType)task.Row.condition switch
            {
                KTaskConditionSessionActivityScore => part.Score,
                KTaskConditionSessionActivityStageScore => stageScore,
                _ => 0,
            };
            Tell(turn, player, row, task, part.Advance(task.Row, value));
        }
    }

    private static void Count(Turn turn, Player player, Deed deed, ActivityInterest interest, ActivityRun run)
    {
        var (row, part, isChanged) = (interest.Row, ActivityPart.Of(turn, player, interest.Row, run), false);
        var begun = interest.Tasks.Any(task => task.Stage != null) ? Stages.Begun(turn, row, run) : [];
        foreach (var task in interest.Tasks)
        {
            // Days of presence count from the beginning: a stage can ask for more of them than it has.
            var isOpen = task.Stage == null || begun.Contains(task.Stage);
            // Tasks of earlier stages stay open, since begun holds every stage so far; only those
            // of coming stages are passed over.
            if (!isOpen && task.Row.condition != (int)KTaskConditionSessionLoginDayCount)
                continue;

            var param = task.Row.param;
            // The last param is the goal that Advance compares with, so only those before it
            // qualify the deed: one param passes 0 and 0, two pass the first and 0, three pass the
            // first two.
            var by = TaskKinds.Count(turn.Tables, (TaskConditionType)task.Row.condition, deed,
                param.Count > 1 ? param[0] : 0, param.Count > 2 ? param[1] : 0);
            if (by > 0 && row.activityType == (int)ActivityType.KActivityTypeDrop)
            {
                // Such an event gives the task's reward at once for each deed that counts, and
                // keeps no progress.
                turn.Grant(player, TaskRewards.Of(turn, task.Row));
            }
            else if (by > 0 && part.Advance(task.Row, Goods.Add((long)part.TaskOf(task.Row).Value, by)) is { } advanced)
            {
                // Progress for a stage that has not begun is kept but not told; the client gets it
                // with the stage, once ProgressOf lists that.
                Tell(turn, player, row, task, isOpen ? advanced : null);
                isChanged = true;
            }
        }

        var points = PointsOf(turn, deed, interest, run);
        if (points > 0)
            Score(turn, player, row, run, part, points);
        if (isChanged || points > 0)
            part.Save(turn);
    }

    /// <summary>
    /// Every row that the deed satisfies gives its points, also for a part of what it counts by: a battle tells the fallen of each rank
    /// apart. A row with a stage counts in that one only.
    /// </summary>
    private static long PointsOf(Turn turn, Deed deed, ActivityInterest interest, ActivityRun run)
    {
        if (interest.Points.Length == 0)
            return 0;

        // Rows name their stage by stageid, not by id. Without a stage this is 0, and only rows of
        // group 0 count.
        var stage = Stages.Begun(turn, interest.Row, run).LastOrDefault()?.stageid ?? 0;
        // Multiplying before the whole-number division keeps parts of a unit: a count of 250 at 3
        // points per 100 gives 750 / 100 = 7. Each row rounds down by itself, and a num of 0
        // divides by 1.
        return interest.Points.Where(source => source.group == 0 || source.group == stage).Sum(source =>
            TaskKinds.Count(turn.Tables, (TaskConditionType)source.type, deed, source.data) * source.point / Math.Max(1, source.num));
    }

    private static void Tell(Turn turn, Player player, ActivityDefine row, ActivityTask task, TaskData? data)
    {
        if (data != null)
        {
            turn.Push(player, new MsgGS2CLPlayerActivityTaskUpdateNotice
            {
                ActivityId = (uint)row.id, SubId = (uint)(task.Stage?.id ?? 0), MainTask = data,
            });
        }
    }
}
