/*
 * Tests how far the game follows a login server that is not the player's own: which game server
 * address it accepts from it, and which key it hands over. An empty OwnServer makes the local
 * server count as such a foreign one. The tests then reload the game or move the server to another
 * port, and compare Net.MPassword with the access key of the session.
 */
using System.Net;

namespace Client.Tests;

/// <summary>What a server can make of a player who has come to it, if a stranger runs it.</summary>
public sealed class ForeignServerTests : LoginTest
{
    private const string Named = "198.51.100.7";

    [Theory]
    [InlineData(Named, "203.0.113.9", "203.0.113.9")]
    [InlineData(Named, Named, Named)]
    [InlineData(Named, "2606:4700::1", "2606:4700::1")]
    [InlineData(Named, "127.0.0.1", null)]
    [InlineData(Named, "localhost", null)]
    [InlineData(Named, "0x7f000001", null)]
    [InlineData(Named, "::ffff:127.0.0.1", null)]
    [InlineData(Named, "::1", null)]
    [InlineData(Named, "fd00::1", null)]
    [InlineData(Named, "0.0.0.0", null)]
    [InlineData(Named, "169.254.169.254", null)]
    [InlineData(Named, "192.168.1.1", null)]
    [InlineData(Named, "172.31.0.1", null)]
    [InlineData("192.168.1.5", "192.168.1.5", "192.168.1.5")]
    [InlineData("192.168.1.5", "192.168.1.1", null)]
    [InlineData("127.0.0.1", "127.0.0.1", "127.0.0.1")]
    [InlineData("::1", "127.0.0.1", "127.0.0.1")]
    public async Task It_cannot_lead_the_game_into_the_players_own_network(string login, string answer, string? goesTo) =>
        Assert.Equal(goesTo, await GameServerAddress.Choose(answer, IPAddress.Parse(login)));

    [Fact]
    public void It_never_gets_the_access_key_unless_the_player_says_that_it_knows_it()
    {
        StartInGame();
        var key = TessivSession.currentSession.getAccesskey();
        Assert.Equal(key, Net.MPassword);

        // The same server as seen from another installation, with an account that is older than the keys for each server.
        GameSettings.Current.OwnServer = "";
        StandInSdk.Current.Accounts.ChangeCurrent(account => account.HasServerKeys = false);
        Send(CmdConstant.ReloadGame);
        // The key made for this server is tried first. The question about the access key comes
        // only after that.
        StepUntil(() => Net.MPassword != key, "another key");
        Answer(Text(1930008, LocalServer.Address), ConfirmButton);

        ReachGame();
        Assert.Equal(key, Net.MPassword);

        // What is stored for it stays in sight when it moves.
        var (stored, port) = (Net.StoredSuffix, LocalServer.Port);
        MoveServer();
        Send(CmdConstant.ReloadGame);
        Answer(Text(1930017, LocalServer.Address, $"127.0.0.1:{port}"), ConfirmButton);
        // The consent was given for the old address, so the question about the key comes again
        // after the move.
        Answer(Text(1930008, LocalServer.Address), ConfirmButton);
        ReachGame(entries: 2);
        Assert.Equal((key, stored), (Net.MPassword, Net.StoredSuffix));
    }

    [Fact]
    public void A_new_account_is_not_even_asked_for_it_and_follows_a_server_that_moves()
    {
        GameSettings.Current.OwnServer = "";
        StartInGame();
        var (key, port) = (Net.MPassword, LocalServer.Port);
        // StartInGame has come through without any question, and the server holds a key that is
        // not the access key.
        Assert.NotEqual(TessivSession.currentSession.getAccesskey(), key);

        MoveServer();
        Send(CmdConstant.ReloadGame);
        Answer(Text(1930017, LocalServer.Address, $"127.0.0.1:{port}"), ConfirmButton);
        ReachGame();
        Assert.Equal(key, Net.MPassword);
    }

    private void MoveServer()
    {
        // Port 0 lets the system pick a free port. OwnServer is emptied after the restart, so that
        // the new address counts as foreign too.
        RestartServer(port: 0);
        GameSettings.Current.OwnServer = "";
    }
}
