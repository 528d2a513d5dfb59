using SQLite;

namespace Server;

/// <summary>
/// Who has scored for an alliance. They share in what it wins, also those who have left it since. A player counts for one alliance on each
/// board: the one for which he has scored most.
/// </summary>
internal static class AllianceShares
{
    private const string IsHisBest = "not exists (select 1 from alliance_shares as other where other.Board = own.Board "
        + "and other.PlayerId = own.PlayerId and (other.Points, -other.AllianceId) > (own.Points, -own.AllianceId))";

    /// <summary>Adds to the score of the player's alliance, if he has one.</summary>
    public static void Add(Turn turn, long board, Player player, long points)
    {
        if (player.AllianceId == 0)
            return;

        Scores.Add(turn, board, player.AllianceId, points);
        Keep(turn, board, player, points);
    }

    /// <summary>For boards on which alliances have no score.</summary>
    public static void Keep(Turn turn, long board, Player player, long points) => turn.Db.Execute(
        "insert into alliance_shares (Board, PlayerId, AllianceId, Points) values (?, ?, ?, ?) "
        + "on conflict (Board, PlayerId, AllianceId) do update set Points = Points + excluded.Points",
        board, player.Id, player.AllianceId, points);

    /// <summary>A player can have one in each of several alliances.</summary>
    public static List<AllianceShare> On(Turn turn, long board) =>
        turn.Db.Query<AllianceShare>("select * from alliance_shares where Board = ? order by PlayerId, Id", board);

    /// <summary>What a player has in the alliance that he is in now.</summary>
    public static long PointsOf(Turn turn, long board, Player player) => turn.Db.ExecuteScalar<long>(
        "select Points from alliance_shares where Board = ? and PlayerId = ? and AllianceId = ?", board, player.Id, player.AllianceId);

    public static List<Player> HoldersIn(Turn turn, long board, long allianceId) => turn.Db.QueryScalars<long>(
        $"select PlayerId from alliance_shares as own where Board = ? and AllianceId = ? and {IsHisBest} order by PlayerId", board, allianceId)
        .ConvertAll(turn.PlayerOf);

    /// <summary>The alliance for which a player counts; 0 if he has scored for none.</summary>
    public static long AllianceOf(Turn turn, long board, Player player) => turn.Db.ExecuteScalar<long>(
        $"select AllianceId from alliance_shares as own where Board = ? and PlayerId = ? and {IsHisBest}", board, player.Id);

    public static void Clear(Turn turn, long board) => turn.Db.Execute("delete from alliance_shares where Board = ?", board);
}

[Table("alliance_shares")]
internal sealed class AllianceShare
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed("alliance_share", 1, Unique = true)]
    public long Board { get; set; }

    [Indexed("alliance_share", 2, Unique = true)]
    public long PlayerId { get; set; }

    [Indexed("alliance_share", 3, Unique = true)]
    public long AllianceId { get; set; }

    public long Points { get; set; }
}
