using SQLite;

namespace Server;

/// <summary>Scores by board. Of equals, who got there first leads.</summary>
internal static class Scores
{
    /// <returns>The new score.</returns>
    public static long Add(Turn turn, long board, long owner, long points) => turn.Db.ExecuteScalar<long>(
        "insert into scores (Board, Owner, Score, Time, LastRank) values (?, ?, ?, ?, 0) "
        + "on conflict (Board, Owner) do update set Score = Score + excluded.Score, Time = excluded.Time returning Score",
        board, owner, points, turn.Now);

    public static long Of(Turn turn, long board, long owner) =>
        turn.Db.ExecuteScalar<long>("select Score from scores where Board = ? and Owner = ?", board, owner);

    /// <summary>The best first.</summary>
    /// <param name="turn">Reads them.</param>
    /// <param name="board">Whose.</param>
    /// <param name="firstRank">From 1.</param>
    /// <param name="count">How many at most.</param>
    public static List<BoardScore> Page(Turn turn, long board, long firstRank, int count) => turn.Db.Query<BoardScore>(
        "select * from scores where Board = ? order by Score desc, Time, Owner limit ? offset ?", board, Math.Max(0, count), firstRank - 1);

    /// <summary>0 for one who is not on the board.</summary>
    public static long RankOf(Turn turn, long board, long owner) => Find(turn, board, owner) is not { } own ? 0 : 1 + turn.Db.ExecuteScalar<long>(
        "select (select count(*) from scores where Board = ?1 and Score > ?2) "
        + "+ (select count(*) from scores where Board = ?1 and Score = ?2 and (Time, Owner) < (?3, ?4))",
        board, own.Score, own.Time, owner);

    public static BoardScore? Find(Turn turn, long board, long owner) =>
        turn.Db.FindWithQuery<BoardScore>("select * from scores where Board = ? and Owner = ?", board, owner);

    public static void Clear(Turn turn, long board)
    {
        turn.Db.Execute("delete from scores where Board = ?", board);
        AllianceShares.Clear(turn, board);
    }

    /// <summary>So that a board can show who has risen since yesterday.</summary>
    [Due("score-ranks", Period = TimeSpan.SecondsPerDay)]
    public static void KeepRanks(Turn turn, long subject) => turn.Db.Execute(
        "update scores set LastRank = ranked.Rank from "
        + "(select Id, row_number() over (partition by Board order by Score desc, Time, Owner) as Rank from scores) as ranked "
        + "where scores.Id = ranked.Id");
}

[Table("scores")]
internal sealed class BoardScore
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed("score_owner", 1, Unique = true), Indexed("score_order", 1)]
    public long Board { get; set; }

    /// <summary>A player or an alliance; the board says which.</summary>
    [Indexed("score_owner", 2, Unique = true)]
    public long Owner { get; set; }

    [Indexed("score_order", 2)]
    public long Score { get; set; }

    /// <summary>When it was reached.</summary>
    public long Time { get; set; }

    /// <summary>At the last midnight; 0 if there was none.</summary>
    public long LastRank { get; set; }
}
