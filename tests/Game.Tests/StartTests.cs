/*
 * Starts the real program with scripts and checks how a start ends: in the town, with a refusal
 * because another game uses the folder, or with an error that explains the failed line. Play runs
 * scripts that lie beside the tests, while Script writes one from the given lines. Data and
 * pictures lie below one temporary folder per test, which Dispose deletes.
 */
namespace Launcher.Tests;

public sealed class StartTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("game-start-");

    private string Shots => Path.Combine(_folder.FullName, "shots");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public async Task The_first_start_leads_through_choice_and_agreement_to_the_town_and_the_second_goes_straight_there()
    {
        // The order matters: both runs use the same data folder, and the second start finds there
        // what the first has left.
        await Play("first-start.play");
        await Play("second-start.steps");

        // A black or empty screen packs into a few kilobytes.
        var pictures = new DirectoryInfo(Shots).GetFiles();
        // Both runs put their pictures into one folder, so this is the sum of the two.
        Assert.Equal(8, pictures.Length);
        Assert.All(pictures, picture => Assert.True(picture.Length > 100_000, $"{picture.Name} shows next to nothing."));
    }

    [Fact]
    public async Task A_second_game_on_one_folder_says_so_and_touches_nothing()
    {
        var data = _folder.CreateSubdirectory("data");
        // Holds the lock file open and unshared, as a running game would, until the test ends. The
        // data folder contains nothing else, so a "server" folder in it could only come from the
        // second game.
        using var first = File.Open(Path.Combine(data.FullName, "running.lock"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);

        var (exitCode, errors) = await GameProcess.Run(Script("wait UI_IF_Loading"), Shots, "--data", data.FullName);

        Assert.Equal(1, exitCode);
        Assert.Contains("already running", errors);
        Assert.False(Directory.Exists(Path.Combine(data.FullName, "server")));
    }

    [Theory]
    [InlineData("gm give food", "The server refuses it: .* Usage: give WHAT COUNT")]
    [InlineData("tap map:5,5", "is not on screen")]
    [InlineData("push MsgGS2CLPlayerBaseNotice {'nothing': 1}", "nothing")]
    public async Task A_road_that_fails_tells_why_and_shows_the_objects(string line, string reason)
    {
        var (exitCode, errors) = await GameProcess.Run(Script("scenario fresh", "patience 1", line), Shots);

        Assert.Equal(1, exitCode);
        // The line under test is the script's third, after "scenario fresh" and "patience 1",
        // hence "(3)". It is escaped because it may contain braces and the like, while the reason
        // stays a pattern, as its ".*" needs.
        Assert.Matches($@"\(3\): {System.Text.RegularExpressions.Regex.Escape(line)}: .*{reason}", errors);
        Assert.Contains("lbl_powerVal", errors);
    }

    /// <summary>
    /// Always writes to the same path, so a second call in one test would replace the first script.
    /// </summary>
    private string Script(params string[] lines)
    {
        var path = Path.Combine(_folder.FullName, "road.play");
        File.WriteAllLines(path, lines);
        return path;
    }

    private Task Play(string script) => GameProcess.Play(
        Path.Combine(AppContext.BaseDirectory, "scripts", script), Shots, "--data", Path.Combine(_folder.FullName, "data"));
}
