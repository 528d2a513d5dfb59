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

    /// <summary>Also what a member had given before he left and came back.</summary>
    public static long DonatedThisWeek(Turn turn, Player player) =>
        Alliances.MemberOf(turn, player).Donated + AllianceShares.PointsOf(turn, -OfWeek, player);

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

        // A member gets the prize of the place that he sees, where only members have one. Who has left keeps his, and takes nobody's.
        var places = AllianceShares.On(turn, -period).GroupBy(donor => donor.AllianceId).SelectMany(donors =>
        {
            var all = donors.OrderByDescending(donor => donor.Points).ToList();
            var members = all.FindAll(donor => turn.PlayerOf(donor.PlayerId).AllianceId == donor.AllianceId);
            return all.Select((donor, index) => members.IndexOf(donor) is >= 0 and var shown
                ? (donor.PlayerId, Index: shown, Ranking: members)
                : (donor.PlayerId, Index: index, Ranking: all));
        });

        // Nobody gets two prizes for having been in several alliances.
        foreach (var best in places.GroupBy(place => place.PlayerId).Select(own => own.MinBy(place => place.Index)))
        {
            if (bands.Find(band => best.Index < band.targetMax) is not { } band)
                continue;

            var news = new GuildRankAwardContent
            {
                RankList = { best.Ranking.Take(bands[^1].targetMax).Select((donor, index) => new PlayerGuildRank
                    { Name = turn.PlayerOf(donor.PlayerId).Name, Rank = (uint)index + 1, Value = (ulong)Math.Min(donor.Points, limit) }) },
            };
            Post.Send(turn, turn.PlayerOf(best.PlayerId), mail, news, turn.Draw(band.itemPackage));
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
