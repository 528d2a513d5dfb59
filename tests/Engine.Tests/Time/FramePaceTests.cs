/*
 * Checks when the game lowers its frame rate: after some seconds without input, and sooner without
 * the focus. FramePace.Follow takes in the state at the moment it is called, so each test moves
 * the clock or the input first and calls it before reading IsResting.
 */
namespace Engine.Tests;

public sealed class FramePaceTests : EngineTest
{
    /// <param name="asked">Frames a second, as the player has set them.</param>
    /// <param name="focused">Whether the window has the focus.</param>
    /// <param name="untouched">Seconds since the last input.</param>
    /// <param name="expected">Frames a second.</param>
    [Theory]
    [InlineData(60, true, 9, 60)]
    [InlineData(60, true, 11, 30)]
    [InlineData(60, false, 0.5, 60)]
    [InlineData(60, false, 2, 10)]
    [InlineData(30, true, 11, 30)]
    [InlineData(0, false, 11, 0)]
    public void Frames_are_left_out_while_nobody_plays(int asked, bool focused, double untouched, int expected)
    {
        Time.TargetFrameRate = asked;
        GameLoop.SetFocus(focused);
        // The long wait comes first so that the pointer move has to restart the count; otherwise
        // even the 0.5 s case would be resting.
        Clock.Step(20);
        InputFeed.MovePointer(new Vector2(3, 4));
        Clock.Step(untouched);
        FramePace.Follow();
        Assert.Equal(expected == 0 ? 0 : 1.0 / expected, FramePace.FrameLength.TotalSeconds, 1e-6);
        Assert.Equal(expected < asked, FramePace.IsResting);

        InputFeed.Press();
        FramePace.Follow();
        Assert.False(FramePace.IsResting);
    }

    [Fact]
    public void A_moving_view_keeps_the_full_rate()
    {
        var eye = new SceneObject("eye") { Tag = Camera.MainTag };
        eye.Add<Camera>();
        Clock.Step(20);
        // This call notes where the camera stands, so that the next one can notice the move.
        FramePace.Follow();
        eye.Position = new Vector3(1, 0, 0);
        FramePace.Follow();
        Assert.False(FramePace.IsResting);
        Clock.Step(11);
        FramePace.Follow();
        Assert.True(FramePace.IsResting);
    }
}
