/*
 * Sorts recipe lines by section and converts them once into lookups that the figures read from.
 * Surfaces, states and motions become objects here, so a bad line among them fails even if no
 * figure uses it. Parts and figures stay recipes, which Figure walks later with its own values.
 */
namespace Content;

/// <summary>What the recipes of all figures share: states, surfaces, parts and motions. docs/art.md describes them.</summary>
internal sealed class FigureBook
{
    public const string Folder = "assets/art/figures";
    public const string Library = Folder + "/parts";

    private readonly Dictionary<string, Surface> _surfaces;

    public FigureBook(List<RecipeLine> lines)
    {
        _surfaces = Named("surfaces").ToDictionary(entry => entry.Key, entry => SurfaceOf(entry.Value.Head));
        States = Named("states").ToDictionary(entry => entry.Key, entry => FigureState.Of(entry.Value.Head));
        Parts = Named("parts");
        Motions = Named("motions").ToDictionary(entry => entry.Key, entry => entry.Value.Steps.ConvertAll(line => new JointTrack(line)));
        Figures = [.. Named("figures").Values];
        // Needs Parts and Figures, so it comes after both.
        Names = [.. Parts.Values.Concat(Figures).SelectMany(recipe => recipe.Names)];

        // Names must be unique within a section, across all the lines given to the book. The
        // ordered dictionary keeps the recipes in reading order, which Figures passes on.
        OrderedDictionary<string, KitRecipe> Named(string section)
        {
            var recipes = new OrderedDictionary<string, KitRecipe>();
            foreach (var recipe in KitRecipe.Group(lines.Where(line => line.Section == section)))
            {
                if (!recipes.TryAdd(recipe.Head.Name, recipe))
                    throw recipe.Head.Error($"'{recipe.Head.Name}' exists already");
            }

            return recipes;
        }
    }

    public IReadOnlyDictionary<string, FigureState> States { get; }

    public IReadOnlyDictionary<string, KitRecipe> Parts { get; }

    public IReadOnlyDictionary<string, List<JointTrack>> Motions { get; }

    public IReadOnlyList<KitRecipe> Figures { get; }

    /// <summary>What the users of parts can set.</summary>
    public HashSet<string> Names { get; }

    /// <summary>A named surface, or a plain one of a colour.</summary>
    public Surface Surface(string name) => _surfaces.GetValueOrDefault(name) ?? new Surface(Colours.Parse(name));

    private static Surface SurfaceOf(RecipeLine line)
    {
        line.Allow("pattern", "size");
        line.AllowWords(2, "metal", "glows", "tinted", "bare");
        // The colour is parsed through the line's Convert, while the flags after it are optional
        // words: without them the surface is outlined and has no metal, gloss, glow or tint.
        var colour = line.Convert(line.Word(1), Colours.Parse);
        return new Surface(colour, line.Choice<Pattern>("pattern", Pattern.Plain), line.Number("size", 0.15f))
        {
            Metal = line.Has("metal"),
            Gloss = line.Has("metal") ? 0.7f : 0,
            Glow = line.Has("glows") ? 1 : 0,
            Tint = line.Has("tinted") ? 1 : 0,
            Outlined = !line.Has("bare"),
        };
    }
}
