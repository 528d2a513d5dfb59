namespace Launcher.Tests;

public sealed class StartTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("game-start-");

    private string Shots => Path.Combine(_folder.FullName, "shots");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public async Task The_first_start_leads_through_choice_and_agreement_to_the_town_and_the_second_goes_straight_there()
    {
        await Play("first-start.play");
        await Play("second-start.steps");

        // A black or empty screen packs into a few kilobytes.
        var pictures = new DirectoryInfo(Shots).GetFiles();
        Assert.Equal(8, pictures.Length);
        Assert.All(pictures, picture => Assert.True(picture.Length > 100_000, $"{picture.Name} shows next to nothing."));
    }

    private Task Play(string script) => GameProcess.Play(
        Path.Combine(AppContext.BaseDirectory, "scripts", script), Shots, "--data", Path.Combine(_folder.FullName, "data"));
}
