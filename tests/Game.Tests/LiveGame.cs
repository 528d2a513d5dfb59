using System.Diagnostics;

namespace Launcher.Tests;

/// <summary>A real game off screen, with a process and data of its own, that is told line by line what to do (docs/scripts.md).</summary>
internal sealed class LiveGame : IDisposable
{
    private readonly Process _game;
    private readonly Task<string> _errors;

    public LiveGame(string name, string server, string folder)
    {
        string[] arguments =
        [
            Path.Combine(AppContext.BaseDirectory, "Game.dll"), "--server", server, "--data", Path.Combine(folder, name),
            "--size", "960x540", "--script", "-", "--shots", Path.Combine(folder, $"{name}-shots"),
        ];
        _game = Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        (Name, _errors) = (name, _game.StandardError.ReadToEndAsync());
    }

    public string Name { get; }

    /// <summary>Plays the lines one after the other; a line that fails, fails the test.</summary>
    /// <returns>What the last one has answered.</returns>
    public async Task<string> Do(params string[] lines)
    {
        var answer = "";
        foreach (var line in lines)
        {
            await _game.StandardInput.WriteLineAsync(line);
            await _game.StandardInput.FlushAsync();
            answer = await _game.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken) ?? "failed: the game has ended.";
            if (!answer.StartsWith("ok", StringComparison.Ordinal))
                Assert.Fail($"{Name}: {line}: {answer}\n{await End()}");
        }

        return answer[2..].TrimStart();
    }

    public void Dispose()
    {
        _game.Kill();
        _game.Dispose();
    }

    private async Task<string> End()
    {
        _game.Kill();
        return await _errors;
    }
}
