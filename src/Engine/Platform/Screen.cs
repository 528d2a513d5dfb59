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

    /// <summary>
    /// How many times as large the desktop shows everything as with its real pixels, which then are too small to be missed one by one.
    /// Some desktops count it into the density, and others leave logical pixels as they are.
    /// </summary>
    public static float DisplayScale { get; private set; } = 1;

    /// <summary>Logical pixels to the inch, as desktops count them.</summary>
    public static float Dpi => 96;

    /// <summary>A desktop window has no notch, so this is all of it.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>Whether the screen saver is held off.</summary>
    public static bool KeepAwake { get; set; }

    /// <summary>Called by the window, and by tests that have none.</summary>
    /// <param name="width">In logical pixels.</param>
    /// <param name="height">In logical pixels.</param>
    /// <param name="density"><see cref="Density"/>.</param>
    /// <param name="displayScale"><see cref="DisplayScale"/>; never below the density.</param>
    public static void Resize(int width, int height, float density = 1, float displayScale = 1) =>
        (Width, Height, Density, DisplayScale) = (Math.Max(1, width), Math.Max(1, height), density, Math.Max(density, displayScale));

    private static void Reset()
    {
        Resize(DefaultWidth, DefaultHeight);
        KeepAwake = false;
    }
}
