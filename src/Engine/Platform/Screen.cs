namespace Engine;

/// <summary>The drawing area in logical pixels. It may change in any frame.</summary>
public static class Screen
{
    public const int DefaultWidth = 1440;
    public const int DefaultHeight = 810;

    static Screen() => GameLoop.Resetting += Reset;

    public static int Width { get; private set; } = DefaultWidth;

    public static int Height { get; private set; } = DefaultHeight;

    public static Vector2 Size => new(Width, Height);

    /// <summary>Real pixels for each logical one. It refines drawing and changes nothing else.</summary>
    public static float Density { get; private set; } = 1;

    /// <summary>Logical pixels to the inch, as desktops count them.</summary>
    public static float Dpi => 96;

    /// <summary>A desktop window has no notch, so this is all of it.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>Whether the screen saver is held off.</summary>
    public static bool KeepAwake { get; set; }

    /// <summary>Called by the window, and by tests that have none.</summary>
    public static void Resize(int width, int height, float density = 1) =>
        (Width, Height, Density) = (Math.Max(1, width), Math.Max(1, height), density);

    private static void Reset()
    {
        Resize(DefaultWidth, DefaultHeight);
        KeepAwake = false;
    }
}
