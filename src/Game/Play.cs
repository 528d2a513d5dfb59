using System.Runtime;
using Client;
using Protocol;
using Server;
using Tables;

namespace Launcher;

/// <summary>One run of the game, played by a person or by a script.</summary>
internal static class Play
{
    private const string Title = "Hearthmarch";
    private const string WorldAdvice =
        "Make sure that its folder can be written to.\nIf the file is damaged, put a copy in its place, or move it away to begin anew.";

    /// <returns>The exit code.</returns>
    /// <exception cref="FormatException">The command line is badly written.</exception>
    public static int Run(CommandLine line)
    {
        ProtobufFactory.WarmUp();
        ProtocolLog.Error = Log.Error;
        var launch = new Launch(line);
        var server = line.Value("--server");
        var data = line.Value("--data") ?? (launch.IsScripted ? Directory.CreateTempSubdirectory("road-").FullName : AppFolders.UserData(Title));
        var switches = line.Value("--platform");
        line.RefuseRest();
        if (server != null && !IsHostAndPort(server))
            throw new FormatException($"\"{server}\" is no HOST:PORT.");

        CompileAhead(data);
        ClientApp? app = null;
        GameServer? localServer = null;
        var exitCode = launch.Run(Title, () => app = Start(data, server, switches, out localServer));
        localServer?.Dispose();
        return app is { StartFailure: null } && localServer?.Ready.IsFaulted != true ? exitCode : 1;
    }

    // The window is open by now, so a fault in the files can be told to a player who has no console.
    private static ClientApp? Start(string data, string? server, string? switches, out GameServer? localServer)
    {
        localServer = null;
        try
        {
            AppFolders.Use(ContentFolder.Find(), data);
            if (switches != null)
                StandInSdk.Current.Switches = StandInSwitches.Parse(File.ReadAllText(switches));
            server ??= GameSettings.Current.Server;
            localServer = server.Length == 0 ? StartLocalServer(data) : null;
            GameSettings.Current.Server = localServer?.Address ?? server;
            GameSettings.Current.ServerSite = localServer?.Site ?? GameSettings.Current.ServerSite;
            if (Time.Clock is ManualClock clock && localServer is { } peer)
                clock.IsPeerInStep = () => CoreUtils.IsInStepWith(peer.Port, peer.IsInStep);
            var app = ClientApp.OpenStartScene();
            DressWindow();
            if (localServer != null)
                _ = GiveUpUnlessReady(localServer);
            return app;
        }
        catch (UnauthorizedAccessException error)
        {
            GameApp.GiveUp(error.Message, error, "Make sure that it can be read and written to.");
            return null;
        }
        catch (Exception error)
        {
            GameApp.GiveUp(error.Message, error);
            return null;
        }
    }

    private static GameServer StartLocalServer(string data) => new(new ServerOptions
    {
        DatabasePath = Path.Combine(data, "server", ServerOptions.DatabaseName),
        Clock = Time.Clock,
        Log = text => Log.Warning($"Server: {text}"),
    });

    // The login could only show a code and offer to try again, for ever.
    private static async Task GiveUpUnlessReady(GameServer server)
    {
        try
        {
            await server.Ready;
        }
        catch (IOException error)
        {
            GameApp.GiveUp(error.Message, error, WorldAdvice);
        }
    }

    /// <summary>
    /// Lets another core compile what the last run needed while this one opens the window. That first compilation inlines nothing,
    /// so a hot patch can still replace any method.
    /// </summary>
    private static void CompileAhead(string data)
    {
        ProfileOptimization.SetProfileRoot(Path.Combine(data, "cache"));
        ProfileOptimization.StartProfile("start.profile");
    }

    private static void DressWindow()
    {
        if (Window.Current is not { IsOffscreen: false } window)
            return;
        Assets.Load<Sprite>("ui_touch[cursor]", cursor => window.SetCursor(cursor.Result));
        Assets.Load<Sprite>("ui_icon[crown]", icon => window.SetIcon(icon.Result));
    }

    private static bool IsHostAndPort(string address) =>
        address.LastIndexOf(':') is > 0 and var colon
        && Uri.CheckHostName(address[..colon]) != UriHostNameType.Unknown
        && ushort.TryParse(address.AsSpan(colon + 1), out var port) && port > 0;
}
