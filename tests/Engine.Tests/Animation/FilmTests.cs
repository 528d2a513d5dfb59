/*
 * Plays a film of three frames from a temporary file and checks which colour stands at a given
 * time. The frames last 0.2 seconds each, so the film runs for 0.6, and the upper pixel tells red,
 * green and blue apart. The constructor records each answer of the player in one list, and the
 * tests compare the whole list, so a repeated, missing or misplaced answer fails.
 */
namespace Engine.Tests;

public class FilmTests : AnimationTest
{
    // Two pixels, one above the other, for 0.2 s a frame: red over black, green over black, blue over black.
    private const string Film =
        "R0lGODlhAQACAPAAAAAAAP8AACH5BAAUAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAAAQACAAACAgwKACH5BAAUAAAALAAAAAABAAIAgAAAAA"
        + "D/AAICDAoAIfkEABQAAAAsAAAAAAEAAgCAAAAAAAD/AgIMCgA7";

    /// <summary>
    /// GetTempFileName also creates the file, so Dispose has to delete it even if a test never
    /// plays the film.
    /// </summary>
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
        // Preparing shows the first frame but does not start the film: after a whole second red
        // still stands. Row 1 is the upper one, so red there and black in row 0 show that the
        // picture is not upside down.
        Run(1);
        Assert.Equal(new Color32(255, 0, 0, 255), _player.Texture!.GetPixel(0, 1));
        Assert.Equal(new Color32(0, 0, 0, 255), _player.Texture.GetPixel(0, 0));

        _player.Play();
        // 0.3 lies within the second frame, which stands from 0.2 to 0.4. The next second goes far
        // past the end, where the last frame stays and the finish is told once.
        Run(0.3);
        Assert.Equal(new Color32(0, 255, 0, 255), _player.Texture.GetPixel(0, 1));
        Assert.Equal(["prepared"], _answers);
        Run(1);
        Assert.Equal(new Color32(0, 0, 255, 255), _player.Texture.GetPixel(0, 1));
        Assert.Equal(["prepared", "finished"], _answers);
    }

    [Fact]
    public void ALoopingFilmBeginsAgainAndNeverEnds()
    {
        _player.Loop = true;
        _player.Play();
        // 0.5 falls in the third frame. Another 0.2 makes 0.7, which is 0.1 into the second round
        // and so red again.
        Run(0.5);
        Assert.Equal(new Color32(0, 0, 255, 255), _player.Texture!.GetPixel(0, 1));
        Run(0.2);
        Assert.Equal(new Color32(255, 0, 0, 255), _player.Texture.GetPixel(0, 1));
        Run(5);
        Assert.Equal(["prepared"], _answers);

        // Parking the object must end the playing, since a looping film has no end of its own.
        _player.Object.Park(null);
        Assert.False(_player.IsPlaying);
    }

    [Fact]
    public void PlaysIntoTheCallersTextureInItsOwnProportions()
    {
        // The render texture needs a graphics device, which in turn needs the window's context.
        // The using declarations dispose the device before the window.
        using var window = new Window("test", 8, 8, offscreen: true);
        using var device = new GraphicsDevice(window.Gl);
        var screen = new RenderTexture(40, 40);
        _player.Prepare();
        Run(0.2);
        // No frame runs between this line and the reading, so a prepared film has to draw its
        // current picture as soon as it gets a target.
        _player.TargetTexture = screen;
        Assert.Equal(new Color32(255, 0, 0, 255), screen.Read().GetPixel(20, 38));

        _player.Play();
        Run(0.3);
        var picture = screen.Read();
        // A film of 1 by 2 in a target of 40 by 40 fills 20 by 40, from column 10 to 30. Column 20
        // is therefore inside it, and column 5 lies in the black border beside it.
        Assert.Equal(new Color32(0, 255, 0, 255), picture.GetPixel(20, 38));
        Assert.Equal(new Color32(0, 0, 0, 255), picture.GetPixel(20, 2));
        Assert.Equal(new Color32(0, 0, 0, 255), picture.GetPixel(5, 38));
        Assert.Equal(Silk.NET.OpenGL.GLEnum.NoError, window.Gl.GetError());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMissingOrBrokenFilmFailsOnceInALaterFrame(bool exists)
    {
        File.WriteAllText(_path, "not a film");
        _player.Source = exists ? _path : _path + ".none";
        _player.Play();
        // Play itself must not raise the failure, so a caller can finish its own work first. Ten
        // frames follow, and only one answer may come.
        Assert.Empty(_answers);
        Run(1);
        Assert.Equal(["failed"], _answers);
    }

    [Fact]
    public void NothingAnswersAfterAStop()
    {
        _player.Play();
        // The stop comes before any frame has run, so it has to withdraw the pending preparation
        // with its answer as well.
        _player.Stop();
        Run(1);
        Assert.Empty(_answers);
    }
}
