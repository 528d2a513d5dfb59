/*
 * Finds the resource points that an alliance holds and turns them into income for its depot and
 * its members. Yield pays the depot on an hourly schedule and books each human member's share up
 * to that moment. The private ShareOf adds what has accrued since the booking, and PayOut grants
 * the sum and clears it. Booked and BookedTime have to change together, or the same seconds count
 * twice or not at all.
 */
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>A resource point on an alliance's land yields into its depot, and a share to each member.</summary>
internal static class ResourcePoints
{
    private const long Hour = TimeSpan.SecondsPerHour;

    public static IEnumerable<(long Id, MapPoint Place, AllianceBuildingTypeDefine Row)> All(Turn turn) =>
        turn.Tables.All<AllianceResourceDefine>()
            .Select(point => ((long)point.id, Landmarks.PlaceOf(turn, point.id), turn.Tables.Get<AllianceBuildingTypeDefine>(point.type)));

    public static List<(long Id, MapPoint Place, AllianceBuildingTypeDefine Row)> Of(Turn turn, Alliance alliance)
    {
        // Squares of two alliances can overlap while a cell has one claimant, so Territory.At
        // decides whose a point is. The plot test spares that lookup for points outside the
        // alliance's squares.
        var plots = Territory.ActivePlots(turn, alliance.Id).ToList();
        return [.. All(turn)
            .Where(point => plots.Exists(Plot.Around(point.Place).Overlaps) && Territory.At(turn, point.Place) == (alliance.Id, true))];
    }

    /// <summary>
    /// The gatherType counts from 1: a row with 1 yields March.Resources[0].
    /// </summary>
    public static CurrencyType YieldOf(AllianceBuildingTypeDefine row) => March.Resources[row.gatherType - 1];

    /// <summary>
    /// The later of joining and the last payout, so a newcomer gets nothing for the time before he
    /// joined.
    /// </summary>
    public static long LastShareTime(Turn turn, Player player) =>
        Alliances.MemberOf(turn, player) is var member ? Math.Max(member.JoinTime, member.ShareTime) : 0;

    /// <summary>What is booked, and what the points that are held now have brought since. It stops growing after a day.</summary>
    public static Goods ShareOf(Turn turn, Player player) => ShareOf(turn, player, Of(turn, Alliances.Require(turn, player)));

    [Handler]
    public static void Collect(Turn turn, MsgCL2GSGetGuildResourceDotAwardRequest request, MsgGS2CLGetGuildResourceDotAwardReply reply)
    {
        // PayOut returns nothing for a small city and for an empty share alike; checking the size
        // here gives each its own error.
        Refusal.Unless(IsLargeEnough(turn, turn.Player), ErrorCode.KEccityLowCastleLevel);
        Refusal.Unless(PayOut(turn, turn.Player).Entries.Count > 0, ErrorCode.KEccollectResourceIsZero);
    }

    /// <summary>The share that the player has got; nothing for a city that is too small to collect it.</summary>
    public static Goods PayOut(Turn turn, Player player)
    {
        if (!IsLargeEnough(turn, player))
            return Goods.None;

        // Worked out before the member's times move to now; after the reset it would be empty.
        var share = turn.Grant(player, ShareOf(turn, player));
        MemberBoards.Score(turn, player, member => (member.ShareTime, member.BookedTime, member.Booked) = (turn.Now, turn.Now, []));
        return share;
    }

    /// <summary>Hours for which the server was down are made up for.</summary>
    [Due("resource points", Period = Hour)]
    public static void Yield(Turn turn, long subject)
    {
        foreach (var alliance in Alliances.All(turn))
        {
            // The first run counts as one hour. Later, 10,800 seconds since the last yield make 3
            // hours.
            var hours = alliance.YieldTime == 0 ? 1 : (turn.Now - alliance.YieldTime) / Hour;
            alliance.YieldTime = turn.Now;
            turn.Save(alliance);
            var points = Of(turn, alliance);
            points.ForEach(point => Depot.Add(turn, alliance, Depot.CounterpartOf(YieldOf(point.Row)), point.Row.holdAllianceSpeed * hours));

            // Points change hands, so a share grows by what was held in each hour.
            foreach (var player in Alliances.MembersOf(turn, alliance).Where(player => !ComputerPlayers.Includes(turn, player)))
            {
                var share = ShareOf(turn, player, points).ToBytes();
                MemberBoards.Score(turn, player, member => (member.BookedTime, member.Booked) = (turn.Now, share));
            }
        }
    }

    private static bool IsLargeEnough(Turn turn, Player player) =>
        Building.TownHallLevel(turn.Db, player.Id) >= turn.Tables.Config.allianceResourcePersonRequestLv;

    /// <summary>
    /// Counts from the later of the last payout and the last booking, up to now or the cap of
    /// allianceResourcePersonTime hours after the payout. With a payout at 0, a booking at 3,600,
    /// now 5,400 and a cap of 24 hours, 1,800 seconds remain, and a holdPersonSpeed of 100 adds 50.
    /// Past the cap only the booked goods are left.
    /// </summary>
    private static Goods ShareOf(Turn turn, Player player, List<(long Id, MapPoint Place, AllianceBuildingTypeDefine Row)> points)
    {
        var (member, last) = (Alliances.MemberOf(turn, player), LastShareTime(turn, player));
        var end = Math.Min(turn.Now, last + (turn.Tables.Config.allianceResourcePersonTime * Hour));
        var seconds = Math.Max(0, end - Math.Max(last, member.BookedTime));
        return (Goods.FromBytes(member.Booked) + new Goods(points.Where(_ => seconds > 0)
            .Select(point => new Good(GoodKind.Currency, (int)YieldOf(point.Row), point.Row.holdPersonSpeed * seconds / Hour)))).Merged();
    }

    [Components(EntityType.KEntityTypeGuildResource)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity point)
    {
        // Unheld holy ground gives holder 0 with isActive true, so the holder is tested first
        // below.
        var (holder, isActive) = Territory.At(turn, point.Place);
        var owner = Alliances.OwnerData(turn.Find<Alliance>(holder));
        var data = new GuildResourceDotData
        {
            ConfigId = (uint)point.ConfigId,
            Position = point.Place.ToWire(),
            GuildId = owner.GuildId,
            GuildShortName = owner.GuildShortName,
            Active = holder == 0 ? MapBuildingActive.KMapBuildingActiveNone : isActive
                ? MapBuildingActive.KMapBuildingActive : MapBuildingActive.KMapBuildingActiveNot,
        };
        return [owner.As(KEntityPropertyTypeOwner), data.As(KEntityPropertyTypeGuildResourceDot)];
    }
}
