namespace Server;

/// <summary>Computer players take part in the rankings, each as far as the city allows, so that the boards are full and move.</summary>
internal static class ActivityRivals
{
    private const int PointsPerHall = 8;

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
            ScoreLords(turn, lords, [.. boards.Where(board => board.Stage == null || board.Stage == stage)], hours);
        }
    }

    private static void ScoreLords(Turn turn, List<Lord> lords, List<ActivityBoard> boards, long hours)
    {
        foreach (var lord in lords)
        {
            // Many hours at once vary as little as they would one by one.
            var points = (long)(lord.Level * PointsPerHall * (hours + (((2 * turn.Dice.NextDouble()) - 1) * Math.Sqrt(hours))));
            foreach (var board in boards.Where(_ => points > 0))
            {
                if ((board.IsOfAlliances ? lord.AllianceId : lord.PlayerId) is not 0 and var owner)
                    Scores.Add(turn, board.Id, owner, points);
            }
        }
    }

    private sealed class Lord
    {
        public long PlayerId { get; set; }

        public long AllianceId { get; set; }

        public int Level { get; set; }
    }
}
