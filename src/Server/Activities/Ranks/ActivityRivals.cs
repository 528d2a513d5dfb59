namespace Server;

/// <summary>Computer players take part in the rankings, each as far as the city allows, so that the boards are full and move.</summary>
internal static class ActivityRivals
{
    private const int PointsPerHall = 12;

    [Due("rivals", Period = TimeSpan.SecondsPerHour)]
    public static void ScoreAll(Turn turn, long missed)
    {
        foreach (var row in turn.Tables.All<ActivityDefine>())
        {
            if (ActivityRun.Counting(turn, row) is { } run)
                Score(turn, row, run, hours: 1 + Math.Min(missed, (turn.Now - run.Begin) / TimeSpan.SecondsPerHour));
        }
    }

    public static void Score(Turn turn, ActivityDefine row, ActivityRun run, long hours)
    {
        var stage = Stages.Begun(turn, row, run).LastOrDefault();
        var boards = ActivityBoards.Of(turn.Tables, row).Where(board => board.Stage == null || board.Stage == stage).ToList();
        if (boards.Count == 0)
            return;

        var lords = turn.Db.Query<Lord>("select c.PlayerId, p.AllianceId, b.Level from computer_players c "
            + $"join players p on p.Id = c.PlayerId join buildings b on b.PlayerId = c.PlayerId and b.Type = {Building.TownHall}");
        foreach (var lord in lords.Where(_ => turn.Dice.Next(3) > 0))
        {
            var points = hours * lord.Level * turn.Dice.Next(1, 2 * PointsPerHall);
            foreach (var board in boards)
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
