using Client;
using Protocol;
using Tables;

namespace Launcher;

/// <summary>One run of the game, played by a person or by a script.</summary>
internal static class Play
{
    private const string Title = "Hearthmarch";

    /// <returns>The exit code.</returns>
    /// <exception cref="FormatException">The command line is badly written.</exception>
    public static int Run(CommandLine line)
    {
        ProtobufFactory.WarmUp();
        var launch = new Launch(line);
        var server = line.Value("--server");
        var data = line.Value("--data") ?? AppFolders.UserData(Title);
        line.RefuseRest();
        if (server != null && !IsHostAndPort(server))
            throw new FormatException($"\"{server}\" is no HOST:PORT.");

        ClientApp? app = null;
        var exitCode = launch.Run(Title, () => app = Start(data, server));
        return app is { StartFailure: null } ? exitCode : 1;
    }

    // The window is open by now, so a fault in the files can be told to a player who has no console.
    private static ClientApp? Start(string data, string? server)
    {
        try
        {
            AppFolders.Use(ContentFolder.Find(), data);
            GameSettings.Current.Server = server ?? GameSettings.Current.Server;
            return ClientApp.OpenStartScene();
        }
        catch (Exception error)
        {
            GameApp.GiveUp(error.Message, error);
            return null;
        }
    }

    private static bool IsHostAndPort(string address) =>
        address.LastIndexOf(':') is > 0 and var colon
        && Uri.CheckHostName(address[..colon]) != UriHostNameType.Unknown
        && ushort.TryParse(address.AsSpan(colon + 1), out var port) && port > 0;
}
