/*
 * Runs the game server as a console process: Main turns the command line and the game settings
 * into ServerOptions, and Run holds the server until a signal ends it. Run blocks the main thread,
 * and the signal handler only sets an event that wakes it, so the closing steps happen on that
 * thread. The exit code is 0 after a signal, 2 for a command line that cannot be read, and 1 for
 * an IOException or InvalidDataException.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Server;

/// <summary>The server as a program of its own. It runs until it is interrupted.</summary>
internal static class Program
{
    private const int DefaultPort = 11030;
    private const string Usage = "Server [--port NUMBER] [--web-port NUMBER] [--data FOLDER] [--developer]";

    private static int Main(string[] args)
    {
        // As in the game: numbers and dates are written in one way everywhere.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            // The flag has no value, so it is taken out before ReadOptions, which reads the words
            // in pairs.
            var isDeveloper = args.Contains("--developer") || GameSettings.Current.DeveloperMode;
            Run(ReadOptions([.. args.Where(word => word != "--developer")]) with
            {
                DeveloperMode = isDeveloper,
                GiftCodeKey = GameSettings.Current.GiftCodeKey,
                Log = Log,
            });
            return 0;
        }
        catch (FormatException error)
        {
            Console.Error.WriteLine($"{error.Message}\n{Usage}");
            return 2;
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Console.Error.WriteLine($"The server cannot start: {error.Message}");
            return 1;
        }
    }

    private static ServerOptions ReadOptions(ReadOnlySpan<string> args)
    {
        var (port, webPort) = (DefaultPort, 0);
        // DoNotVerify gives the path even if the folder does not exist yet. Otherwise it would be
        // empty, and the data would land under the working directory.
        var userData = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var data = Path.Combine(userData, "Hearthmarch-server");
        // Each round takes a name and its value, and a later pair overrides an earlier one:
        // "--port 5000 --port 6000" gives 6000. A name without a value, or a port outside 0 to
        // 65535, matches no branch and ends in the FormatException.
        for (; !args.IsEmpty; args = args[2..])
        {
            if (args is ["--port", var text, ..] && ushort.TryParse(text, out var number))
                port = number;
            else if (args is ["--web-port", var webText, ..] && ushort.TryParse(webText, out number))
                webPort = number;
            else if (args is ["--data", var folder, ..])
                data = folder;
            else
                throw new FormatException($"\"{string.Join(' ', args)}\" is not understood.");
        }

        data = Path.TrimEndingDirectorySeparator(Path.GetFullPath(data));
        return new ServerOptions
        {
            Port = port,
            WebPort = webPort,
            DatabasePath = Path.Combine(data, ServerOptions.DatabaseName),
            CopyFolder = ServerOptions.CopyOf(data),
        };
    }

    private static void Log(string line)
    {
        try
        {
            Console.Error.WriteLine($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {line}");
        }
        catch (IOException)
        {
            // The terminal has been closed.
        }
    }

    private static void Run(ServerOptions options)
    {
        using var interrupted = new ManualResetEventSlim();
        using var onInterrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var onTerminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        using var onTerminalClosed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stop);
        using var server = new GameServer(options);
        try
        {
            // GetResult rethrows the IOException itself, where Wait would wrap it in an
            // AggregateException that the catch below does not match.
            server.Ready.GetAwaiter().GetResult();
        }
        catch (IOException error)
        {
            throw new IOException($"{error.Message}\n{StartAdvice.On(error.InnerException, options.Folder!)}", error);
        }

        Console.WriteLine($"Listening on {server.Address} and {server.Site}; the world is in {options.DatabasePath}");
        interrupted.Wait();
        // Afterwards the usings are disposed in reverse order: the server first, while Stop still
        // holds signals off, and the event last, because Stop sets it.
        server.Kick(KickoutReason.KKickoutReasonServerShutDown);

        void Stop(PosixSignalContext signal)
        {
            // Without this the signal's default action would end the process before Run could kick
            // the players and dispose of the server.
            signal.Cancel = true;
            interrupted.Set();
        }
    }
}
