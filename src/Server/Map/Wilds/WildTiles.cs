/*
 * Stocks square tiles of the map with barbarian forts, bands and mines as views or places come
 * near them. Positions become a range of tiles, and each tile is topped up to fixed counts, at
 * most once per RefillSeconds. A saved WildTile row holds the time and number of fillings, and
 * that number also feeds the dice.
 */
using SQLite;

namespace Server;

/// <summary>Fills a tile of the world when it is first viewed, from the world's seed, and again with what it has lost since.</summary>
internal static class WildTiles
{
    private const long Side = MapTiles.TileWidth * 1000, RefillSeconds = 5 * TimeSpan.SecondsPerMinute;
    private const int BandCount = 20, MineCount = 26, FortCount = 1;

    /// <summary>The kinds of mine, each as often as it is to occur.</summary>
    private static readonly int[] s_mineTypes = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 4, 4, 5];

    public static void Fill(Turn turn, MapView view)
    {
        if (view.Level == 0)
            FillAround(turn, view.Centre, ViewRules.Reach);
    }

    /// <summary>Every tile that a square around the place touches.</summary>
    public static void FillAround(Turn turn, MapPoint place, long reach)
    {
        if (!turn.World.Options.IsPopulated || Kingdom.Of(turn).IsBare)
            return;

        for (var y = TileOf(place.Y - reach); y <= TileOf(place.Y + reach); y++)
        {
            for (var x = TileOf(place.X - reach); x <= TileOf(place.X + reach); x++)
                FillTile(turn, x, y);
        }
    }

    /// <summary>
    /// Positions off the map fall to the border tile, so a square over the edge names no missing
    /// tile.
    /// </summary>
    private static int TileOf(long position) => (int)Math.Clamp(position / Side, 0, MapTiles.WorldWidth - 1);

    private static void FillTile(Turn turn, int x, int y)
    {
        var id = x + (y * MapTiles.WorldWidth);
        var tile = turn.Db.Find<WildTile>(id) ?? new WildTile { Id = id };
        if (tile.Fillings > 0 && turn.Now < tile.FilledAt + RefillSeconds)
            return;

        (tile.FilledAt, tile.Fillings) = (turn.Now, tile.Fillings + 1);
        turn.Save(tile);

        // The filling's number sits above the tile's id, so each refill draws anew. Adding or
        // moving a draw below changes all that follow.
        var dice = new Random(Turn.Mix(Kingdom.Of(turn).Seed, ((long)tile.Fillings << 32) | (uint)id));
        var middle = new MapPoint((x * Side) + (Side / 2), (y * Side) + (Side / 2));
        // One count beforehand is enough, as each Keep has its own type. The shared ground
        // remembers places it gave, which keeps the three kinds apart.
        var (present, ground) = (Wilds.Around(turn, middle, Side / 2), new FreeGround(turn, dice, middle, Side / 2));
        Keep(EntityType.KEntityTypeBarbarianFort, FortCount, (place, zone) => Monster(Barbarians.Forts + LevelIn(zone, 1, 2, 4), place));
        Keep(EntityType.KEntityTypeBarbarians, BandCount,
            (place, _) => Monster(Barbarians.Bands + Barbarians.DrawLevel(turn, dice, place), place));
        Keep(EntityType.KEntityTypeCollect, MineCount, (place, zone) =>
        {
            // Two tosses add 0, 1 or 2 to the lowest level, with odds 1:2:1.
            var id = Mines.RowId(s_mineTypes[dice.Next(s_mineTypes.Length)], MineRules.LevelsIn(zone).Lowest + dice.Next(2) + dice.Next(2));
            if (turn.Tables.Find<ResourceGatherTypeDefine>(id) is { } row)
                Mines.Add(turn, row, place, dice.NextDouble() / 2);
        });

        void Keep(EntityType type, int count, Action<MapPoint, int> make)
        {
            // A place counts even if make finds no row, so the loop ends after count places, or
            // sooner without room.
            for (var have = present.Count(entity => entity.Type == type); have < count && ground.Take(Side / 2) is { } place; have++)
                make(place, Land.Of(turn).ZoneLevelAt(place));
        }

        // Zones start at 1: for forts, zone 3 gives level 4 or 5.
        int LevelIn(int zone, params ReadOnlySpan<int> lowest) => lowest[zone - 1] + dice.Next(2);

        void Monster(int id, MapPoint place)
        {
            if (turn.Tables.Find<WorldBarbarianDefine>(id) is { } row)
                Barbarians.Add(turn, row, place, dice.NextDouble() / 2);
        }
    }
}

[Table("wild_tiles")]
internal sealed class WildTile
{
    /// <summary>x + 40 y.</summary>
    [PrimaryKey]
    public int Id { get; set; }

    public long FilledAt { get; set; }

    public int Fillings { get; set; }
}
