using SQLite;

namespace Server;

/// <summary>
/// Computer players take part in the rankings, each as far as the city allows, so that the boards are full and move. On the boards of players
/// they keep pace with the people: the best of them makes about as much as the best person did the last time, so that a first place stays
/// an effort.
/// </summary>
internal static class ActivityRivals
{
    private const int PointsPerHall = 8;
    private const double HighestHall = 25;

    /// <summary>A lord makes between these shares of what his town hall makes on average, drawn anew for each stage.</summary>
    private const double Laziest = 0.4, Keenest = 1.4;

    /// <summary>The pace of a board that nobody has taken part in yet, with the largest town hall.</summary>
    private const double FirstPace = 0.3;

    /// <summary>The field is drawn between these shares of what the best person can be expected to make, who so wins one time in three.</summary>
    private const double SlowField = 0.75, FastField = 1.85;

    /// <summary>One contest changes the pace by this factor at most.</summary>
    private const double LargestChange = 5;

    [Due("rivals", Period = TimeSpan.SecondsPerHour)]
    public static void ScoreAll(Turn turn, long subject)
    {
        foreach (var row in turn.Tables.All<ActivityDefine>())
        {
            if (ActivityRun.Counting(turn, row) is { } run)
                CatchUp(turn, row, run);
        }
    }

    /// <summary>They go on while the server does not run, in each stage for as long as it lasts.</summary>
    public static void CatchUp(Turn turn, ActivityDefine row, ActivityRun run)
    {
        var boards = ActivityBoards.Of(turn.Tables, row).ToList();
        var now = Math.Min(turn.Now, run.CountsUntil);
        if (boards.Count == 0 || now - run.RivalsUntil < TimeSpan.SecondsPerHour)
            return;

        var lords = turn.Db.Query<Lord>("select c.PlayerId, p.AllianceId, b.Level from computer_players c "
            + $"join players p on p.Id = c.PlayerId join buildings b on b.PlayerId = c.PlayerId and b.Type = {Building.TownHall}");
        var leading = ComputerGrowth.LeadingHall(turn);
        var dice = DiceOf(turn, run.RivalsUntil, row.id);
        var (begun, end) = (Stages.Begun(turn, row, run), run.Begin);
        foreach (var stage in begun.SkipLast(1))
        {
            end += stage.duration * TimeSpan.SecondsPerDay;
            Score(stage, end);
        }

        Score(begun.LastOrDefault(), now);
        turn.Save(run);

        void Score(ActivityStageDefine? stage, long until)
        {
            var hours = (until - run.RivalsUntil) / TimeSpan.SecondsPerHour;
            if (hours <= 0)
                return;

            run.RivalsUntil += hours * TimeSpan.SecondsPerHour;
            var goal = GoalAnHour(turn, row, run, stage);
            foreach (var board in boards.Where(board => board.Stage == null || board.Stage == stage))
            {
                var pace = goal * PaceOf(turn, board.Id, leading).Pace;
                foreach (var lord in lords)
                {
                    // Many hours at once vary as little as they would one by one.
                    var time = hours + (((2 * dice.NextDouble()) - 1) * Math.Sqrt(hours));
                    var anHour = board.IsOfAlliances || goal == 0 ? lord.Level * PointsPerHall
                        : pace * Math.Pow(Math.Min(1, lord.Level / (double)leading), 2) * ZealOf(turn, lord, stage?.id ?? row.id, run);
                    var (owner, points) = (board.IsOfAlliances ? lord.AllianceId : lord.PlayerId, (long)(anHour * time));
                    if (owner != 0 && points > 0)
                        Scores.Add(turn, board.Id, owner, points);
                }
            }
        }
    }

    /// <summary>The ranks of a board are decided. Where no person has taken part, nothing changes.</summary>
    public static void KeepPace(Turn turn, ActivityBoard board)
    {
        var (person, rival) = (Best("not in"), Best("in"));
        if (board.IsOfAlliances || person == 0 || rival == 0)
            return;

        // Until the next time a person's score grows by as much as the town hall still can.
        var leading = ComputerGrowth.LeadingHall(turn);
        var (row, growth) = (PaceOf(turn, board.Id, leading), Math.Pow(HighestHall / leading, 2));
        row.Pace *= Math.Clamp(growth * person / rival, 1 / LargestChange, LargestChange)
            * double.Lerp(SlowField, FastField, DiceOf(turn, turn.Now, board.Id).NextDouble());
        turn.Save(row);

        long Best(string whose) => turn.Db.ExecuteScalar<long>(
            $"select max(Score) from scores where Board = ? and Owner {whose} (select PlayerId from computer_players)", board.Id);
    }

    private static BoardPace PaceOf(Turn turn, long board, int leading) => turn.Find<BoardPace>(board)
        ?? new BoardPace { Id = board, Pace = FirstPace * Math.Pow(leading / HighestHall, 2) };

    /// <summary>What somebody makes in an hour who opens the last chest as its time ends; 0 without chests.</summary>
    private static double GoalAnHour(Turn turn, ActivityDefine row, ActivityRun run, ActivityStageDefine? stage)
    {
        var hours = stage?.duration * 24d ?? ((run.CountsUntil - run.Begin) / (double)TimeSpan.SecondsPerHour);
        return ActivityPlan.Of(turn.Tables).TasksOf(row).Where(task => task.Stage == stage && (TaskConditionType)task.Row.condition
                is TaskConditionType.KTaskConditionSessionActivityScore or TaskConditionType.KTaskConditionSessionActivityStageScore)
            .Select(task => task.Row.param[^1]).DefaultIfEmpty().Max() / hours;
    }

    private static double ZealOf(Turn turn, Lord lord, int contest, ActivityRun run) => double.Lerp(Laziest, Keenest,
        DiceOf(turn, run.Begin, (lord.PlayerId << 32) | (uint)contest).NextDouble());

    /// <summary>Their own, so that an event more changes nothing else in a world.</summary>
    private static Random DiceOf(Turn turn, long time, long subject) => new(Turn.Mix(Kingdom.Of(turn).Seed + time, subject));

    private sealed class Lord
    {
        public long PlayerId { get; set; }

        public long AllianceId { get; set; }

        public int Level { get; set; }
    }
}

/// <summary>
/// How fast the rivals on a board are. At 1 an average one with the leading person's town hall opens the last chest. The id is the board's.
/// </summary>
[Table("board_paces")]
internal sealed class BoardPace : KeyedRow
{
    public double Pace { get; set; }
}
