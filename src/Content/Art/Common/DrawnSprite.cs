using SkiaSharp;

namespace Content;

/// <summary>The nine-slice margins of a sprite, in pixels of its picture.</summary>
public readonly record struct SliceBorder(int Left, int Bottom, int Right, int Top)
{
    public SliceBorder(int all) : this(all, all, all, all)
    {
    }
}

/// <summary>A sprite that is drawn and waits to be packed.</summary>
public sealed record DrawnSprite(string Name, SKBitmap Bitmap)
{
    /// <summary>A share of the picture from its bottom left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public SliceBorder Border { get; init; }

    /// <summary>Pixels of the picture for each logical pixel.</summary>
    public float Density { get; init; } = 1;

    /// <summary>Cuts the empty margins off; the pivot stays on the same spot of the drawing. Sliced sprites are never cut.</summary>
    public bool Trim { get; init; }

    /// <summary>Further names for the same picture.</summary>
    public IReadOnlyList<string> Aliases { get; init; } = [];
}
