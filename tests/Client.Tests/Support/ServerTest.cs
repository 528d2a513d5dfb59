using Server;

namespace Client.Tests;

/// <summary>A client test with a real server on loopback, which shares the test's clock and is named in the settings.</summary>
public abstract class ServerTest : ClientTest
{
    protected ServerTest() => LocalServer = StartServer(port: 0);

    protected GameServer LocalServer { get; private set; }

    /// <summary>Whether new players are led through the guide.</summary>
    protected virtual bool HasGuide => false;

    public override void Dispose()
    {
        LocalServer.Dispose();
        base.Dispose();
    }

    /// <summary>Stops the server, if it still runs, and starts it again with the same port and the same world.</summary>
    protected void RestartServer() => RestartServer(LocalServer.Port);

    /// <param name="port">0 takes a free one.</param>
    protected void RestartServer(int port)
    {
        LocalServer.Dispose();
        LocalServer = StartServer(port);
    }

    private GameServer StartServer(int port)
    {
        var server = new GameServer(new ServerOptions
        {
            Port = port,
            DatabasePath = Path.Combine(DataFolder, "server", ServerOptions.DatabaseName),
            Clock = Clock,
            DeveloperMode = true,
            Seed = 1,
            IsPopulated = false,
            HasGuide = HasGuide,
            Log = text => Log.Warning($"Server: {text}"),
        });
        Clock.IsPeerInStep = () => CoreUtils.IsInStepWith(server.Port, server.IsInStep);
        GameSettings.Current.OwnServer = GameSettings.Current.Server = server.Address;
        GameSettings.Current.ServerSite = server.Site;
        return server;
    }
}
