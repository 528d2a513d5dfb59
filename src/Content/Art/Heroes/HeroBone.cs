using SkiaSharp;

namespace Content;

/// <summary>A part of a hero that moves as one, with what is painted on it. All is in pixels of the figure at rest.</summary>
/// <param name="Frame">From the coordinates in which its children are placed.</param>
/// <param name="Canvas">From the coordinates in which it is painted.</param>
/// <param name="Pivot">The point about which it turns.</param>
internal sealed record HeroBone(string Name, HeroBone? Parent, SKMatrix Frame, SKMatrix Canvas, SKPoint Pivot)
{
    /// <summary>The name of the look that a bone has unless an animation chooses another.</summary>
    public const string Rest = "rest";

    /// <summary>Whether its shadow is painted onto the bones behind it; only those that hardly move can.</summary>
    public bool CastsShadow { get; init; }

    public bool IsInPortrait { get; init; }

    public bool IsInFigure { get; init; }

    /// <summary>The width of the line around what is painted on it.</summary>
    public float Contour { get; init; }

    /// <summary>Whether it adds light to what is behind it.</summary>
    public bool Glows { get; init; }

    /// <summary>Whether it goes on from its parent without a line across the joint, as a forearm does.</summary>
    public bool IsSeamless { get; init; }

    public OrderedDictionary<string, List<Patch>> Looks { get; } = [];

    public int Depth => Parent == null ? 0 : Parent.Depth + 1;
}
