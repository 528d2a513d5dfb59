using System.Buffers.Binary;
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The tiles of the map that a player has explored.</summary>
[Table("fog")]
internal sealed class Fog
{
    /// <summary>In thousandths of a client unit.</summary>
    public const int TileSize = 18000;

    private const int TilesInRow = 400;
    private const int ReachAtStart = 3;

    [PrimaryKey]
    public long PlayerId { get; set; }

    /// <summary>Bit x + 400 y, from the lowest bit of the first byte, is set for an open tile.</summary>
    public byte[] Open { get; set; } = new byte[TilesInRow * TilesInRow / 8];

    [NewPlayer]
    public static void OpenAroundCastle(Turn turn, Player player)
    {
        var castle = Castles.Of(turn, player);
        var fog = turn.Db.Find<Fog>(player.Id) ?? new Fog { PlayerId = player.Id };
        foreach (var y in Around(castle.Y))
        {
            foreach (var tile in Around(castle.X).Select(x => x + (TilesInRow * y)))
                fog.Open[tile / 8] |= (byte)(1 << (tile % 8));
        }

        turn.Db.InsertOrReplace(fog);
    }

    [Entry(EntryOrder.Fog)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var fog = turn.Db.Get<Fog>(player.Id);
        var words = fog.Open.Chunk(sizeof(ulong)).Select(word => BinaryPrimitives.ReadUInt64LittleEndian(word));
        return [new MsgGS2CLMapFogDataNotice { FogData = new MapFogData { Bitmap = { words } } }];
    }

    private static IEnumerable<int> Around(long position) =>
        Enumerable.Range((int)(position / TileSize) - ReachAtStart, (2 * ReachAtStart) + 1).Where(tile => tile is >= 0 and < TilesInRow);
}
