using System.Diagnostics;

namespace Content;

/// <summary>
/// Has the game load what the build copies as it is written: templates, styles, materials, shaders, clips and modules. Only the game's own
/// readers know what those may say.
/// </summary>
internal static class GameCheck
{
    private const string Game = "src/Game/bin/published/Game.dll";

    /// <summary>True if it has met no fault. It names each itself.</summary>
    public static bool Run(Workspace workspace)
    {
        var game = Path.Combine(workspace.Root, Game);
        if (!File.Exists(game))
            throw new FileNotFoundException("Build src/Game first: it has to load the templates, which this check cannot.");

        using var run = Process.Start("dotnet", [game, "preview", "--check"]);
        run.WaitForExit();
        return run.ExitCode == 0;
    }
}
