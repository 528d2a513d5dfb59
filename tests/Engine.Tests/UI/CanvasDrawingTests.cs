/*
 * Draws a small on-screen canvas and compares single pixels to check masks, rectangle clips,
 * canvas order and group opacity. The constructor builds the canvas, whose object is the root of
 * what the tests draw. Tests stack stretched images with Cover, narrow or move some of them, then
 * call DrawFrame and sample points, with y counted from the bottom.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class CanvasDrawingTests : DrawingTest
{
    private readonly SceneObject _root;

    public CanvasDrawingTests()
    {
        var canvas = Canvas.CreateOnScreen("Canvas");
        // Makes one canvas unit one pixel, so offsets below can be read as pixel positions.
        canvas.ReferenceSize = new Vector2(Size);
        Camera.LayerMask = 0;
        _root = canvas.Object;
    }

    [Fact]
    public void MasksNestHoldForTheGreyMaterialAndEndWithTheirChildren()
    {
        var leftHalf = Cover(_root, "red");
        (leftHalf.Type, leftHalf.FillAmount) = (ImageType.Filled, 0.5f);
        leftHalf.Object.Add<Mask>();
        var lowerHalf = Cover(leftHalf.Object, "blue");
        (lowerHalf.Type, lowerHalf.FillMethod, lowerHalf.FillAmount) = (ImageType.Filled, ImageFill.FromBottom, 0.5f);
        lowerHalf.Object.Add(new Mask { ShowGraphic = false });
        // Lime turns into #969696: 0x96 is 150, or 0.587 of 255, the usual luminance weight of
        // green.
        Cover(lowerHalf.Object, "lime").Material = Material.Grey;
        var next = Cover(_root, "blue");
        // Starts at x 56, outside the left half, so yellow at x 60 proves that the first mask
        // ended with its children.
        next.RectTransform.OffsetMin = new Vector2(56, 0);
        next.Object.Add(new Mask { ShowGraphic = false });
        Cover(next.Object, "yellow");

        var picture = DrawFrame();
        AssertPixel("#969696", picture, 16, 16);
        AssertPixel("red", picture, 16, 48);
        AssertPixel("black", picture, 48, 16);
        AssertPixel("yellow", picture, 60, 16);
    }

    [Fact]
    public void ClipsIntersectAndFollowTheirRectangle()
    {
        var outer = Cover(_root, "clear").Object.Add<RectMask2D>();
        outer.RectTransform.OffsetMax = new Vector2(-32, 0);
        var inner = Cover(outer.Object, "clear").Object.Add<RectMask2D>();
        // Reaches 100 past the outer clip, so black at (48, 16) is the outer clip's doing and
        // black at (16, 48) the inner one's.
        inner.RectTransform.OffsetMax = new Vector2(100, -32);
        Cover(inner.Object, "red").RectTransform.SizeDelta = new Vector2(500);
        var picture = DrawFrame();
        AssertPixel("red", picture, 16, 16);
        AssertPixel("black", picture, 48, 16);
        AssertPixel("black", picture, 16, 48);

        outer.RectTransform.AnchoredPosition += new Vector2(32, 0);
        picture = DrawFrame();
        AssertPixel("black", picture, 16, 16);
        AssertPixel("red", picture, 48, 16);
    }

    [Fact]
    public void CanvasOrderBeatsTheTreeAndGroupsMultiplyAcrossCanvases()
    {
        var holder = Cover(_root, "clear").Object.Add<CanvasGroup>();
        var nested = Cover(holder.Object, "white").Object.Add<Canvas>();
        nested.Object.Add(new CanvasGroup { Alpha = 0.5f });
        Cover(_root, "black");
        AssertPixel("black", DrawFrame());

        nested.SortingOrder = 1;
        AssertPixel("#808080", DrawFrame());

        // Half of white over black was 128, or 0x80; halving the outer group too leaves 64, or
        // 0x40.
        holder.Alpha = 0.5f;
        AssertPixel("#404040", DrawFrame());
    }

    private static Image Cover(SceneObject parent, string color)
    {
        var image = new SceneObject(color, parent).Add(new Image { Color = Color.Parse(color) });
        image.RectTransform.Stretch();
        return image;
    }

    private Texture DrawFrame()
    {
        Step();
        return Draw();
    }
}
