namespace Engine.UI;

/// <summary>One of nine places in a rectangle, for text and for the children of layout groups.</summary>
public enum Alignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

/// <summary>A direction of layout; its value indexes a vector.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>Arithmetic on alignments.</summary>
public static class AlignmentExtensions
{
    /// <summary>The share of the free space that lies before the content: 0 at the left or top, 1 at the right or bottom.</summary>
    public static float Fraction(this Alignment alignment, Axis axis) =>
        (axis == Axis.Horizontal ? (int)alignment % 3 : (int)alignment / 3) * 0.5f;

    /// <summary>Swaps left and right.</summary>
    public static Alignment Mirrored(this Alignment alignment) => alignment + 2 - 2 * ((int)alignment % 3);
}
