using System.Diagnostics;

namespace Launcher.Tests;

/// <summary>Runs the real program off screen.</summary>
internal static class GameProcess
{
    /// <summary>Only a game that hangs takes so long, also on a busy machine. What a script waits for has its own limits.</summary>
    private static readonly TimeSpan s_longestRun = TimeSpan.FromMinutes(15);

    /// <summary>Fails the test, with what the program has complained of, unless the script plays to its end.</summary>
    public static async Task Play(string script, string shots, params string[] options)
    {
        var (exitCode, errors) = await Run(script, shots, options);
        Assert.True(exitCode == 0, errors);
    }

    public static async Task<(int ExitCode, string Errors)> Run(string script, string shots, params string[] options)
    {
        string[] arguments =
            [Path.Combine(AppContext.BaseDirectory, "Game.dll"), .. options, "--size", "960x540", "--script", script, "--shots", shots];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true })!;
        using var patience = new CancellationTokenSource(s_longestRun);
        await using var stop = patience.Token.Register(game.Kill);

        var errors = await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await game.WaitForExitAsync(TestContext.Current.CancellationToken);
        return (game.ExitCode, errors);
    }
}
