/*
 * Sorts recipe lines into civilisations, surfaces and named recipes in one pass, and answers
 * look-ups from them afterwards. The order of lines matters, since an indented line becomes a part
 * of the recipe head read last before it. Names are unique across all recipe sections, and
 * buildings are also checked for clashing types. Each style gets the list of surfaces together
 * with the book itself.
 */
namespace Content;

/// <summary>All that is written under <c>assets/art/houses</c>: civilisations, surfaces and recipes.</summary>
public sealed class HouseBook
{
    public const int Ages = 5;
    public const string Folder = "assets/art/houses";
    public const string Buildings = $"{Folder}/buildings";

    private static readonly string[] s_basics = [$"{Folder}/styles.txt", $"{Folder}/props.txt"];

    private readonly Dictionary<string, HouseRecipe> _recipes = [];
    private readonly List<RecipeLine> _surfaces = [];
    private readonly List<Civilisation> _civilisations = [];

    public HouseBook(Workspace workspace) : this(RecipeLine.Read(workspace, Folder))
    {
    }

    public HouseBook(IEnumerable<RecipeLine> lines)
    {
        HouseRecipe? recipe = null;
        foreach (var line in lines)
        {
            // These two sections are handled before the test for indentation, so their lines never
            // become parts and never change the current recipe.
            if (line.Section == "civilisations")
                _civilisations.Add(new(line.Name, line.Whole("id"), line.Choice<BuildingManner>("manner")));
            else if (line.Section == "surfaces")
                _surfaces.Add(line);
            else if (line.IsIndented)
                (recipe ?? throw line.Error("a part stands before any recipe")).Parts.Add(line);
            else if (!_recipes.TryAdd(line.Name, recipe = new(line, [])))
                throw line.Error($"'{line.Name}' has a recipe already");
            else if (line.Section == "buildings")
                VerifyBuilding(line);
        }
    }

    private void VerifyBuilding(RecipeLine head)
    {
        head.Allow("type", "variant", "page");
        head.AllowWords(1);
        // The head is in the dictionary already when this runs, so it has to be left out of its
        // own twins. Only buildings read earlier are compared, hence the later line gets the
        // error.
        var twins = Section("buildings").Where(other => other.Head != head && other.Head.Whole("type") == head.Whole("type"));
        // Two heads without a variant count as equal. One building of a type may therefore go
        // without, and each further one needs a variant that differs from the others.
        if (twins.FirstOrDefault(other => other.Head.Text("variant", "") == head.Text("variant", "")) is { } twin)
            throw head.Error($"'{twin.Name}' has this type already: another look of it needs a variant=");
    }

    /// <summary>The recipes that those of other folders build on.</summary>
    public static IEnumerable<string> Shared => [.. s_basics, Buildings];

    /// <summary>The inputs of every maker that builds houses. One that draws all buildings has their folder besides.</summary>
    public static IEnumerable<string> Inputs =>
        [.. s_basics, NamedRecipes.In(Buildings), "src/Content/Art/Houses/Building", .. Model.Inputs];

    public IReadOnlyList<Civilisation> Civilisations => _civilisations;

    public IEnumerable<HouseRecipe> Section(string name) => _recipes.Values.Where(recipe => recipe.Head.Section == name);

    public HouseRecipe? Find(string name) => _recipes.GetValueOrDefault(name);

    public HouseStyle Style(Civilisation civilisation, int age) => new(this, civilisation, age, _surfaces);

    /// <summary>
    /// Throws if no civilisation has this key, or more than one.
    /// </summary>
    public HouseStyle Style(string civilisation, int age) => Style(_civilisations.Single(known => known.Key == civilisation), age);
}
