/*
 * Checks which fog tiles a player is told about when a GM command opens the map, and that a map
 * once opened entirely stays so across a restart.
 */
namespace Server.Tests;

public sealed class FogTests : WorldTest
{
    [Fact]
    public void Only_tiles_that_were_fogged_are_told_and_none_beyond_the_edge()
    {
        var player = Connect().Enter(Ticket());
        var city = player.Notice<MsgGS2CLMapDataNotice>().Castle.Position;
        uint[] ToldBy(string line)
        {
            Gm(player, line);
            return [.. player.Notices.OfType<MsgGS2CLClearMapFogNotice>().SelectMany(notice => notice.ClearFogIndex)];
        }

        // Seven by seven tiles are open from the start, so radius 3 tells nothing new and radius 4
        // the rim of a nine by nine square.
        Assert.Equal((0, 81 - 49), (ToldBy("clearfog 3").Length, ToldBy("clearfog 4").Length));
        // The offset moves the centre to tile 0, where the edge cuts the square to two by two; a
        // row has 400 tiles.
        Assert.Equal([0, 1, 400, 401], ToldBy($"clearfog 1 {-city.X / 18000} {-city.Y / 18000}"));
    }

    [Fact]
    public void The_last_tile_clears_all_for_good()
    {
        var player = Connect().Enter(Ticket());

        Gm(player, "clearfog");
        Assert.Equal(new MsgGS2CLClearMapFogNotice { AllClear = true }, player.Notice<MsgGS2CLClearMapFogNotice>());

        Restart();
        Assert.Equal(new MapFogData { AllClear = true }, Connect().Enter(Ticket()).Notice<MsgGS2CLMapFogDataNotice>().FogData);
    }
}
