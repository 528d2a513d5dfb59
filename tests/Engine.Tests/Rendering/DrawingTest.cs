/*
 * Opens an offscreen window, a graphics device on its GL context and a camera, and takes them down
 * again after the test. Derived tests build a scene with AddSprite or Painting, call Draw and
 * compare single pixels with AssertPixel. Draw does not step the clock, so a scene can be changed
 * and drawn again within the same frame.
 */
namespace Engine.Tests;

/// <summary>Gives a test a window off screen and a camera that maps one scene unit to one pixel, with (0, 0) at the bottom left.</summary>
public abstract class DrawingTest : EngineTest
{
    protected const int Size = 64;

    private readonly Window _window;

    protected DrawingTest()
    {
        _window = new Window("test", Size, Size, offscreen: true);
        Device = new GraphicsDevice(_window.Gl);
        // Half the height is 32 units round the centre (32, 32), so the view spans 0 to 64 both
        // ways.
        Camera = new SceneObject("camera") { Position = new Vector3(Size / 2, Size / 2, -10) }
            .Add(new Camera { Orthographic = true, OrthographicSize = Size / 2, FarClip = 100 });
    }

    protected GraphicsDevice Device { get; }

    protected Camera Camera { get; }

    public override void Dispose()
    {
        // The GL error is read while the context still exists, but asserted only after the
        // cleanup, so that a failure does not skip it.
        var error = _window.Gl.GetError();
        Device.Dispose();
        _window.Dispose();
        base.Dispose();
        Assert.Equal(Silk.NET.OpenGL.GLEnum.NoError, error);
        // A test that expects a log message has to clear Logged before it ends.
        Assert.Empty(Logged);
    }

    protected static void AssertPixel(string expected, Texture picture, int x = Size / 2, int y = Size / 2)
    {
        Color actual = picture.GetPixel(x, y);
        var difference = Vector4.Abs(actual.ToVector() - Color.Parse(expected).ToVector());
        // Two steps of 255 in a channel pass as rounding; alpha is compared as well.
        Assert.True(Vector4.LessThanAll(difference, new Vector4(3 / 255f)), $"({x}, {y}) is {actual}, not {expected}");
    }

    /// <summary>A sprite that covers the whole picture, or the given part.</summary>
    protected static SpriteRenderer AddSprite(
        string color, Rect? area = null, float z = 0, Texture? texture = null, SceneObject? parent = null)
    {
        var sprite = new Sprite(texture ?? Texture.White, Vector2.Zero);
        var rect = area ?? new Rect(0, 0, Size, Size);
        var node = new SceneObject(color, parent)
        {
            Position = new Vector3(rect.Min, z),
            LocalScale = new Vector3(rect.Size / sprite.LocalMax, 1),
        };
        return node.Add(new SpriteRenderer { Sprite = sprite, Color = Color.Parse(color) });
    }

    /// <summary>A material whose shader paints one GLSL expression.</summary>
    protected static Material Painting(string expression, string declarations = "") => new(new Shader("test", $$"""
        {{declarations}}
        VARYING vec2 uv;
        VARYING vec3 normal;
        #ifdef VERTEX
        void main() { gl_Position = clipPosition(); uv = aUv; normal = aNormal; }
        #else
        void main() { fragColor = {{expression}}; }
        #endif
        """));

    protected Texture Draw()
    {
        FrameRenderer.Prepare();
        Device.DrawFrame(Size, Size);
        return Device.ReadScreen();
    }
}
