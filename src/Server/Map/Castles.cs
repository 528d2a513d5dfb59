namespace Server;

/// <summary>Where cities stand on the map.</summary>
internal static class Castles
{
    private const int Spacing = 3 * Fog.TileSize;
    private const int PlotsInRow = 64;

    // A bit for each of the 5,000 ids of caves, and as many for villages.
    private const int VisitedWords = (5000 + 63) / 64;

    /// <summary>Gives a new city the first free plot of a lattice that begins a quarter of the way into the map.</summary>
    public static void Place(Turn turn, Player player)
    {
        var taken = turn.Db.Table<Player>().Select(other => (other.CastleX, other.CastleY)).ToHashSet();
        var free = Plots(turn.Tables.Config).Where(plot => !taken.Contains(plot)).Take(1).ToArray();
        Refusal.Unless(free.Length > 0, ErrorCode.KEcloginCreatePlayerFailure);
        (player.CastleX, player.CastleY) = free[0];
        player.CastleEntityId = Kingdom.TakeEntityId(turn.Db);
    }

    public static vector2d PositionOf(Player player) => new() { X = player.CastleX, Y = player.CastleY };

    public static MsgGS2CLMapDataNotice Notice(Player player) => new()
    {
        Castle = new CastleData { EntityId = (ulong)player.CastleEntityId, Position = PositionOf(player), Army = new() },
        CaveData = new MapCaveData { Bitmap = { new ulong[VisitedWords] } },
        VillageData = new MapVillageData { Bitmap = { new ulong[VisitedWords] } },
    };

    private static IEnumerable<(long X, long Y)> Plots(ConfigDefine config)
    {
        var left = (config.kingdomMapWidth * 1000L / 4) + (Fog.TileSize / 2);
        var bottom = (config.kingdomMapLength * 1000L / 4) + (Fog.TileSize / 2);
        return Enumerable.Range(0, PlotsInRow * PlotsInRow)
            .Select(plot => (left + (plot % PlotsInRow * Spacing), bottom + (plot / PlotsInRow * Spacing)));
    }
}
