using SkiaSharp;

namespace Content;

/// <summary>One painted shape of a hero. The shape and all lengths are in pixels, counted from between the feet with y down.</summary>
internal sealed record Patch(SKPath Shape, Stuff Stuff, SKColor Colour)
{
    /// <summary>The colour at the bottom.</summary>
    public SKColor To { get; init; } = Colour;

    public float Line { get; init; }

    /// <summary>The length of the shadow that it casts on what it covers.</summary>
    public float Cast { get; init; }

    /// <summary>1 swells like a cushion; less is flat with round edges.</summary>
    public float Roundness { get; init; } = 1;

    public float Blur { get; init; }

    /// <summary>The shape outside of which nothing is drawn.</summary>
    public SKPath? Clip { get; init; }

    /// <summary>Whether it is part of the outline of the whole.</summary>
    public bool IsBody => Line > 0 && Clip == null;
}
