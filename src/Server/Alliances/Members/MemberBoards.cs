/*
 * Answers the ranking queries of an alliance and starts its days and weeks. Score is the way in
 * for other code to raise a member's counter, and Query reads the counters back, together with
 * power and kills. BeginDay runs daily, clears the day's donations and, once a new Monday has
 * passed, the weekly counters.
 */
using static Protomsg.CommonRankBoardType;

namespace Server;

/// <summary>The six rankings inside an alliance. Four of them count what members have done since Monday.</summary>
internal static class MemberBoards
{
    private const long Week = 7 * TimeSpan.SecondsPerDay;

    /// <summary>The epoch is a Thursday.</summary>
    private const long FirstMonday = 4 * TimeSpan.SecondsPerDay;

    public static void Score(Turn turn, Player player, Action<Member> add)
    {
        var member = Alliances.MemberOf(turn, player);
        add(member);
        turn.Save(member);
    }

    [Handler]
    public static void Query(Turn turn, MsgCL2GSGuildQueryMemberRankBoardRequest request, MsgGS2CLGuildQueryMemberRankBoardReply reply)
    {
        reply.Type = request.Type;
        // An unknown type is refused here, before the alliance is looked up.
        Func<Player, long> scoreOf = request.Type switch
        {
            KCommonRankBoardTypeGuildPlayerBattlePower => player => player.Power,
            KCommonRankBoardTypeGuildPlayerKillCount => player => Records.Of(turn, player).Kills,
            KCommonRankBoardTypeGuildScience => player => OfficersPost.DonatedThisWeek(turn, player),
            KCommonRankBoardTypeGuildBuild => player => Alliances.MemberOf(turn, player).Built,
            KCommonRankBoardTypeGuildHelp => player => Alliances.MemberOf(turn, player).Helped,
            KCommonRankBoardTypeGuildSupport => player => Alliances.MemberOf(turn, player).Supplied,
            _ => throw new Refusal(ErrorCode.KEcrankNoExistRankBoard),
        };
        var members = Alliances.MembersOf(turn, Alliances.Require(turn, turn.Player));
        // The entries keep the order of MembersOf and are not sorted by score. Each type gets the
        // coming Monday as its end, even power and kills, which BeginDay does not reset.
        reply.Board = new GuildMemberRankBoard
        {
            Type = request.Type,
            SeasonEndTime = WeekStart(turn.Now) + Week,
            Infos = { members.Select(player => new MemberRankInfo { PlayerId = (ulong)player.Id, Score = scoreOf(player) }) },
        };
    }

    /// <summary>Looks each day, since a server that was down on Monday still has to begin the week.</summary>
    [Due("member boards", Period = TimeSpan.SecondsPerDay)]
    public static void BeginDay(Turn turn, long subject)
    {
        // Comes before the reset, while DonatedToday still holds the day's sums.
        OfficersPost.ThankForDay(turn);
        turn.Db.Execute("update members set DonatedToday = 0");
        // Comparing with StartTime spares a young kingdom a reset for a week it only joined
        // midway: one started on a Wednesday waits for the next Monday.
        if (WeekStart(turn.Now) <= Math.Max(Kingdom.Of(turn).WeekStart, Kingdom.Of(turn).StartTime))
            return;

        // Recording the week makes the following days return above, so the steps below run once a
        // week. They report before the counters are cleared.
        Kingdom.Change(turn, kingdom => kingdom.WeekStart = WeekStart(turn.Now));
        OfficersPost.ThankForWeek(turn);
        OfficersPost.ReportAbsent(turn);
        turn.Db.Execute("update members set Donated = 0, Built = 0, Helped = 0, Supplied = 0");
    }

    /// <summary>
    /// Goes back to the latest Monday. For day 10 after the epoch, (10 - 4) % 7 = 6, which gives
    /// day 4; day 11 gives itself.
    /// </summary>
    private static long WeekStart(long time) => time - ((time - FirstMonday) % Week);
}
