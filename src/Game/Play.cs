using System.Runtime;
using Protocol;
using Tables;

namespace Launcher;

/// <summary>One run of the game, played by a person or by a script.</summary>
internal static class Play
{
    /// <param name="line">The options.</param>
    /// <param name="host">An open window to play in; without one the run has its own.</param>
    /// <returns>The exit code.</returns>
    /// <exception cref="FormatException">The command line is badly written.</exception>
    public static int Run(CommandLine line, Host? host = null)
    {
        ProtobufFactory.WarmUp();
        ProtocolLog.Error = Log.Error;
        var launch = new Launch(line);
        var options = PlayOptions.Read(line, launch.Script);
        Log.PrintsTraces = options.IsDeveloper;

        // A world that has been played before is ahead of the scripts' fixed start, and its time must not run backwards.
        if (launch.IsScripted && File.Exists(options.WorldFile))
            GameLoop.Reset(new ManualClock(TimeProvider.System.GetUtcNow()));
        if (!options.IsThrowaway)
            CompileAhead(options.Data);

        ReadContentAhead();
        using var session = new Session(options);
        using var road = new Road(session);
        launch.ScriptStarting += road.Join;
        launch.ScriptStarting += WindowWatch.Join;
        launch.ScriptStarting += OrderWatch.Join;
        var exitCode = host == null ? launch.Run(PlayOptions.Title, session.Start) : launch.Run(host, session.Start);
        return session.HasStarted ? exitCode : 1;
    }

    private static void ReadContentAhead()
    {
        try
        {
            Assets.Mount(ContentFolder.Find());
            Templates.ReadAhead();
        }
        catch (DirectoryNotFoundException)
        {
            // The session tells the player as soon as there is a window.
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
}
