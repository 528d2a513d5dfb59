/*
 * Checks where the server puts a player's city on the world map, and when a restart moves it. The
 * tests read the place from the map notice that comes with the entry and hold it against the
 * ground and zone data loaded from the same content folder. To set up a bad place they write to
 * the database directly and then restart, because saved cities are looked at again on loading.
 */
using System.Numerics;

namespace Server.Tests;

public sealed class CityPlaceTests : WorldTest
{
    private static readonly BlockedGround s_ground = BlockedGround.Load(ContentFolder.Find());
    private static readonly MapTiles s_tiles = MapTiles.LoadWorld(ContentFolder.Find());

    [Fact]
    public void New_cities_stand_apart_on_open_ground_of_an_outer_province()
    {
        var places = Enumerable.Range(1, 30).Select(account => PlaceOf(Enter((ulong)account))).ToList();

        Assert.All(places, place =>
        {
            Assert.False(s_ground.Touches(place, 20));
            Assert.Equal(1, s_tiles.ZoneLevelAt(place.X, place.Y));
            // Each place is at distance 0 from itself, so a single match means that no other city
            // is nearer than 50.
            Assert.Single(places, other => Vector2.Distance(place, other) < 50);
        });
    }

    [Fact]
    public void A_saved_city_that_lies_in_the_sea_is_moved_to_land_that_it_can_see()
    {
        var dry = PlaceOf(Enter(1));
        Enter(2);
        Assert.True(s_ground.Touches(new Vector2(400), 1));
        // Stored positions are in thousandths, so this is the point (400, 400) checked above.
        // Player 2 entered last, and the highest Id is his city.
        Execute("update entities set X = 400000, Y = 400000 where Id = (select max(Id) from entities)");
        Execute("update fog set Open = zeroblob(20000)");

        Restart();

        var moved = Enter(2);
        // Fog tiles are 18 wide, 400 to a row, 64 to a word. Place (400, 400) is tile 22 + 22 *
        // 400 = 8822, which is bit 54 of word 137; the shift by a ulong takes the tile modulo 64
        // by itself.
        var tile = ((int)PlaceOf(moved).X / 18) + ((int)PlaceOf(moved).Y / 18 * 400);
        Assert.False(s_ground.Touches(PlaceOf(moved), 20));
        Assert.NotEqual(0ul, moved.Notice<MsgGS2CLMapFogDataNotice>().FogData.Bitmap[tile / 64] & (1ul << tile));
        Assert.Equal(dry, PlaceOf(Enter(1)));
    }

    [Fact]
    public void A_city_that_has_moved_to_the_shore_stays_there_over_a_restart()
    {
        var player = Enter();
        var home = PlaceOf(player);
        Gm(player, "clearfog", "give gems 1200");
        // Scans a square of 633 steps a side around home, row by row, for the first place in the
        // same zone with blocked ground within 5 but not within 3.
        var shore = Enumerable.Range(0, 400_000).Select(step => home + new Vector2((step % 633) - 316.5f, (step / 633) - 316.5f))
            .First(place => !s_ground.Touches(place, 3) && s_ground.Touches(place, 5)
                && s_tiles.ZoneAt(place.X, place.Y) == s_tiles.ZoneAt(home.X, home.Y));
        Assert.Equal(default, player.CodeOf(new MsgCL2GSMoveCastleRequest
            { Type = MoveCastleType.KMoveCastleTypePosition, Position = new() { X = (long)(shore.X * 1000), Y = (long)(shore.Y * 1000) } }));

        Restart();

        Assert.Equal(shore, PlaceOf(Enter()));
    }

    /// <summary>On an island, and at the foot of a ridge where the land bears the number of the other side.</summary>
    [Theory]
    [InlineData(75, 77)]
    [InlineData(404, 312)]
    public void A_saved_city_to_which_no_way_leads_stays_and_its_lord_gets_one_charter_to_leave(int x, int y)
    {
        const int Units = BlockedGround.CellWidth * 1000;
        Gm(Enter(), "give gems 300");
        Execute($"update entities set X = {x * Units}, Y = {y * Units}");

        // Two restarts, so that a charter handed out at each of them would show as a count of 2.
        Restart();
        Restart();

        var player = Enter();
        Assert.Equal((new Vector2(x, y) * BlockedGround.CellWidth, 1L),
            (PlaceOf(player), Server.Run(turn => Bag.CountOf(turn, turn.PlayerOf(1), Tables.Config.cityRemoveItem2))));
        Assert.Equal(default, player.CodeOf(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypeRandom }));
        Assert.False(s_ground.Touches(PlaceOf(Enter()), 6));
    }

    private static Vector2 PlaceOf(Caller player) =>
        player.Notice<MsgGS2CLMapDataNotice>().Castle.Position is var place ? new Vector2(place.X, place.Y) / 1000 : default;
}
