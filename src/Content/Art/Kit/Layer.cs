using SkiaSharp;

namespace Content;

/// <summary>One shape of a sprite with its material. The shape and all lengths are in pixels of the finished picture.</summary>
internal sealed record Layer(SKPath Shape, Finish Finish, SKColor Colour)
{
    /// <summary>The colour at the far end of the gradient.</summary>
    public SKColor To { get; init; } = Colour;

    public Fade Fade { get; init; }

    /// <summary>How far the edge's slope reaches inwards. A negative bevel sinks the shape into its ground.</summary>
    public float Bevel { get; init; }

    /// <summary>How far the darkening of the edge reaches inwards.</summary>
    public float Burn { get; init; }

    public float Line { get; init; }

    public SKColor LineColour { get; init; }

    public float Shadow { get; init; }

    public float Blur { get; init; }

    /// <summary>Pixels for each unit of the recipe, which sets the size of the grain.</summary>
    public float Scale { get; init; } = 1;

    public GrainRun Run { get; init; }

    /// <summary>The shape outside of which nothing is drawn.</summary>
    public SKPath? Clip { get; init; }

    /// <summary>The picture that is drawn in place of the shape.</summary>
    public Inset? Inset { get; init; }
}

/// <summary>The way a layer's gradient runs.</summary>
internal enum Fade
{
    Down,
    Across,
    Out,
    Sides,
}

/// <summary>The way the grain runs; around a frame it follows the nearest side.</summary>
internal enum GrainRun
{
    Across,
    Down,
    Around,
}
