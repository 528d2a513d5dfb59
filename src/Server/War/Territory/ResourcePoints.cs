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
        var plots = Territory.ActivePlots(turn, alliance.Id).ToList();
        return [.. All(turn)
            .Where(point => plots.Exists(Plot.Around(point.Place).Overlaps) && Territory.At(turn, point.Place) == (alliance.Id, true))];
    }

    public static CurrencyType YieldOf(AllianceBuildingTypeDefine row) => March.Resources[row.gatherType - 1];

    public static long LastShareTime(Turn turn, Player player) =>
        Alliances.MemberOf(turn, player) is var member ? Math.Max(member.JoinTime, member.ShareTime) : 0;

    /// <summary>It stops growing after a day.</summary>
    public static Goods ShareOf(Turn turn, Player player)
    {
        var seconds = Math.Min(turn.Now - LastShareTime(turn, player), turn.Tables.Config.allianceResourcePersonTime * Hour);
        return new Goods(Of(turn, Alliances.Require(turn, player))
            .Select(point => new Good(GoodKind.Currency, (int)YieldOf(point.Row), point.Row.holdPersonSpeed * seconds / Hour))).Merged();
    }

    [Handler]
    public static void Collect(Turn turn, MsgCL2GSGetGuildResourceDotAwardRequest request, MsgGS2CLGetGuildResourceDotAwardReply reply)
    {
        var share = ShareOf(turn, turn.Player);
        Refusal.Unless(share.Entries.Count > 0 && Building.TownHallLevel(turn.Db,
            turn.Player.Id) >= turn.Tables.Config.allianceResourcePersonRequestLv, ErrorCode.KEcGeneralConditionsNotMet);
        turn.Grant(turn.Player, share);
        MemberBoards.Score(turn, turn.Player, member => member.ShareTime = turn.Now);
    }

    /// <summary>Hours for which the server was down are made up for.</summary>
    [Due("resource points", Period = Hour)]
    public static void Yield(Turn turn, long subject)
    {
        foreach (var alliance in Alliances.All(turn))
        {
            var hours = alliance.YieldTime == 0 ? 1 : (turn.Now - alliance.YieldTime) / Hour;
            alliance.YieldTime = turn.Now;
            turn.Keep(alliance);
            Of(turn, alliance)
                .ForEach(point => Depot.Add(turn, alliance, Depot.CounterpartOf(YieldOf(point.Row)), point.Row.holdAllianceSpeed * hours));
        }
    }

    [Components(EntityType.KEntityTypeGuildResource)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity point)
    {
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
