namespace Engine.Tests;

public class FilmTests : AnimationTest
{
    // Two pixels, one above the other, for 0.2 s a frame: red over black, green over black, blue over black.
    private const string Film =
        "R0lGODlhAQABAPEAAP8AAAD/AAAA/wAAACH5BAQUAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAAAQABAAACAkQBACH5BAQUAAAALAAAAAABAA"
        + "EAAAICTAEAIfkEBBQAAAAsAAAAAAEAAQAAAgJUAQA7";

    private readonly string _path = Path.GetTempFileName();
    private readonly FilmPlayer _player;
    private readonly List<string> _answers = [];

    public FilmTests()
    {
        File.WriteAllBytes(_path, Convert.FromBase64String(Film));
        _player = new SceneObject("film").Add(new FilmPlayer { Source = _path });
        _player.Prepared += () => _answers.Add("prepared");
        _player.Finished += () => _answers.Add("finished");
        _player.Failed += _ => _answers.Add("failed");
    }

    public override void Dispose()
    {
        File.Delete(_path);
        base.Dispose();
    }

    [Fact]
    public void PlaysItsFramesUprightAndEndsOnce()
    {
        _player.Prepare();
        Run(1);
        Assert.Equal(new Color32(255, 0, 0, 255), _player.Texture!.GetPixel(0, 1));

        _player.Play();
        Run(0.3);
        Assert.Equal(new Color32(0, 255, 0, 255), _player.Texture.GetPixel(0, 1));
        Assert.Equal(["prepared"], _answers);
        Run(1);
        Assert.Equal(new Color32(0, 0, 255, 255), _player.Texture.GetPixel(0, 1));
        Assert.Equal(["prepared", "finished"], _answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMissingOrBrokenFilmFailsOnceInALaterFrame(bool exists)
    {
        File.WriteAllText(_path, "not a film");
        _player.Source = exists ? _path : _path + ".none";
        _player.Play();
        Assert.Empty(_answers);
        Run(1);
        Assert.Equal(["failed"], _answers);
    }

    [Fact]
    public void NothingAnswersAfterAStop()
    {
        _player.Play();
        _player.Stop();
        Run(1);
        Assert.Empty(_answers);
    }
}
