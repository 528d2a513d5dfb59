using System.Diagnostics;
using Tables;

namespace Launcher.Tests;

public sealed class SampleWindowTests : IDisposable
{
    private readonly DirectoryInfo _shots = Directory.CreateTempSubdirectory("sample-shots-");

    public void Dispose() => _shots.Delete(recursive: true);

    [Theory]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.Arabic)]
    public async Task The_script_plays_every_frame_alert_and_tip(SystemLanguage language)
    {
        var script = Path.Combine(ContentFolder.Find(), "ui", "samples", "windows.play");
        string[] arguments =
        [
            Path.Combine(AppContext.BaseDirectory, "Game.dll"), "samples", "--language", $"{(int)language}", "--size", "960x540",
            "--script", script, "--shots", _shots.FullName,
        ];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true })!;
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(3));
        await using var stop = patience.Token.Register(game.Kill);

        var errors = await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await game.WaitForExitAsync(TestContext.Current.CancellationToken);

        Assert.True(game.ExitCode == 0, errors);
        Assert.Contains(_shots.GetFiles(), shot => shot.Name == "tip-long.png");
    }
}
