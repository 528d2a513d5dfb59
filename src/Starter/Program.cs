using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Starter;

/// <summary>What players click on Windows: starts the game, or says why it cannot, as when it has been taken out of its folder.</summary>
internal static partial class Program
{
    private const uint ErrorIcon = 0x10;

    private static int Main(string[] args)
    {
        var game = Path.Combine(AppContext.BaseDirectory, "program", "Game.exe");
        if (!File.Exists(game))
        {
            return Refuse("""
                The folder "program" is missing beside this file.

                Unpack the whole game, and start it in its own folder. For the desktop, make a shortcut to it.
                """);
        }

        try
        {
            Process.Start(game, args);
            return 0;
        }
        catch (Win32Exception error)
        {
            return Refuse($"{game}: {error.Message}");
        }
    }

    private static int Refuse(string reason)
    {
        _ = MessageBox(0, reason, "Hearthmarch", ErrorIcon);
        return 1;
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
