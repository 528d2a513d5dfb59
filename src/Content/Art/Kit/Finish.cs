namespace Content;

/// <summary>The fine texture of a surface.</summary>
internal enum Grain
{
    None,
    Brush,
    Wood,
    Fibre,
    Speckle,
    Weave,
}

/// <summary>How a material takes the light.</summary>
/// <param name="Relief">How strongly slopes are lit and shaded.</param>
/// <param name="Sweep">How much lighter the top is than the bottom.</param>
/// <param name="Gloss">The strength of the sun's reflection.</param>
/// <param name="Mirror">The strength of the light and dark bands that polished things reflect.</param>
/// <param name="IsCut">Whether the bevel is a straight facet instead of a rounded shoulder.</param>
internal sealed record Finish(float Relief, float Sweep, float Gloss, float Mirror, Grain Grain = Grain.None, bool IsCut = false)
{
    /// <summary>Unlit colour, for glows, shades and markings.</summary>
    public static readonly Finish Flat = new(0, 0, 0, 0);

    public static readonly IReadOnlyDictionary<string, Finish> ByName = new Dictionary<string, Finish>
    {
        ["flat"] = Flat,
        ["paint"] = new(0.8f, 0.4f, 0.12f, 0, Grain.Brush),
        ["enamel"] = new(0.75f, 0.55f, 0.6f, 0),
        ["metal"] = new(1.1f, 0.35f, 0.9f, 0.21f),
        ["chisel"] = new(1.05f, 0.45f, 0.25f, 0.1f, IsCut: true),
        ["wood"] = new(0.75f, 0.22f, 0.1f, 0, Grain.Wood),
        ["paper"] = new(0.4f, 0.08f, 0, 0, Grain.Fibre),
        ["stone"] = new(0.85f, 0.3f, 0, 0, Grain.Speckle, IsCut: true),
        ["cloth"] = new(0.7f, 0.35f, 0, 0, Grain.Weave),
    };
}
