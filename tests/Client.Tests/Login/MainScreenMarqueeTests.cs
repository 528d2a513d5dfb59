/*
 * Broadcasts a kingdom announcement from the local server to a player already in the game and
 * expects its text in the scrolling message window.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Client.Tests;

public sealed class MainScreenMarqueeTests : LoginTest
{
    [Fact]
    public void The_servers_announcement_runs_over_the_main_screen()
    {
        StartInGame();
        var content = new MagicLampAnnouncementContent { Content = "The gates close at dusk" };

        LocalServer.Broadcast(new MsgGS2CLMagicLampNotice { Type = MagicLampType.KMagicLampTypeKingdom, Content = Any.Pack(content) });

        Driver.Expect(UI.s_scrollMessage.assetName, content.Content);
    }
}
