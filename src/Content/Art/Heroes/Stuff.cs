namespace Content;

/// <summary>How a material of a hero's costume takes the light.</summary>
/// <param name="Shade">What its colour is multiplied with in the shade.</param>
/// <param name="Light">The strength of its light tone.</param>
/// <param name="Softness">How gradually one tone turns into the next.</param>
/// <param name="Glint">The strength of the sun's reflection.</param>
/// <param name="Grain">The strength of the marks of the brush.</param>
internal sealed record Stuff(Vector3 Shade, float Light, float Softness, float Glint = 0, float Grain = 0)
{
    /// <summary>Unlit colour without a line.</summary>
    public static readonly Stuff Flat = new(Vector3.One, 0, 0);

    /// <summary>Darkens what lies below it: folds, hollows.</summary>
    public static readonly Stuff Dark = new(Vector3.Zero, 0, 0);

    /// <summary>Brightens what lies below it.</summary>
    public static readonly Stuff Bright = new(Vector3.One, 1, 0);

    public static readonly IReadOnlyDictionary<string, Stuff> ByName = new Dictionary<string, Stuff>
    {
        ["flat"] = Flat,
        ["shade"] = Dark,
        ["light"] = Bright,
        ["skin"] = new(new(0.97f, 0.84f, 0.8f), 0.35f, 0.04f),
        ["cloth"] = new(new(0.74f, 0.71f, 0.82f), 0.5f, 0.035f, Grain: 0.06f),
        ["leather"] = new(new(0.76f, 0.68f, 0.74f), 0.75f, 0.04f, 0.12f, 0.09f),
        ["hair"] = new(new(0.76f, 0.68f, 0.76f), 0.9f, 0.025f, 0.1f),
        ["fur"] = new(new(0.78f, 0.73f, 0.8f), 0.6f, 0.06f, Grain: 0.3f),
        ["metal"] = new(new(0.68f, 0.66f, 0.76f), 1.15f, 0.025f, 0.9f, 0.02f),
    };

    /// <summary>Whether things of it have a body: they are lit, outlined and cast shadows.</summary>
    public bool IsSolid => Softness > 0;
}
