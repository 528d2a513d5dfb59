/*
 * Feeds raw clicks, keys, wheel turns and pinches to InputFeed and checks what Input reports once
 * the clock has stepped. Input is read one frame at a time: the feed comes first, then Step, then
 * the state of that frame. Touch tests go through Record, which gathers the touches of several
 * frames for comparison.
 */
namespace Engine.Tests;

public sealed class InputTests : EngineTest
{
    [Fact]
    public void Clicks_within_one_frame_are_spread_out_and_keep_their_places()
    {
        InputFeed.Click(new Vector2(10, 20));
        InputFeed.Click(new Vector2(30.7f, 40));
        // Both clicks are queued before the first step, yet take four frames, and the fifth is
        // empty. The fraction of 30.7 is dropped, so X reads 30.
        var seen = Record(5).Select(touches => string.Concat(touches.Select(touch => $"{touch.Phase} {touch.Position.X}")));
        Assert.Equal(["Began 10", "Ended 10", "Began 30", "Ended 30", ""], seen);
    }

    [Fact]
    public void A_key_is_pressed_once_held_through_its_repeats_and_released_once()
    {
        InputFeed.KeyDown(Key.Left);
        Step();
        Assert.Equal((true, true, false), State());
        // A repeat of a held key still gives one key event but no second press.
        InputFeed.KeyDown(Key.Left);
        Step();
        Assert.Equal(((false, true, false), 1), (State(), Input.KeyEvents.Length));
        InputFeed.KeyUp(Key.Left);
        Step();
        Assert.Equal((false, false, true), State());

        // The window has kept the press for itself.
        InputFeed.KeyUp(Key.Left);
        Step();
        Assert.Equal((false, false, false), State());

        static (bool, bool, bool) State() => (Input.KeyPressed(Key.Left), Input.KeyHeld(Key.Left), Input.KeyReleased(Key.Left));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(-30)]
    public void The_wheel_is_two_fingers_that_move_more_than_ten_pixels_a_frame(float notches)
    {
        InputFeed.TurnWheel(notches);
        // Frames before the fingers land are skipped, and the run ends at the first frame without
        // exactly two.
        var distances = Record(60).SkipWhile(touches => touches.Length == 0).TakeWhile(touches => touches.Length == 2)
            .Select(touches => Vector2.Distance(touches[0].Position, touches[1].Position)).ToList();

        Assert.True(distances.Count > 3);
        Assert.All(distances.Zip(distances.Skip(1)), pair => Assert.True((pair.Second - pair.First) * MathF.Sign(notches) > 10));
        Assert.Equal(0, Input.TouchCount);
    }

    [Fact]
    public void A_pinch_on_a_touchpad_spreads_the_same_two_fingers()
    {
        for (var update = 0; update < 10; update++)
            InputFeed.Pinch(1.05f);

        var distances = Record(60).Where(touches => touches.Length == 2)
            .Select(touches => Vector2.Distance(touches[0].Position, touches[1].Position)).ToList();
        // Ten updates of 1.05 multiply to about 1.63; the upper bound leaves room for one more
        // factor, about 1.71.
        Assert.InRange(distances[^1] / distances[0], MathF.Pow(1.05f, 10), MathF.Pow(1.05f, 11) + 0.01f);
    }

    [Fact]
    public void A_wheel_turn_that_scrolled_is_no_pinch()
    {
        InputFeed.TurnWheel(1);
        Step();
        Input.UseWheel();
        Assert.All(Record(5), Assert.Empty);
    }

    private List<Touch[]> Record(int frames) =>
    [
        .. Enumerable.Range(0, frames).Select(_ =>
        {
            // The step must come before the touches are copied, or the frame before would be
            // recorded.
            Step();
            return Enumerable.Range(0, Input.TouchCount).Select(Input.GetTouch).ToArray();
        }),
    ];
}
