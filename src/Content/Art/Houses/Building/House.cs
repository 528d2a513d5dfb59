namespace Content;

/// <summary>A built recipe, and the places on it that the game wants to know.</summary>
public sealed record House(Model Model, IReadOnlyList<HouseAnchor> Anchors)
{
    public IEnumerable<HouseAnchor> Marked(HouseAnchorKind kind) => Anchors.Where(anchor => anchor.Kind == kind);
}

/// <summary>A place in a house's model, and the scale of the part that stands there.</summary>
public readonly record struct HouseAnchor(HouseAnchorKind Kind, Vector3 Place, float Scale);

public enum HouseAnchorKind
{
    Roof,
    Smoke,
    Sails,

    /// <summary>Where a guard walks along a stretch of wall.</summary>
    Walk,
}
