/*
 * Checks curves parsed from text at single points and the easing functions for jumps. An ease or
 * step written after a key shapes the stretch that leads up to that key, and times outside the
 * keys give the nearest end value.
 */
namespace Engine.Tests;

public class CurveTests
{
    /// <summary>
    /// Tangents are slopes per unit of time, so they are multiplied by the key distance. In the
    /// 2.25 case, three quarters of the way gives 4 * 0.84375 = 3.375, and the end slope takes off
    /// 0.140625 * 4 * 2 = 1.125.
    /// </summary>
    [Theory]
    [InlineData("0: 1, 2: 5", -1, 1)]
    [InlineData("0: 1, 2: 5", 0.5, 2)]
    [InlineData("0: 1, 2: 5", 9, 5)]
    [InlineData("0: 0, 1: 4, 3: 0", 2.5, 1)]
    [InlineData("0: 0, 1: 1 outQuad", 0.5, 0.75)]
    [InlineData("0: 0, 1: 1 step", 0.99, 0)]
    [InlineData("0: 0, 1: 1 step, 2: 3", 1, 1)]
    [InlineData("0: 0 tangents 0 0, 2: 1 tangents 0 0", 0.5, 0.15625)]
    [InlineData("0: 0 tangents 0 0, 2: 4 tangents 4 4", 1.5, 2.25)]
    [InlineData("7", 100, 7)]
    [InlineData("", 1, 0)]
    public void Evaluates(string text, float time, float expected) => Assert.Equal(expected, Curve.Parse(text).Evaluate(time), 1e-5);

    [Theory]
    [InlineData("1: 0, 0: 1")]
    [InlineData("0: 1 outNowhere")]
    [InlineData("0:")]
    [InlineData("a: 1")]
    public void RefusesBadKeys(string text) => Assert.Throws<FormatException>(() => Curve.Parse(text));

    [Fact]
    public void EveryEaseGoesFromStartToEndWithoutAJump()
    {
        // Step is left out because it is a jump. For the others, 0.04 in a step of 1/2000 allows a
        // slope of up to 80.
        foreach (var ease in Enum.GetValues<Ease>().Except([Ease.Step]))
        {
            for (var i = 0; i < 2000; i++)
                Assert.True(MathF.Abs(ease.Apply((i + 1) / 2000f) - ease.Apply(i / 2000f)) < 0.04f, $"{ease} at step {i}");
        }
    }
}
