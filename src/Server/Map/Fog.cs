using System.Buffers.Binary;
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The tiles of the map that a player has explored. A tile's index is x + 400 y.</summary>
[Table("fog")]
internal sealed class Fog
{
    /// <summary>In thousandths of a client unit.</summary>
    public const int TileSize = 18000;

    public const int TilesInRow = 400, TileCount = TilesInRow * TilesInRow;

    private const int ReachAtStart = 3, TroopSight = 1;

    [PrimaryKey]
    public long PlayerId { get; set; }

    /// <summary>A bit for each tile, from the lowest of the first byte, set where it is open.</summary>
    [Column("Open")]
    public byte[] Bits { get; set; } = new byte[TileCount / 8];

    public bool IsAllClear => !Bits.AsSpan().ContainsAnyExcept(byte.MaxValue);

    /// <summary>Keep it to test many tiles.</summary>
    public static Fog Of(Turn turn, Player player) => turn.Db.Find<Fog>(player.Id) ?? new Fog { PlayerId = player.Id };

    /// <summary>-1 beyond the map.</summary>
    public static int TileAt(MapPoint place) =>
        place.X < 0 || place.Y < 0 ? -1 : Square(place.X / TileSize, place.Y / TileSize, 1).FirstOrDefault(-1);

    public static MapPoint MiddleOf(int tile) =>
        new((tile % TilesInRow * TileSize) + (TileSize / 2), (tile / TilesInRow * TileSize) + (TileSize / 2));

    /// <summary>The block that holds a tile when the map is cut into blocks of that side: what one trip of a scout clears.</summary>
    public static IEnumerable<int> BlockOf(int tile, int side) =>
        Square(tile % TilesInRow / side * side, tile / TilesInRow / side * side, side);

    /// <summary>The tiles that lie no more than so many from that of a place.</summary>
    public static IEnumerable<int> Around(MapPoint place, int reach) =>
        Square((place.X / TileSize) - reach, (place.Y / TileSize) - reach, (2 * reach) + 1);

    /// <summary>Whether it has been explored for good.</summary>
    public static bool IsOpen(Turn turn, Player player, MapPoint place) => Of(turn, player).IsOpen(TileAt(place));

    /// <summary>What the player sees he may give orders on: his marches and caravans hold the tiles around them open.</summary>
    public static bool IsInSight(Turn turn, Player player, MapPoint place) => IsOpen(turn, player, place)
        || MapViews.OwnedBy(turn, player).Exists(own => own.Type is EntityType.KEntityTypeMarch or EntityType.KEntityTypeTransport
            && Around(own.PlaceAt(turn), TroopSight).Contains(TileAt(place)));

    /// <summary>Opens tiles and tells the player. Indices beyond the map are passed over.</summary>
    /// <param name="turn">The turn.</param>
    /// <param name="player">Whose fog it is.</param>
    /// <param name="tiles">Open ones may be among them.</param>
    /// <param name="isUnreachable">The notice says that fog has lifted where no scout can go.</param>
    /// <returns>Those that were fogged.</returns>
    public static List<int> Open(Turn turn, Player player, IEnumerable<int> tiles, bool isUnreachable = false)
    {
        var fog = Of(turn, player);
        var opened = fog.Clear(turn, tiles);
        if (opened.Count == 0)
            return opened;

        var notice = new MsgGS2CLClearMapFogNotice { AllClear = fog.IsAllClear, UnreachableClear = isUnreachable };
        notice.ClearFogIndex.AddRange(notice.AllClear ? [] : opened.Select(tile => (uint)tile));
        turn.Push(player, notice);
        return opened;
    }

    [NewPlayer]
    public static void OpenAroundCastle(Turn turn, Player player) => Open(turn, player, AroundCastle(turn, player, ReachAtStart, 0, 0));

    [Entry(EntryOrder.Fog)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var fog = Of(turn, player);
        var words = fog.IsAllClear ? [] : fog.Bits.Chunk(sizeof(ulong)).Select(word => BinaryPrimitives.ReadUInt64LittleEndian(word));
        return [new MsgGS2CLMapFogDataNotice { FogData = new MapFogData { AllClear = fog.IsAllClear, Bitmap = { words } } }];
    }

    [Gm("clearfog [REACH] [DX] [DY]", "opens all fog, or so many tiles around the one that lies DX and DY tiles from the city")]
    public static void ClearFog(Turn turn, Player player, GmWords words) => Open(turn, player, AroundCastle(turn, player,
        words.Number(0, 0, TilesInRow, fallback: TilesInRow), words.Number(1, -TilesInRow, TilesInRow, fallback: 0),
        words.Number(2, -TilesInRow, TilesInRow, fallback: 0)));

    /// <summary>Nothing beyond the map is open.</summary>
    public bool IsOpen(int tile) => tile is >= 0 and < TileCount && (Bits[tile / 8] & (1 << (tile % 8))) != 0;

    private static IEnumerable<int> AroundCastle(Turn turn, Player player, int reach, int dx, int dy)
    {
        var castle = Castles.Of(turn, player);
        return Around(new MapPoint(castle.X + (dx * (long)TileSize), castle.Y + (dy * (long)TileSize)), reach);
    }

    private static IEnumerable<int> Square(long left, long bottom, int side) =>
        from y in Enumerable.Range((int)bottom, side)
        where y is >= 0 and < TilesInRow
        from x in Enumerable.Range((int)left, side)
        where x is >= 0 and < TilesInRow
        select x + (TilesInRow * y);

    private List<int> Clear(Turn turn, IEnumerable<int> tiles)
    {
        var opened = tiles.Where(tile => tile is >= 0 and < TileCount && !IsOpen(tile)).Distinct().ToList();
        foreach (var tile in opened)
            Bits[tile / 8] |= (byte)(1 << (tile % 8));
        if (opened.Count > 0)
            turn.Save(this);
        return opened;
    }
}
