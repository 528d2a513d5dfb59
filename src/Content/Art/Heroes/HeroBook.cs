namespace Content;

/// <summary>The recipes of the heroes, with the colours, rig, parts and motions that they share. docs/art.md describes them.</summary>
internal sealed class HeroBook
{
    public const string Folder = "assets/art/heroes";
    public const string Cast = Folder + "/cast";
    public const string Troops = Folder + "/troops";

    private const string Library = Folder + "/parts";

    /// <param name="livery">Colours and parts that take the place of those of their names.</param>
    public HeroBook(List<RecipeLine> lines, List<RecipeLine>? livery = null)
    {
        livery ??= [];
        var colours = lines.Where(line => line.Section == "colours").Select(line => line.Name).ToHashSet();
        if (livery.Find(line => line.Section == "colours" && !colours.Contains(line.Name)) is { } unknown)
            throw unknown.Error($"there is no colour '{unknown.Name}' whose place this could take: {string.Join(", ", colours)}");
        Palette = new KitPalette(livery.Concat(lines).Where(line => line.Section == "colours").DistinctBy(line => line.Name));
        Heroes = KitRecipe.Group(lines.Where(line => line.Section == "heroes"));
        Rig = Named("rig") is [var rig] ? rig.Value : throw new ContentException(Folder, 1, "exactly one rig is needed");
        var parts = new Dictionary<string, KitRecipe>(Named("parts"));
        foreach (var part in KitRecipe.Group(livery.Where(line => line.Section == "parts")))
            parts[part.Head.Name] = part;
        Parts = parts;
        Motions = new Dictionary<string, KitRecipe>(Named("motions"));
        Names = [.. parts.Values.Concat(Heroes).Append(Rig).SelectMany(recipe => recipe.Names), .. Rig.Head.Settings.Keys];

        List<KeyValuePair<string, KitRecipe>> Named(string section)
        {
            var recipes = new OrderedDictionary<string, KitRecipe>();
            foreach (var recipe in KitRecipe.Group(lines.Where(line => line.Section == section)))
            {
                if (Stuff.ByName.ContainsKey(recipe.Head.Name) || !recipes.TryAdd(recipe.Head.Name, recipe))
                    throw recipe.Head.Error($"'{recipe.Head.Name}' exists already");
            }

            return [.. recipes];
        }
    }

    /// <summary>The inputs of a maker that paints from the book, besides its own recipes.</summary>
    public static IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Art/Heroes", Library,
        .. new[] { nameof(KitRecipe), nameof(KitStep), nameof(KitValues), nameof(KitPalette), nameof(ToneRamp) }
            .Select(type => $"src/Content/Art/Kit/{type}.cs"),
    ];

    public KitPalette Palette { get; }

    public IReadOnlyList<KitRecipe> Heroes { get; }

    /// <summary>The bones from back to front; its first line has the values that a hero need not give.</summary>
    public KitRecipe Rig { get; }

    public IReadOnlyDictionary<string, KitRecipe> Parts { get; }

    public IReadOnlyDictionary<string, KitRecipe> Motions { get; }

    /// <summary>What a hero, or the user of a part, can set.</summary>
    public HashSet<string> Names { get; }

    /// <summary>The shared parts with the recipes of one folder.</summary>
    public static HeroBook Read(Workspace workspace, string folder, List<RecipeLine>? livery = null) =>
        new([.. RecipeLine.Read(workspace, Library), .. RecipeLine.Read(workspace, folder)], livery);
}
