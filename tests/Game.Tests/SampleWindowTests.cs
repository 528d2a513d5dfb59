/*
 * Runs the real program over the sample scripts in the content folder and passes when it exits
 * with code 0; otherwise GameProcess.Play fails the test with the program's error output. Each
 * test case has its own temporary folder for the pictures, deleted in Dispose.
 */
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

        // The language goes over as the number of its enum value, not as its name.
        await GameProcess.Play(script, _shots.FullName, "samples", "--language", $"{(int)language}");

        // The exit code does not tell whether pictures were written, so one is looked for by name.
        Assert.Contains(_shots.GetFiles(), shot => shot.Name == "tip-long.png");
    }

    /// <summary>
    /// Each name is that of a ".play" file in the samples folder, without its ending.
    /// </summary>
    [Theory]
    [InlineData("town")]
    [InlineData("cells")]
    [InlineData("items")]
    [InlineData("smithy")]
    [InlineData("hero")]
    [InlineData("map")]
    [InlineData("troops")]
    [InlineData("research")]
    [InlineData("weather")]
    [InlineData("story")]
    [InlineData("expedition")]
    [InlineData("expedition-first")]
    [InlineData("expedition-again")]
    [InlineData("lists")]
    [InlineData("woods")]
    public Task The_script_of_a_page_plays_to_its_end(string page) =>
        GameProcess.Play(Path.Combine(ContentFolder.Find(), "ui", "samples", $"{page}.play"), _shots.FullName, "samples");
}
