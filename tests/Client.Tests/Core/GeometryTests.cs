/*
 * Checks the geometry for march lines, borders, clipping and the camera's view with figures that
 * can be worked out by hand. The tests call static functions and compare points, and only the last
 * one needs a camera and a screen size.
 */
namespace Client.Tests;

public sealed class GeometryTests : ClientTest
{
    [Fact]
    public void AMarchLineIsRoundedOnlyAtRealTurnsWithRoom()
    {
        // The curve leaves the corner (5, 0) half a unit before and after it. Its middle point
        // weighs start, corner and end by 1/4, 1/2 and 1/4, so x is 1.125 + 2.5 + 1.25 = 4.875.
        Assert.Equal(
            [new(0, 0), new(4.5f, 0), new(4.875f, 0.125f), new(5, 0.5f), new(5, 5)],
            Common.SmoothTroopLine([new(0, 0), new(5, 0), new(5, 5)], 0.5f));
        // Here the turn is under five degrees, and in the next case the first leg is only 1 long,
        // so both lines keep their three points.
        Assert.Equal(3, Common.SmoothTroopLine([new(0, 0), new(5, 0), new(10, 0.4f)], 0.5f).Length);
        Assert.Equal(3, Common.SmoothTroopLine([new(0, 0), new(1, 0), new(1, 5)], 0.5f).Length);
    }

    [Fact]
    public void AClosedBorderStaysClosedAndKeepsItsExceptedCorners()
    {
        Vector2[] square = [new(0, 0), new(10, 0), new(10, 10), new(0, 10), new(0, 0)];

        var once = Common.SmoothLine(square, 1, true, [new(10, 10)]);
        var thrice = Common.SmoothLine(square, 1, true, [new(10, 10)], iterate: 2);

        // Each corner gives way to the points 1 before and 1 after it, except (10, 10). The start
        // is cut as well, so the ring now begins and ends at (0, 1).
        Assert.Equal([new(0, 1), new(1, 0), new(9, 0), new(10, 1), new(10, 10), new(1, 10), new(0, 9), new(0, 1)], once);
        Assert.Equal(thrice[0], thrice[^1]);
        Assert.Contains(new Vector2(10, 10), thrice);
        Assert.True(thrice.Length > once.Length);
    }

    [Fact]
    public void ASegmentIsClippedToARectangle()
    {
        // The four numbers are two opposite corners, not a corner and a size: the clipped points
        // lie at 1 and 3.
        var rect = new MapUIRect(1, 1, 3, 3);

        Assert.Equal([new(1, 2), new(3, 2)], MathUtil.RectIntersectSegment(rect, new(0, 2), new(4, 2)));
        Assert.Equal([new(3, 2), new(2, 2)], MathUtil.RectIntersectSegment(rect, new(4, 2), new(2, 2)));
        // An end inside the rectangle is kept and comes after the crossing, even when the segment
        // starts there.
        Assert.Equal([new(2, 3), new(2, 2)], MathUtil.RectIntersectSegment(rect, new(2, 2), new(2, 4)));
        Assert.Empty(MathUtil.RectIntersectSegment(rect, new(0, 0), new(4, 0.5f)));
    }

    [Fact]
    public void OnlyCrossingsOnTheSegmentAreGiven()
    {
        // The 9 is the squared radius. The circle around (1, 0) meets the line at -2 and 4, and -2
        // lies before the segment, so entry is NoCrossing.
        Assert.True(ClientUtils.LineInterCircle(new(0, 0), new(10, 0), new(1, 0), 9, out var entry, out var exit));
        Assert.Equal((ClientUtils.NoCrossing, new Vector2(4, 0)), (entry, exit));
        Assert.False(ClientUtils.LineInterCircle(new(0, 0), new(10, 0), new(5, 4), 9, out _, out _));
    }

    [Fact]
    public void TheCornersOfTheViewLieOnTheGround()
    {
        // From a height of 10 and with a field of view of 90 degrees, half the visible height is
        // 10. The screen is twice as wide as high, so half the width is 20.
        var holder = new SceneObject("camera") { Position = new Vector3(0, 10, 0), LocalAngles = new Vector3(90, 0, 0) };
        var camera = holder.Add(new Camera { FieldOfView = 90 });
        Screen.Resize(800, 400);

        var corners = Common.GetCameraCornors(camera, new Plane(Vector3.UnitY, 0));

        Assert.Equal([new(-20, 0, -10), new(20, 0, -10), new(20, 0, 10), new(-20, 0, 10)], corners.Select(corner => Vector3.Round(corner)));
        Assert.False(Common.IsInViewPort2D(camera, -22, 0));
        // x = -22 lies 2 of 40 units outside, a twentieth of the width, which a border of 0.1
        // still takes in.
        Assert.True(Common.IsInViewPort2D(camera, -22, 0, border: 0.1f));
    }
}
