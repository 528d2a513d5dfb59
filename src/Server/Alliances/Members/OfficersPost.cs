using static Protomsg.MailType;

namespace Server;

/// <summary>What an alliance tells its members each midnight: who has given most to its research, and on Mondays who stays away.</summary>
internal static class OfficersPost
{
    /// <summary>The types of <see cref="AllianceDonateRankingDefine"/>. Their negatives are the boards of the donors' shares.</summary>
    private const int OfDay = 1, OfWeek = 2;

    private const long LongestAbsence = 7;

    /// <summary>The best donors are thanked with goods, by their rank.</summary>
    public static void ThankForDay(Turn turn) =>
        Thank(turn, KMailGuildRankDayAward, OfDay, turn.Tables.Config.AllianceDailyUpperLimit);

    public static void ThankForWeek(Turn turn) =>
        Thank(turn, KMailGuildRankdSeasonAward, OfWeek, turn.Tables.Config.AllianceWeeklyUpperLimit);

    /// <summary>Who leaves is thanked all the same, if he has given enough.</summary>
    [LeavesAlliance]
    public static void OnLeaving(Turn turn, Player player)
    {
        Book(turn, player, OfDay);
        Book(turn, player, OfWeek);
    }

    /// <summary>
    /// Only who may remove members hears of the others who have not been here for a week. Computer players are always here.
    /// </summary>
    public static void ReportAbsent(Turn turn)
    {
        var today = turn.Now / TimeSpan.SecondsPerDay;
        foreach (var members in Alliances.All(turn).Select(alliance => Alliances.MembersOf(turn, alliance)))
        {
            var absent =
            (
                from member in members
                let last = turn.Find<LastAttendance>(member.Id)
                where last != null && today - last.Day > LongestAbsence
                select (member.Id, Entry: new InactiveData
                {
                    Player = Alliances.Signature(member), LastLoginTime = last.Day * TimeSpan.SecondsPerDay,
                })
            ).ToList();
            foreach (var officer in members.Where(member => Alliances.May(turn, member, GuildRoot.removeMember)))
            {
                var others = absent.Where(member => member.Id != officer.Id).Select(member => member.Entry).ToList();
                if (others.Count > 0)
                    Post.Send(turn, officer, KMailGuildInactive, new GuildInactiveContent { Data = { others } });
            }
        }
    }

    private static void Thank(Turn turn, MailType mail, int period, int limit)
    {
        var bands = turn.Tables.All<AllianceDonateRankingDefine>().Where(band => band.type == period).ToList();
        Alliances.All(turn).SelectMany(alliance => Alliances.MembersOf(turn, alliance)).ToList().ForEach(member => Book(turn, member, period));
        foreach (var donors in AllianceShares.On(turn, -period).GroupBy(donor => donor.AllianceId))
        {
            var best = donors.Select(donor => (Player: turn.PlayerOf(donor.PlayerId), Score: Math.Min(donor.Points, limit)))
                .OrderByDescending(donor => donor.Score).Take(bands[^1].targetMax).ToList();
            var news = new GuildRankAwardContent
            {
                RankList = { best.Select((donor, index) =>
                    new PlayerGuildRank { Name = donor.Player.Name, Rank = (uint)index + 1, Value = (ulong)donor.Score }) },
            };
            foreach (var (index, (player, _)) in best.Index())
                Post.Send(turn, player, mail, news, turn.Draw(bands.Find(band => index < band.targetMax)!.itemPackage));
        }

        AllianceShares.Clear(turn, -period);
    }

    /// <summary>Only once in a period: the member leaves, or begins anew.</summary>
    private static void Book(Turn turn, Player player, int period)
    {
        var member = Alliances.MemberOf(turn, player);
        if ((period == OfDay ? member.DonatedToday : member.Donated) is > 0 and var points)
            AllianceShares.Keep(turn, -period, player, points);
    }
}
