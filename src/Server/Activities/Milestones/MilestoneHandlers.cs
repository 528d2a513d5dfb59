/*
 * Answers the client's requests for the list of chapters, the reward of one and its ranking of
 * alliances. Progress is only read here: Milestones adds the scores and closes chapters, and these
 * handlers look them up on the two boards whose ids derive from the chapter's own. List and Claim
 * share IsComplete, so a chapter is shown as complete by the same rule by which it pays.
 */
namespace Server;

/// <summary>What the monument shows, and its claims.</summary>
internal static class MilestoneHandlers
{
    private const int LongestList = 50;

    [Handler]
    public static void List(Turn turn, MsgCL2GSMileStoneInfoRequest request, MsgGS2CLMileStoneInfoReply reply)
    {
        var claims = turn.RowsOf<MilestoneClaim>(turn.Player);
        // Chapters that have been set aside have ids below zero and stay out. RowIn throws for an
        // id without a row in the table, so one such chapter would fail the whole list.
        foreach (var milestone in turn.Db.Table<Milestone>().Where(each => each.Id > 0).OrderBy(each => each.Id))
        {
            var row = milestone.RowIn(turn.Tables);
            reply.List.Add(new MileStonePlayerRewardInfo
            {
                MileStoneId = (uint)milestone.Id,
                EndTime = milestone.End,
                Value = (ulong)ValueOf(turn, milestone, row),
                MyValue = (ulong)Scores.Of(turn, milestone.PlayerBoard, turn.Player.Id),
                IsComplete = IsComplete(turn, milestone, row),
                IsGetReward = claims.Exists(claim => claim.Milestone == milestone.Id),
            });
        }
    }

    [Handler]
    public static void Claim(Turn turn, MsgCL2GSMileStoneGetRewardRequest request, MsgGS2CLMileStoneGetRewardReply reply)
    {
        reply.Ress = new ResourceSet();
        var milestone = turn.Find<Milestone>(request.MileStoneId) ?? throw new Refusal(ErrorCode.KEcmileStoneNotExist);
        var row = milestone.RowIn(turn.Tables);
        Refusal.Unless(Building.TownHallLevel(turn.Db, turn.Player.Id) >= turn.Tables.Config.milestone_getreward_lv,
            ErrorCode.KEcmileStoneCastleLevelLimit);
        // A goal can be met while the chapter still runs, but nothing is paid before its end, as
        // an alliance's rank can change until then.
        Refusal.Unless(milestone.IsOver && IsComplete(turn, milestone, row), ErrorCode.KEcmileStoneNotComplete);
        Refusal.Unless(!turn.RowsOf<MilestoneClaim>(turn.Player).Exists(claim => claim.Milestone == milestone.Id),
            ErrorCode.KEcmileStoneRewardIsGet);

        // The check above finds this row the next time, which is what limits the reward to one for
        // each player and chapter.
        turn.Save(new MilestoneClaim { PlayerId = turn.Player.Id, Milestone = milestone.Id });
        reply.Ress = turn.Grant(turn.Player, turn.Draw(row.reward)).ToSet();
    }

    [Handler]
    public static void Ranks(Turn turn, MsgCL2GSMileStoneRankListRequest request, MsgGS2CLMileStoneRankListReply reply)
    {
        reply.RankList = new MileStoneRankList();
        var milestone = turn.Find<Milestone>(request.MileStoneId) ?? throw new Refusal(ErrorCode.KEcmileStoneNotExist);
        // The entries carry no rank, so only their order from first place down tells it. Chapter 3
        // has its alliances on board 1,000,000,032.
        foreach (var place in Scores.Page(turn, milestone.AllianceBoard, 1, LongestList))
        {
            // One that has been disbanded keeps its place without a name.
            var alliance = Alliances.OwnerData(turn.Find<Alliance>(place.Owner));
            reply.RankList.List.Add(new MileStoneRankGuildInfo
            {
                GuildId = (ulong)place.Owner,
                GuildName = alliance.GuildName,
                GuildShortName = alliance.GuildShortName,
                GuildIcon = alliance.GuildIcon,
                Value = (ulong)place.Score,
            });
        }
    }

    /// <summary>What the goal is measured by, apart from the player's own share.</summary>
    private static long ValueOf(Turn turn, Milestone milestone, EvolutionMilestoneDefine row) => (MilestoneGoal)row.getRewardType switch
    {
        MilestoneGoal.BestAlliances or MilestoneGoal.Alliance => Scores.Of(turn, milestone.AllianceBoard, AllianceFor(turn, milestone)),
        _ => milestone.Value,
    };

    /// <summary>While a chapter runs the player sees where his alliance stands. It pays for the one that he has helped.</summary>
    private static long AllianceFor(Turn turn, Milestone milestone) =>
        milestone.IsOver ? AllianceShares.AllianceOf(turn, milestone.AllianceBoard, turn.Player) : turn.Player.AllianceId;

    /// <summary>
    /// The best alliances are judged by rank, not points: with a recordRank of 10, rank 10 is
    /// enough, but 11 is not, nor is 0, which is no place at all. A player's goal looks at his own
    /// score; the other goals compare what ValueOf gives with require.
    /// </summary>
    private static bool IsComplete(Turn turn, Milestone milestone, EvolutionMilestoneDefine row) => (MilestoneGoal)row.getRewardType switch
    {
        MilestoneGoal.Player => Scores.Of(turn, milestone.PlayerBoard, turn.Player.Id) >= row.require,
        MilestoneGoal.BestAlliances =>
            Scores.RankOf(turn, milestone.AllianceBoard, AllianceFor(turn, milestone)) is > 0 and var rank && rank <= row.recordRank,
        _ => ValueOf(turn, milestone, row) >= row.require,
    };
}
