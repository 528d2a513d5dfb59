/*
 * Checks that preferences outlive a shutdown and a damaged file, and that file names and addresses
 * from outside are held to their limits. The tests that store preferences share one path in a
 * temporary folder, which Dispose removes.
 */
namespace Engine.Tests;

public sealed class StorageTests : EngineTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string StorePath => Path.Combine(_folder, "preferences.json");

    [Fact]
    public void Preferences_survive_the_end_of_the_program_with_their_kinds()
    {
        Preferences.Open(StorePath);
        Preferences.SetInt("a/\"key\"", -3);
        Preferences.SetFloat("volume", 1);
        Preferences.SetString("name", "i:7");
        // No Save is called, so the shutdown itself has to write the values.
        GameLoop.Shutdown();

        Preferences.Open(StorePath);
        Assert.Equal((-3, 1f, "i:7"), (Preferences.GetInt("a/\"key\""), Preferences.GetFloat("volume"), Preferences.GetString("name")));
        // The volume was stored as a float, so asking for an integer yields the given default.
        Assert.Equal(9, Preferences.GetInt("volume", 9));
    }

    [Theory]
    [InlineData("{\"a\": ")]
    [InlineData("{\"a\": 1}")]
    [InlineData("[]")]
    public void Damaged_preferences_are_set_aside_and_do_not_stop_the_start(string text)
    {
        File.WriteAllText(StorePath, text);
        Preferences.Open(StorePath);
        Assert.False(Preferences.Has("a"));
        Assert.Equal(text, File.ReadAllText(StorePath + ".damaged"));

        Preferences.SetInt("volume", 3);
        Preferences.Save();
        Preferences.Open(StorePath);
        Preferences.Open(null);
        File.WriteAllText(StorePath, text);
        Preferences.Open(StorePath);
        // The file itself is damaged again, so the 3 can only come from a copy kept beside it.
        Assert.Equal(3, Preferences.GetInt("volume"));
        Assert.Equal(text, File.ReadAllText(StorePath + ".damaged"));
    }

    /// <summary>
    /// Going up is allowed while the result stays inside: a/../b.txt ends at b.txt. Backslashes
    /// count as separators too, and the folder itself is refused.
    /// </summary>
    [Theory]
    [InlineData("a/b.txt", true)]
    [InlineData("a/../b.txt", true)]
    [InlineData("../b.txt", false)]
    [InlineData("a\\..\\..\\b.txt", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("C:b.txt", false)]
    [InlineData(".", false)]
    public void Names_from_outside_stay_in_their_folder(string name, bool allowed) =>
        Assert.Equal(allowed, Files.Within(_folder, name) != null);

    [Theory]
    [InlineData("https://example.org/a b", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("javascript:alert(1)", false)]
    public void Only_web_addresses_are_opened(string url, bool opened) => Assert.Equal(opened, Device.OpenUrl(url));

    public override void Dispose()
    {
        Preferences.Open(null);
        Directory.Delete(_folder, recursive: true);
        // The base class comes last because its assertion may throw, which would leave the folder
        // behind.
        base.Dispose();
    }
}
