/*
 * Stores the first ten places of a contest once its counting is over, when Prizes calls Keep, and
 * hands all stored contests to clients on request. Each is kept as the serialized message, so it
 * shows the ranking as it stood then, whatever happens to the board later.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The final rankings of the contests for the strongest lord.</summary>
internal static class ContestHistory
{
    private const int Places = 10;

    public static void Keep(Turn turn, ActivityDefine row, ActivityRun run)
    {
        // The event's own board comes first if it has one. An event without boards would throw
        // here.
        var board = ActivityBoards.Of(turn.Tables, row).First();
        var record = new CommandHistoryRankboard
        {
            ActivityId = (uint)row.id,
            RankBoardId = (uint)board.Id,
            StartTime = (ulong)run.Begin,
            Data =
            {
                Scores.Page(turn, board.Id, 1, Places).Select((score, index) => new CommandRankInfo
                {
                    Rank = (uint)index + 1, Data = ActivityBoards.Describe(turn, board, score, index + 1),
                }),
            },
        };
        if (record.Data.Count > 0)
            turn.Save(new PastContest { Board = record.ToByteArray() });
    }

    [Handler]
    public static void Read(Turn turn, MsgCL2GSActivityCommandHistoryBordRequest request, MsgCL2GSActivityCommandHistoryBordReply reply) =>
        reply.Boards.Add(turn.Db.Table<PastContest>().Select(contest =>
        {
            var board = CommandHistoryRankboard.Parser.ParseFrom(contest.Board);
            // The row gets its id on insertion, after the bytes have been made, so the id is
            // filled in on reading.
            board.Id = (ulong)contest.Id;
            return board;
        }));
}

[Table("past_contests")]
internal sealed class PastContest
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    public byte[] Board { get; set; } = [];
}
