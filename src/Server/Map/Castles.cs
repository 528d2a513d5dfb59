using Google.Protobuf;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>Cities as entities of the map.</summary>
internal static class Castles
{
    private const int Spacing = 3 * Fog.TileSize;
    private const int PlotsInRow = 64;

    // A bit for each of the 5,000 ids of caves, and as many for villages.
    private const int VisitedWords = (5000 + 63) / 64;

    public static Entity Of(Turn turn, Player player) => turn.Db.Get<Entity>(player.CastleEntityId);

    /// <summary>Whether something has changed that others see of the city.</summary>
    public static bool LooksDifferent(Player before, Player after) =>
        (before.Name, before.Head, before.CampId, before.Power, before.AllianceId)
        != (after.Name, after.Head, after.CampId, after.Power, after.AllianceId);

    /// <summary>Gives a new city the first free plot of a lattice that begins a quarter of the way into the map.</summary>
    [NewPlayer(order: -1)]
    public static void Place(Turn turn, Player player)
    {
        // Later(world): a birth province's free ground.
        var taken = turn.Db.Table<Entity>().Where(entity => entity.Type == EntityType.KEntityTypeCastle).Select(entity => entity.Place).ToHashSet();
        var free = Plots(turn.Tables.Config).Where(plot => !taken.Contains(plot)).Take(1).ToArray();
        Refusal.Unless(free.Length > 0, ErrorCode.KEcloginCreatePlayerFailure);
        player.CastleEntityId = turn.Store(new Entity { Type = EntityType.KEntityTypeCastle, OwnerId = player.Id, Place = free[0], Level = 1 }).Id;
    }

    [Entry(EntryOrder.MapData)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
    [
        new MsgGS2CLMapDataNotice
        {
            Castle = new CastleData { EntityId = (ulong)player.CastleEntityId, Position = Of(turn, player).Place.ToWire(), Army = new() },
            CaveData = new MapCaveData { Bitmap = { new ulong[VisitedWords] } },
            VillageData = new MapVillageData { Bitmap = { new ulong[VisitedWords] } },
        },
    ];

    [Components(EntityType.KEntityTypeCastle)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity city)
    {
        var player = turn.PlayerOf(city.OwnerId);
        var looks = new CastleExtendData
        {
            BattlePower = (ulong)player.Power,
            CampId = (uint)player.CampId,
            InPeaceShield = Statuses.HasShield(turn, player),
        };

        // Later(army): the garrison with the tower's crew, and the burning wall.
        return
        [
            Alliances.OwnerData(turn, player).As(KEntityPropertyTypeOwner), new ArmyData().As(KEntityPropertyTypeArmy),
            new CityWallData().As(KEntityPropertyTypeCityWall), looks.As(KEntityPropertyTypeCastleExtendData),
            new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
        ];
    }

    private static IEnumerable<MapPoint> Plots(ConfigDefine config)
    {
        var left = (config.kingdomMapWidth * 1000L / 4) + (Fog.TileSize / 2);
        var bottom = (config.kingdomMapLength * 1000L / 4) + (Fog.TileSize / 2);
        return Enumerable.Range(0, PlotsInRow * PlotsInRow)
            .Select(plot => new MapPoint(left + (plot % PlotsInRow * Spacing), bottom + (plot / PlotsInRow * Spacing)));
    }
}
