using Engine.UI;

namespace Engine.Tests;

/// <summary>Gives a test a screen canvas on which one unit is one pixel, and a finger.</summary>
public abstract class UITest : EngineTest
{
    protected UITest() => Canvas = Canvas.CreateOnScreen("Canvas");

    protected Canvas Canvas { get; }

    protected SceneObject Root => Canvas.Object;

    /// <summary>A rectangle placed by its lower left corner from that of its parent.</summary>
    protected static RectTransform Box(SceneObject parent, float x, float y, float width, float height, string name = "box")
    {
        var rect = new SceneObject(name, parent).Add(new RectTransform { Pivot = Vector2.Zero });
        rect.Set(Vector2.Zero, Vector2.Zero, new Vector2(x, y), new Vector2(width, height));
        return rect;
    }

    protected static SceneObject Plate(SceneObject parent, float x, float y, float width, float height, string name = "plate") =>
        Box(parent, x, y, width, height, name).Object.Add<Image>().Object;

    /// <summary>The rectangle from its parent's upper left corner, y downwards, as layouts count.</summary>
    protected static Rect Placed(RectTransform rect)
    {
        var (bounds, parent) = (rect.BoundsIn(rect.ParentRect!), rect.ParentRect!.Rect);
        return new Rect(bounds.X - parent.X, parent.YMax - bounds.YMax, bounds.Width, bounds.Height);
    }

    protected static void AssertNear(Vector2 expected, Vector2 actual, float tolerance = 0.01f) =>
        Assert.True(Vector2.Distance(expected, actual) <= tolerance, $"Expected {expected}, got {actual}.");

    protected void MoveTo(float x, float y)
    {
        InputFeed.MovePointer(new Vector2(x, y));
        Step();
    }

    protected void Press(float x, float y)
    {
        InputFeed.MovePointer(new Vector2(x, y));
        InputFeed.Press();
        Step();
    }

    protected void Release()
    {
        InputFeed.Release();
        Step();
    }

    protected void Tap(float x, float y)
    {
        Press(x, y);
        Release();
    }

    /// <summary>Runs a frame and does all of its drawing that needs no graphics card.</summary>
    protected void Frame()
    {
        Step();
        FrameRenderer.Prepare();
    }
}
