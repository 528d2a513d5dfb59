using Tables;

namespace Launcher;

/// <summary>
/// Plays scripts one after another, each with a new client, server and world, in one process: starting the runtime costs more than many of
/// them, and what one has compiled and uploaded the next one finds ready.
/// </summary>
internal static class Roads
{
    public const string Usage = """
        usage: Game roads FOLDER NAME... [--language N] [--size WxH] [--delay MS] [--seed N] [--double SECONDS]
          [--shots FOLDER]
          plays the scripts of these names, without their ending, below the folder; each has a folder for its pictures
        """;

    /// <summary>Room for what most scripts show, so that the next one need not decode it again.</summary>
    private const long TextureBudget = 640 << 20;

    /// <returns>The exit code.</returns>
    /// <exception cref="FormatException">The command line is badly written.</exception>
    public static int Run(CommandLine line)
    {
        var (width, height) = line.Size();
        var shots = line.Value("--shots") ?? ".";
        string[] shared = [.. Passed("--language"), .. Passed("--delay"), .. Passed("--seed"), .. Passed("--double")];
        var folder = line.Next() ?? throw new FormatException("The scripts' folder is missing.");

        using var host = new Host(PlayOptions.Title, width, height, offscreen: true) { DrawsEveryFrame = false };
        host.Graphics.TextureBudget = TextureBudget;
        var (played, failed) = (0, 0);
        for (; line.Next() is { } name; played++)
        {
            host.Window.Resize(width, height);
            if (!Play(host, name, [.. shared, "--script", $"{Path.Combine(folder, name)}.play", "--shots", Path.Combine(shots, name)]))
                failed++;
        }

        line.RefuseRest();
        Console.WriteLine($"  succeeded: {played - failed}\n  failed: {failed}");
        return failed == 0 ? 0 : 1;

        string[] Passed(string option) => line.Value(option) is { } value ? [option, value] : [];
    }

    private static bool Play(Host host, string name, string[] options)
    {
        var start = TimeProvider.System.GetTimestamp();
        var passed = false;
        try
        {
            passed = Launcher.Play.Run(new CommandLine(options), host) == 0;
        }
        catch (Exception error)
        {
            // The others are played all the same.
            Console.Error.WriteLine(error);
        }

        GameLoop.Reset(Time.Clock);
        GameSettings.Current = null;
        var seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
        Console.WriteLine($"{name} {(passed ? "has passed" : "has FAILED")} in {seconds:0} s");
        return passed;
    }
}
