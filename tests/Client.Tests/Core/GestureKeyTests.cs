/*
 * Checks how the start and end of a touch become a key, with values on both sides of each limit.
 */
namespace Client.Tests;

public sealed class GestureKeyTests
{
    /// <summary>
    /// A quarter of 1081 is 270 in whole pixels, so A ends at 269 and B begins at 811. A swipe
    /// needs 50 pixels, and an equal distance both ways counts as sideways.
    /// </summary>
    [Theory]
    [InlineData(269, 0, 0, Key.A)]
    [InlineData(270, 0, 0, Key.None)]
    [InlineData(810, 0, 0, Key.None)]
    [InlineData(811, 0, 0, Key.B)]
    [InlineData(500, 49.9f, 0, Key.None)]
    [InlineData(500, 50, 0, Key.Right)]
    [InlineData(500, -60, 60, Key.Left)]
    [InlineData(500, 20, 60, Key.Up)]
    [InlineData(100, -20, -60, Key.Down)]
    public void A_tap_counts_in_the_outer_quarters_and_a_swipe_by_its_direction(float x, float across, float up, Key code) =>
        Assert.Equal(code, GameToolsGlobalMediator.CodeOf(new Vector2(x, 300), new Vector2(x + across, 300 + up), 1081));
}
