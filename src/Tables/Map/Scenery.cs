namespace Tables;

public enum SceneryKind
{
    Mountain, Hill, Grove, Tree, Rocks,

    /// <summary>Undergrowth: a few plants, a patch covered by one of them, what grows along water, and what is found in one province only.</summary>
    Thicket, Drift, Reeds, Sign,
}

/// <summary>
/// A picture that stands on the land, in the look of whichever province it lands in. A tile's sample names it by its <see cref="Id"/>:
/// what a city clears away as one of its groves, and the rest as relief or as undergrowth.
/// </summary>
public readonly record struct Scenery(SceneryKind Kind, int Variant)
{
    /// <summary>Everything that is <see cref="IsSeenFromAfar"/>, at half its size. It fills one page, so that a whole kingdom is one draw.</summary>
    public const string FarAtlas = "map_far_scenery";

    /// <summary>The last variant of groves: a place in a wood on which no tree stands.</summary>
    public const int Glade = 5;

    private static readonly Dictionary<string, Scenery> s_byId = (
        from kind in Enum.GetValues<SceneryKind>()
        from variant in Enumerable.Range(1, VariantsOf(kind))
        select new Scenery(kind, variant)).ToDictionary(scenery => scenery.Id);

    public string Id => $"{(IsUndergrowth ? "Undergrowth" : Kind > SceneryKind.Hill ? "Grove" : "Relief")}_{Name}";

    /// <summary>Whether it stands for a ridge or a forest where the camera is farthest.</summary>
    public bool IsSeenFromAfar => Kind == SceneryKind.Mountain || (Kind == SceneryKind.Tree && Variant <= 2);

    /// <summary>It gives way only to what stands right on it.</summary>
    public bool IsUndergrowth => Kind >= SceneryKind.Rocks;

    private string Name => $"{Kind.ToString().ToLowerInvariant()}_{Variant}";

    public static int VariantsOf(SceneryKind kind) => kind switch
    {
        SceneryKind.Mountain => 8,
        SceneryKind.Grove => Glade,
        SceneryKind.Rocks or SceneryKind.Drift => 2,
        SceneryKind.Reeds or SceneryKind.Sign => 1,
        _ => 4,
    };

    public static string AtlasOf(SceneryKind kind) => kind <= SceneryKind.Hill ? "map_relief" : "map_tree_atlas";

    /// <summary>Null for the id of a template.</summary>
    public static Scenery? Find(string id) => s_byId.TryGetValue(id, out var scenery) ? scenery : null;

    public string NameIn(string country) => $"{country}_{Name}";

    public string SpriteIn(string country, bool isFar = false) => $"{(isFar ? FarAtlas : AtlasOf(Kind))}[{NameIn(country)}]";
}
