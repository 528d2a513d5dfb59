namespace Tables;

public enum SceneryKind
{
    Mountain, Hill, Grove, Tree, Rocks, Thicket,
}

/// <summary>
/// A picture that stands on the land, in the look of whichever province it lands in. A tile's sample names it by its <see cref="Id"/>:
/// what a city clears away as one of its groves, and the rest as relief or as undergrowth.
/// </summary>
public readonly record struct Scenery(SceneryKind Kind, int Variant)
{
    /// <summary>Everything that is <see cref="IsSeenFromAfar"/>, at half its size. It fills one page, so that a whole kingdom is one draw.</summary>
    public const string FarAtlas = "map_far_scenery";

    private static readonly Dictionary<string, Scenery> s_byId = (
        from kind in Enum.GetValues<SceneryKind>()
        from variant in Enumerable.Range(1, VariantsOf(kind))
        select new Scenery(kind, variant)).ToDictionary(scenery => scenery.Id);

    public string Id => $"{(IsUndergrowth ? "Undergrowth" : Kind > SceneryKind.Hill ? "Grove" : "Relief")}_{Name}";

    /// <summary>It gives way only to what stands right on it.</summary>
    public bool IsUndergrowth => Kind is SceneryKind.Rocks or SceneryKind.Thicket;

    /// <summary>Whether it stands for a ridge or a forest where the camera is farthest.</summary>
    public bool IsSeenFromAfar => Kind == SceneryKind.Mountain || (Kind == SceneryKind.Tree && Variant <= 2);

    private string Name => $"{Kind.ToString().ToLowerInvariant()}_{Variant}";

    public static int VariantsOf(SceneryKind kind) => kind switch { SceneryKind.Mountain => 8, SceneryKind.Rocks => 2, SceneryKind.Thicket => 6, _ => 4 };

    public static string AtlasOf(SceneryKind kind) =>
        kind is SceneryKind.Grove or SceneryKind.Tree or SceneryKind.Thicket ? "map_tree_atlas" : "map_relief";

    /// <summary>Null for the id of a template.</summary>
    public static Scenery? Find(string id) => s_byId.TryGetValue(id, out var scenery) ? scenery : null;

    public string NameIn(string country) => $"{country}_{Name}";

    public string SpriteIn(string country, bool isFar = false) => $"{(isFar ? FarAtlas : AtlasOf(Kind))}[{NameIn(country)}]";
}
