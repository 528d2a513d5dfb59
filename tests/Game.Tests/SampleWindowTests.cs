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

        await GameProcess.Play(script, _shots.FullName, "samples", "--language", $"{(int)language}");

        Assert.Contains(_shots.GetFiles(), shot => shot.Name == "tip-long.png");
    }

    [Fact]
    public Task The_script_plays_bubbles_flights_and_labels() =>
        GameProcess.Play(Path.Combine(ContentFolder.Find(), "ui", "samples", "town.play"), _shots.FullName, "samples");

    [Fact]
    public Task The_script_plays_the_cells_and_the_hero_picker() =>
        GameProcess.Play(Path.Combine(ContentFolder.Find(), "ui", "samples", "cells.play"), _shots.FullName, "samples");

    [Fact]
    public Task The_script_plays_figures_markers_and_commands() =>
        GameProcess.Play(Path.Combine(ContentFolder.Find(), "ui", "samples", "map.play"), _shots.FullName, "samples");

    [Fact]
    public Task The_script_plays_a_conversation_and_the_fingers() =>
        GameProcess.Play(Path.Combine(ContentFolder.Find(), "ui", "samples", "story.play"), _shots.FullName, "samples");
}
