/*
 * Checks how anchors, offsets and size turn into places in the parent and on the screen. The
 * numbers rest on a canvas reference of 1440 by 810, where one unit is one pixel on a screen of
 * that size. Apart from the resize test, positions are read right after a change without a Step,
 * so they must be current at once. Placed counts y from the top.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class RectTransformTests : UITest
{
    /// <summary>
    /// The smaller ratio of screen to reference sets the scale. For 2400 by 1080 that is 1080 /
    /// 810, or 4/3, so the canvas measures 1800 by 810.
    /// </summary>
    [Theory]
    [InlineData(1440, 810, 1440, 810)]
    [InlineData(2400, 1080, 1800, 810)]
    [InlineData(1024, 768, 1440, 1080)]
    public void CanvasIsNeverSmallerThanItsReferenceAndCoversTheScreen(int width, int height, float canvasWidth, float canvasHeight)
    {
        var full = Box(Root, 0, 0, 1, 1);
        full.Stretch();
        Screen.Resize(width, height);
        Step();

        AssertNear(new Vector2(canvasWidth, canvasHeight), full.Size);
        AssertNear(Vector2.Zero, full.LocalToScreen(full.Rect.Min));
        AssertNear(new Vector2(width, height), full.LocalToScreen(full.Rect.Max));
    }

    [Fact]
    public void ChildrenFollowTheirParentsSizeEvenWhileHidden()
    {
        var parent = Box(Root, 0, 0, 200, 100);
        var child = Box(parent.Object, 0, 0, 0, 0);
        child.Set(new Vector2(0.5f, 0), Vector2.One, Vector2.Zero, Vector2.Zero);
        child.OffsetMin = new Vector2(10, 5);
        child.OffsetMax = new Vector2(-20, -15);
        parent.Object.SetActive(false);
        parent.Size = new Vector2(400, 300);

        // The left edge is 400 / 2 + 10 = 210 and the right one 400 - 20 = 380; the height is 300
        // - 5 - 15 = 280.
        Assert.Equal(new Rect(210, 15, 170, 280), Placed(child));
    }

    [Fact]
    public void MovingTheObjectMovesTheAnchoredPositionButScalingLeavesItExact()
    {
        var rect = new SceneObject("r", Root).Add<RectTransform>();
        rect.Set(Vector2.One, Vector2.One, new Vector2(-0.1f, -0.3f), new Vector2(50));
        rect.Object.LocalScale = new Vector3(2);
        // Compared exactly, because working the value out again from a local position near 720
        // would round these fractions.
        Assert.Equal(new Vector2(-0.1f, -0.3f), rect.AnchoredPosition);

        // Local positions count from the middle of the canvas, so the anchored corner is at (720,
        // 405) and the difference is (-20, -5).
        rect.Object.LocalPosition = new Vector3(700, 400, 0);
        Assert.Equal(new Vector2(-20, -5), rect.AnchoredPosition);
    }

    [Fact]
    public void NewParentKeepsAnchoredPositionOrWorldPlace()
    {
        var (left, right) = (Box(Root, 0, 0, 100, 100), Box(Root, 500, 0, 100, 100));
        var rect = Box(left.Object, 10, 20, 5, 5);
        rect.Object.SetParent(right.Object);
        AssertNear(new Vector2(510, 20), rect.LocalToScreen(Vector2.Zero));

        // Keeps the place on screen and changes the anchored position instead, from 10 to 510.
        rect.Object.SetParent(left.Object, keepWorld: true);
        AssertNear(new Vector2(510, 20), rect.AnchoredPosition);

        rect.Object.Park(null);
        rect.Object.Unpark(left.Object);
        AssertNear(new Vector2(510, 20), rect.LocalToScreen(Vector2.Zero));
    }

    [Fact]
    public void ScreenPointsConvertThroughRotationAndFailWithoutTouchingTheResult()
    {
        var rect = Box(Root, 300, 200, 100, 50);
        rect.Object.LocalAngles = new Vector3(0, 0, 90);
        // The point's offset (-20, 60) turned back by 90 degrees is (60, 20), and halved by the
        // scale (30, 10). The zero depth scale must not prevent this.
        rect.Object.LocalScale = new Vector3(2, 2, 0);
        var local = Vector2.Zero;
        Assert.True(rect.ScreenToLocal(new Vector2(280, 260), null, ref local));
        AssertNear(new Vector2(30, 10), local);

        rect.Object.LocalScale = Vector3.Zero;
        // Zero scale cannot be undone, so the call fails and the earlier result has to stay.
        Assert.False(rect.ScreenToLocal(new Vector2(1, 1), null, ref local));
        AssertNear(new Vector2(30, 10), local);
    }

    [Fact]
    public void MirrorSwapsLeftAndRight()
    {
        var rect = Box(Box(Root, 0, 0, 200, 100).Object, 20, 0, 50, 100);
        rect.Mirror();
        // The distance to the left edge becomes the distance to the right one: 200 - 20 - 50 =
        // 130.
        Assert.Equal(new Rect(130, 0, 50, 100), Placed(rect));
        rect.Mirror();
        Assert.Equal(new Rect(20, 0, 50, 100), Placed(rect));
    }
}
