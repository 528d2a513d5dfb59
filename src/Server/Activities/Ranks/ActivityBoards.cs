/*
 * Derives the ranking boards of an event from the tables and answers clients' questions about
 * them. Of gives each board the id under which its scores are stored, so scoring, prizes and
 * lookups agree as long as they go through it. Query and QueryBatch both use Read, which finds a
 * board by id and builds one page together with the asker's own standing.
 */
namespace Server;

/// <summary>A board of an event.</summary>
/// <param name="Id">By which clients ask for it.</param>
/// <param name="Ranking">Its row of <see cref="RankingDefine"/>, to which the prizes belong.</param>
/// <param name="IsOfAlliances">Each member adds to the alliance's score.</param>
/// <param name="Stage">The only one that counts here.</param>
internal sealed record ActivityBoard(int Id, int Ranking, bool IsOfAlliances = false, ActivityStageDefine? Stage = null);

/// <summary>The boards of events.</summary>
internal static class ActivityBoards
{
    private const int PageSize = 50;

    /// <summary>
    /// A ranking of 0 means that there is no such board. Event 12 has board 12 for players and 122
    /// for alliances, while stages use their own ids, so these must not collide in the tables. The
    /// order matters too: ContestHistory takes the first board, and Prizes counts through the stage
    /// boards by position.
    /// </summary>
    public static IEnumerable<ActivityBoard> Of(ITables tables, ActivityDefine row)
    {
        if (row.rankid != 0)
            yield return new ActivityBoard(row.id, row.rankid);
        if (row.allianceleaderboard != 0)
            yield return new ActivityBoard((row.id * 10) + 2, row.allianceleaderboard, IsOfAlliances: true);
        foreach (var stage in Stages.All(tables, row).Where(stage => stage.rankid != 0))
            yield return new ActivityBoard(stage.id, stage.rankid, Stage: stage);
    }

    /// <summary>
    /// The caller must have set the board id and the start rank in the reply, since they are read
    /// from there.
    /// </summary>
    public static void Query(Turn turn, MsgGS2CLRankQueryRankBoardReply reply)
    {
        var page = Read(turn, reply.RankBoardId, reply.StartRank);
        reply.Infos.Add(page.Infos);
        (reply.SelfRank, reply.SelfLastRank, reply.SelfScore) = (page.SelfRank, page.SelfLastRank, page.SelfScore);
    }

    [Handler]
    public static void QueryBatch(Turn turn, MsgCL2GSRankQueryBatchRankBoardRequest request, MsgCL2GSRankQueryBatchRankBoardReply reply)
    {
        const int MostBoards = 10;
        reply.Type = request.Type;
        Refusal.Unless(request.Type == RankBoardType.KRankBoardTypeActivity && request.RankBoardId.Count <= MostBoards,
            ErrorCode.KEcrankNoExistRankBoard);
        // One unknown id refuses the whole batch.
        reply.Infos.Add(request.RankBoardId.Select(id => Read(turn, id, 1)));
    }

    /// <summary>The player's ranks in the stages of a contest, and then in all of it.</summary>
    [Handler]
    public static void OwnRanks(Turn turn, MsgCL2GSQueryCommandRanksRequest request, MsgCL2GSQueryCommandRanksRequestReply reply)
    {
        reply.ActivityId = request.ActivityId;
        var row = ActivityRun.Asked(turn, request.ActivityId).Row;
        // A board without a stage gets the largest number in place of a stageid, which puts it
        // last.
        reply.Rank.Add(Of(turn.Tables, row).OrderBy(board => board.Stage?.stageid ?? int.MaxValue)
            .Select(board => (uint)Scores.RankOf(turn, board.Id, turn.Player.Id)));
    }

    private static RankBatchRankBoards Read(Turn turn, uint boardId, uint startRank)
    {
        var board = turn.Tables.All<ActivityDefine>().SelectMany(row => Of(turn.Tables, row)).FirstOrDefault(each => each.Id == boardId)
            ?? throw new Refusal(ErrorCode.KEcrankNoExistRankBoard);
        var limit = turn.Tables.Get<RankingDefine>(board.Ranking).showLimit;
        // A start rank of 0 becomes 1, and one past the limit becomes limit + 1, which leaves a
        // page of no rows. With a limit of 100, a start at 80 gives the 21 rows from 80 to 100.
        var first = Math.Clamp(startRank, 1, limit + 1L);
        var own = board.IsOfAlliances ? turn.Player.AllianceId : turn.Player.Id;
        return new RankBatchRankBoards
        {
            Type = RankBoardType.KRankBoardTypeActivity,
            RankBoardId = boardId,
            Infos = { Scores.Page(turn, boardId, first, (int)Math.Min(PageSize, limit + 1 - first))
                .Select((score, index) => Describe(turn, board, score, first + index)) },
            SelfRank = (uint)Scores.RankOf(turn, boardId, own),
            SelfLastRank = (uint)(Scores.Find(turn, boardId, own)?.LastRank ?? 0),
            SelfScore = (ulong)Scores.Of(turn, boardId, own),
        };
    }

    public static RankInfo Describe(Turn turn, ActivityBoard board, BoardScore score, long rank) => new()
    {
        Rank = (uint)rank,
        LastRank = (uint)score.LastRank,
        Score = (ulong)score.Score,
        UpdateTime = score.Time,
        Misc = Boards.MiscOf(board.IsOfAlliances
            ? Alliances.OwnerData(turn.Find<Alliance>(score.Owner)) : Alliances.OwnerData(turn, turn.PlayerOf(score.Owner))),
    };
}
