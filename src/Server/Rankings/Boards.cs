/*
 * Works out every ranking afresh from the players, buildings, records and strongholds tables
 * whenever it is asked. Query and Champions turn the resulting standings into replies, while
 * KeepRanks, a daily event, stores each rank in last_ranks so that later replies can show the rank
 * held before. Alliance boards go through the same code: there the PlayerId of a standing or a
 * stored rank is an alliance's id, and IsOfAlliances tells which is meant.
 */
using SQLite;
using static Protomsg.CommonRankBoardType;

namespace Server;

/// <summary>The kingdom's rankings. They are read from the present scores; only the ranks of last midnight are kept.</summary>
internal static class Boards
{
    private const int PageSize = 50;

    [Handler]
    public static void Query(Turn turn, MsgCL2GSRankQueryRankBoardRequest request, MsgGS2CLRankQueryRankBoardReply reply)
    {
        (reply.Type, reply.RankBoardId, reply.StartRank) = (request.Type, request.RankBoardId, request.StartRank);
        if (request.Type == RankBoardType.KRankBoardTypeActivity)
        {
            ActivityBoards.Query(turn, reply);
            return;
        }

        // A type that is neither activity nor common leaves this null, so it is refused just like
        // an unknown board id.
        var board = request.Type == RankBoardType.KRankBoardTypeCommon ? turn.Tables.Find<RankingDefine>((int)request.RankBoardId) : null;
        if (board == null)
            throw new Refusal(ErrorCode.KEcrankNoExistRankBoard);

        var standings = StandingsOf(turn, board);
        // A start of 0 becomes 1. One past the limit becomes showLimit + 1, which makes the page
        // empty: with a limit of 100, a start of 500 gives first 101 and last 100, and the loop
        // doesn't run.
        var first = (int)Math.Clamp(request.StartRank, 1, board.showLimit + 1L);
        var last = Math.Min(first + PageSize - 1, Math.Min(standings.Count, board.showLimit));
        for (var rank = first; rank <= last; rank++)
            reply.Infos.Add(Describe(turn, board, standings[rank - 1], rank));

        // A player without an alliance looks for id 0, which the alliance standings leave out, so
        // he counts as unranked.
        var ownId = IsOfAlliances(board) ? turn.Player.AllianceId : turn.Player.Id;
        // Searches the whole standings, so a player below showLimit still learns his rank. Someone
        // absent gets index -1, hence rank 0 and score 0.
        var own = standings.FindIndex(standing => standing.PlayerId == ownId);
        (reply.SelfRank, reply.SelfScore) = ((uint)(own + 1), own < 0 ? 0 : (ulong)standings[own].Score);
        reply.SelfLastRank = LastRankOf(turn, board, ownId, own + 1);
    }

    [Handler]
    public static void Champions(Turn turn, MsgCL2GSChampionRankBoardInfoRequest request, MsgGS2ChampionRankBoardInfoReply reply)
    {
        foreach (var board in turn.Tables.All<RankingDefine>())
        {
            // The pattern matches only a list with a first element, so boards without any
            // standings are left out of the reply.
            if (StandingsOf(turn, board) is [var leader, ..])
                reply.Infos.Add(new ChampionRankBoardInfo { RankBoardId = (uint)board.id, Info = Describe(turn, board, leader, 1) });
        }
    }

    public static RankMiscInfo MiscOf(EntityOwnerData who) => new()
    {
        PlayerId = who.PlayerId, PlayerName = who.PlayerName, PlayerHead = who.PlayerHead,
        GuildId = who.GuildId, GuildName = who.GuildName, GuildShortName = who.GuildShortName, GuildIcon = who.GuildIcon,
    };

    [Due("ranks", Period = TimeSpan.SecondsPerDay)]
    public static void KeepRanks(Turn turn, long subject)
    {
        // The old ranks go first, or whoever has since fallen off a board would keep a stale one.
        turn.Db.DeleteAll<LastRank>();
        foreach (var board in turn.Tables.All<RankingDefine>())
        {
            foreach (var (index, standing) in StandingsOf(turn, board).Index())
            {
                turn.Save(new LastRank { PlayerId = standing.PlayerId, Board = board.id, Rank = index + 1 });
                if (board.id == (int)KCommonRankBoardTypePlayerBattlePower)
                    Portraits.Honour(turn, standing.PlayerId, index + 1);
            }
        }
    }

    /// <summary>The standings of such a board bear the ids of alliances.</summary>
    private static bool IsOfAlliances(RankingDefine board) => board.type == 2;

    /// <summary>Everybody with a score, the best first. Of equals, the older player leads.</summary>
    private static List<Standing> StandingsOf(Turn turn, RankingDefine board)
    {
        // Each query must yield the columns PlayerId and Score. A board id without a query here
        // has empty standings rather than an error.
        var scores = (CommonRankBoardType)board.id switch
        {
            KCommonRankBoardTypePlayerBattlePower => "select Id as PlayerId, Power as Score from players",
            KCommonRankBoardTypePlayerCastle => $"select PlayerId, Level as Score from buildings where Type = {Building.TownHall}",
            KCommonRankBoardTypePlayerKillCount => "select PlayerId, Kills as Score from records",
            KCommonRankBoardTypePlayerCollectResource => "select PlayerId, Gathered as Score from records",
            KCommonRankBoardTypeGuildBattlePower => OfAlliances("select AllianceId, Power as Score from players"),
            KCommonRankBoardTypeGuildKillCount =>
                OfAlliances("select AllianceId, Kills as Score from players p join records r on r.PlayerId = p.Id"),
            KCommonRankBoardTypeGuildFlagCount =>
                OfAlliances($"select AllianceId, 1 as Score from strongholds where Kind = {(int)EntityType.KEntityTypeGuildFlag}"),
            _ => null,
        };
        // A score of 0 keeps one off the board. The id as second key makes the order fixed, so
        // equal scores don't swap places between two pages.
        return scores == null ? [] : turn.Db.Query<Standing>($"select * from ({scores}) where Score > 0 order by Score desc, PlayerId");

        // Adds the members' scores up under their alliance: members of alliance 7 with 300 and 200
        // become one row with PlayerId 7 and Score 500.
        static string OfAlliances(string ofMembers) =>
            $"select AllianceId as PlayerId, sum(Score) as Score from ({ofMembers}) where AllianceId != 0 group by AllianceId";
    }

    private static RankInfo Describe(Turn turn, RankingDefine board, Standing standing, int rank)
    {
        // An alliance is shown through its leader, whose owner data also carries the guild's name
        // and icon.
        var who = Alliances.OwnerData(turn,
            turn.PlayerOf(IsOfAlliances(board) ? turn.Find<Alliance>(standing.PlayerId)!.LeaderId : standing.PlayerId));
        return new RankInfo
        {
            Rank = (uint)rank,
            LastRank = LastRankOf(turn, board, standing.PlayerId, rank),
            Score = (ulong)standing.Score,
            Misc = MiscOf(who),
        };
    }

    /// <summary>0 for one who was not on the board. Before the world's first midnight nobody has risen or fallen.</summary>
    private static uint LastRankOf(Turn turn, RankingDefine board, long playerId, int rank) => turn.Db.Table<LastRank>().FirstOrDefault() == null
        ? (uint)rank
        : (uint)turn.Db.ExecuteScalar<int>("select Rank from last_ranks where PlayerId = ? and Board = ?", playerId, board.id);

    /// <summary>
    /// The query fills the properties by column name, so they must be called what the aliases in
    /// the SQL are called.
    /// </summary>
    private sealed class Standing
    {
        public long PlayerId { get; set; }

        public long Score { get; set; }
    }
}

/// <summary>
/// One row for each standing on each board. Since PlayerId can be an alliance's id, it says who is
/// meant only together with Board.
/// </summary>
[Table("last_ranks")]
internal sealed class LastRank : PlayerRow
{
    public int Board { get; set; }

    public int Rank { get; set; }
}
