using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Starter;

/// <summary>
/// What players click on Windows and Linux: starts the game, or says why it cannot, as when it has been taken out of its folder.
/// </summary>
internal static partial class Program
{
    private const string Title = "Hearthmarch";
    private const uint ErrorIcon = 0x10;

    private static readonly string s_game = OperatingSystem.IsWindows() ? "program/Game.exe" : "program/Game";

    private static int Main(string[] args)
    {
        if (FindMissing() is { } missing)
        {
            return Refuse($"""
                "{missing}" is missing in the folder of this file.

                Unpack the whole game, and start it in its own folder. For the desktop, make a shortcut to it.
                """);
        }

        try
        {
            Start(PathOf(s_game), args);
            return 0;
        }
        catch (Win32Exception error)
        {
            return Refuse($"{PathOf(s_game)}: {error.Message}");
        }
    }

    /// <summary>An unpacking that was cut short leaves libraries out, without which the game could not even say so.</summary>
    private static string? FindMissing()
    {
        const string libraries = "program/Game.deps.json";
        return Array.Find(["program", s_game, libraries], IsMissing)
            ?? File.ReadAllText(PathOf(libraries)).Split('"').Where(word => Path.GetExtension(word) is ".dll" or ".so")
                .Select(library => $"program/{Path.GetFileName(library)}").FirstOrDefault(IsMissing);
    }

    private static bool IsMissing(string part) => !Path.Exists(PathOf(part));

    private static string PathOf(string part) => Path.GetFullPath(part, AppContext.BaseDirectory);

    /// <summary>On Linux the game takes this program's place, so that a terminal keeps it and hears how it ends.</summary>
    private static void Start(string game, string[] args)
    {
        if (OperatingSystem.IsWindows())
        {
            using var process = Process.Start(game, args);
            return;
        }

        _ = Execute(game, [game, .. args, null]);
        throw new Win32Exception();
    }

    private static int Refuse(string reason)
    {
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBox(0, reason, Title, ErrorIcon);
            return 1;
        }

        // Whoever clicks sees no console, and each desktop brings another tool that opens a window.
        Console.Error.WriteLine(reason);
        string[][] tools =
        [
            ["zenity", "--error", "--no-markup", "--title", Title, "--text", reason],
            ["kdialog", "--title", Title, "--error", reason],
            ["xmessage", "-center", reason],
            ["notify-send", "--urgency=critical", Title, reason],
        ];
        _ = Array.Exists(tools, CanRun);
        return 1;
    }

    private static bool CanRun(string[] tool)
    {
        try
        {
            using var process = Process.Start(tool[0], tool[1..]);
            process.WaitForExit();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8, SetLastError = true)]
    private static partial int Execute(string program, string?[] args);
}
