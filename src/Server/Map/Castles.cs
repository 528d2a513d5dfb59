using Google.Protobuf;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>Cities as entities of the map.</summary>
internal static class Castles
{
    private const int Spacing = BirthPlots.Spacing * 1000;

    /// <summary>In client units: the free ground that a new city gets, with room for its first mines, and what of that is without forest.</summary>
    private const float RoomAtBirth = 24, ClearingAtBirth = 8;

    public static Entity Of(Turn turn, Player player) => turn.Find<Entity>(player.CastleEntityId)!;

    /// <summary>Whether something has changed that others see of the city.</summary>
    public static bool LooksDifferent(Player before, Player after) =>
        (before.Name, before.Head, before.CampId, before.Power, before.AllianceId)
        != (after.Name, after.Head, after.CampId, after.Power, after.AllianceId);

    [NewPlayer(order: -1)]
    public static void Place(Turn turn, Player player) => player.CastleEntityId =
        turn.Save(new Entity { Type = EntityType.KEntityTypeCastle, OwnerId = player.Id, Place = FreePlot(turn), Level = 1 }).Id;

    /// <summary>
    /// Finds another place for each saved city that the land has put into water or mountains. One that stands where no way leads stays.
    /// </summary>
    public static void MoveStranded(Turn turn)
    {
        foreach (var city in All(turn).Where(city => !Land.Of(turn).IsFree(city.Place, 0)))
        {
            var lord = turn.PlayerOf(city.OwnerId);
            if (Land.Of(turn).IsDry(city.Place, 0))
                Relocation.HelpAway(turn, lord);
            else
                Displace(turn, lord);
        }
    }

    /// <summary>Moves a city to the next free plot.</summary>
    public static MapPoint Displace(Turn turn, Player player) => Move(turn, player, FreePlot(turn));

    [Gm("wilderness", "the city moves far from all others, onto land where nothing stands or comes; the client learns it at its next entry")]
    public static void Seclude(Turn turn, Player player, GmWords words)
    {
        const long Apart = 250_000, Room = 45_000;
        Kingdom.LayBare(turn);
        var place = FreePlot(turn, Apart, plot => turn.Db.ExecuteScalar<int>(
            "select count(*) from entities e where MinX between ? and ? and MinY between ? and ? and not exists (select 1 from wilds w where w.Id = e.Id)",
            plot.X - Room, plot.X + Room, plot.Y - Room, plot.Y + Room) == 0);
        Move(turn, player, place);
        Wilds.ClearAround(turn, place, Room);
    }

    /// <summary>
    /// Opens the fog at the new place. Its guests stay behind and go home, like those who besiege it or are on their way to it
    /// (<see cref="Marches.TurnBack"/>); its own marches head for the new place.
    /// </summary>
    public static MapPoint Move(Turn turn, Player player, MapPoint place)
    {
        var city = Of(turn, player);
        Battles.Withdraw(turn, city);
        Hosts.Empty(turn, city);
        Rallies.CallOffAllOf(turn, player);
        city.Place = place;
        turn.Save(city);
        Fog.OpenAroundCastle(turn, player);
        foreach (var march in Approaches.To(turn, city).Concat(Approaches.AttackersOf(turn, city)).Select(mover => mover.Id).Distinct()
            .Select(turn.Find<March>).OfType<March>())
            Marches.TurnBack(turn, march);

        Rallies.OnTargetMoved(turn, city);
        if (player.AllianceId != 0)
            turn.PushToAlliance(player.AllianceId, AllianceLooks.MemberNews(turn, GuildOpType.KGuildOpCastleChangePos, player));

        return place;
    }

    [Entry(EntryOrder.MapData)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
    [
        new MsgGS2CLMapDataNotice
        {
            Castle = new CastleData { EntityId = (ulong)player.CastleEntityId, Position = Of(turn, player).Place.ToWire(), Army = new() },
            CaveData = new MapCaveData { Bitmap = { Discoveries.VisitedBits(turn, player, Discoveries.FirstCave) } },
            VillageData = new MapVillageData { Bitmap = { Discoveries.VisitedBits(turn, player, Discoveries.FirstVillage) } },
        },
    ];

    [Components(EntityType.KEntityTypeCastle)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity city)
    {
        var player = turn.PlayerOf(city.OwnerId);
        var looks = new CastleExtendData
        {
            BattlePower = (ulong)player.Power,
            KillCount = (ulong)Records.Of(turn, player).Kills,
            CampId = (uint)player.CampId,
            InPeaceShield = Statuses.HasShield(turn, player),
        };

        return
        [
            Alliances.OwnerData(turn, player).As(KEntityPropertyTypeOwner), Garrison.Describe(turn, player).As(KEntityPropertyTypeArmy),
            Walls.Describe(turn, player).As(KEntityPropertyTypeCityWall), looks.As(KEntityPropertyTypeCastleExtendData),
            new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
        ];
    }

    private static List<Entity> All(Turn turn) =>
        turn.Query<Entity>("select * from entities where Type = ?", EntityType.KEntityTypeCastle);

    /// <summary>The nearest plot to the first city's that is open ground of a birth province and has no city near it.</summary>
    private static MapPoint FreePlot(Turn turn, long apart = Spacing, Predicate<MapPoint>? suits = null)
    {
        var land = Land.Of(turn);
        var cities = turn.Db.Query<Entity>("select X, Y from entities where Type = ?", EntityType.KEntityTypeCastle);
        var free = BirthPlots.All.Select(plot => new MapPoint(plot.X * 1000L, plot.Y * 1000L))
            .Where(plot => cities.TrueForAll(city => city.Place.DistanceTo(plot) >= apart) && land.IsInBirthProvince(plot)
            && land.IsFree(plot, RoomAtBirth) && land.IsClearing(plot, ClearingAtBirth)
            && suits?.Invoke(plot) != false).Take(1).ToArray();
        Refusal.Unless(free.Length > 0, ErrorCode.KEcnoFreeGs);
        Wilds.ClearAround(turn, free[0], FreeGround.FromCity);
        return free[0];
    }
}
