namespace Content;

/// <summary>
/// Puts recipes into a model, in one style. A unit is a cell of the city's grid. The viewer sees the sides that face −x (left, in the
/// sun) and −z (right, in the shade).
/// </summary>
public sealed partial class HouseBuilder(Model model, HouseStyle style)
{
    /// <summary>Everything is built this much taller than written, because the steep view shortens walls.</summary>
    public const float Stretch = 1.2f;

    private const int DeepestNesting = 12;

    private static readonly string[] s_settings =
    [
        "age", "civ", "y", "turn", "pitch", "roll", "scale", "repeat", "step", "spin", "paint",
        "floors", "door", "ridge", "roof", "top", "wall", "rise", "of", "shade", "mark", "page",
    ];

    private static readonly string[] s_words = ["chimney", "flag", "timber", "moving"];

    private readonly List<HouseAnchor> _anchors = [];
    private bool _leavesOutMoving;
    private Surface? _paint;
    private int _depth;
    private int _draws;

    private int Age => style.Age;

    private BuildingManner Manner => style.Civilisation.Manner;

    /// <summary>A recipe by itself, turned as it stands in a city.</summary>
    public static Model Build(HouseStyle style, string recipe)
    {
        var model = new Model();
        using (model.At(Vector3.Zero, Lens.CityYaw))
            new HouseBuilder(model, style).Add(recipe);
        return model;
    }

    /// <summary>The same without its <c>moving</c> parts, which the game adds at their anchors.</summary>
    public static House BuildForCity(HouseStyle style, string recipe)
    {
        var model = new Model();
        var builder = new HouseBuilder(model, style) { _leavesOutMoving = true };
        using (model.At(Vector3.Zero, Lens.CityYaw))
            builder.Add(recipe);
        return new House(model, builder._anchors);
    }

    /// <summary>Builds the recipes that a setting names, so that every fault of theirs is told before anything is drawn.</summary>
    public static void Verify(HouseStyle style, RecipeLine line, string key)
    {
        foreach (var recipe in line.List(key))
        {
            if (style.Book.Find(recipe) == null)
                throw line.GiverOf(key).Error($"there is no recipe '{recipe}'");
            Build(style, recipe);
        }
    }

    /// <summary>Adds a recipe at the origin of the model's present scope.</summary>
    public void Add(string recipe)
    {
        using (model.Scaled(1, Stretch, 1))
            AddParts(style.Book.Find(recipe) ?? throw new ArgumentException($"There is no recipe {recipe}.", nameof(recipe)));
    }

    private void AddParts(HouseRecipe recipe)
    {
        if (++_depth > DeepestNesting)
            throw recipe.Head.Error($"'{recipe.Name}' is a part of itself");
        foreach (var line in recipe.Parts.Where(style.Holds))
        {
            line.Allow(s_settings);
            try
            {
                Repeat(new HousePart(line, style));
            }
            catch (FormatException error)
            {
                throw line.Error(error.Message);
            }
        }

        _depth--;
    }

    private void Repeat(HousePart part)
    {
        var step = part.Line.Numbers("step") switch
        {
            [] => Vector3.Zero,
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => throw part.Line.Error("'step' needs three numbers"),
        };
        var outer = _paint;
        _paint = Named(part.Text("paint", "paint"));
        for (var copy = 0; copy < part.Number("repeat", 1); copy++)
        {
            using var scope = model.At(step * copy, roll: part.Number("spin", 0) * copy);
            if (!TryAddShape(part))
                AddStructure(part);
        }

        _paint = outer;
    }

    private void AddStructure(HousePart part)
    {
        if (part.Words.Except(s_words).FirstOrDefault() is { } unknown)
            throw part.Line.Error($"'{unknown}' is no number and none of {string.Join(", ", s_words)}");

        using var scope = Placed(part, new(part[0], part.Number("y", 0), part[1]));
        if (part.Has("mark"))
            Mark(part.Line.Choice<HouseAnchorKind>("mark"), Vector3.Zero);
        if (_leavesOutMoving && part.Has("moving"))
            return;

        Action<HousePart>? add = part.Line.Name switch
        {
            "house" => AddHouse,
            "shed" => AddShed,
            "tower" => AddTower,
            "rampart" => AddRampart,
            "scaffold" => AddScaffold,
            "yard" => AddYard,
            "field" => AddField,
            "fence" => AddFence,
            "awning" => AddAwning,
            "flag" => pole => AddFlag(Vector3.Zero, pole[2]),
            "dome" => dome => AddDome(Vector3.Zero, dome[2], Named(dome.Text("roof", "dome"))),
            _ => null,
        };
        if (add != null)
            add(part);
        else
            AddParts(style.Book.Find(part.Line.Name) ?? throw part.Line.Error($"'{part.Line.Name}' is no part and no recipe"));
    }

    private void Mark(HouseAnchorKind kind, Vector3 place) =>
        _anchors.Add(new(kind, model.Place(place), Vector3.Distance(model.Place(Vector3.UnitX), model.Place(Vector3.Zero))));

    private Model.Scope Placed(HousePart part, Vector3 place) =>
        model.At(place, part.Number("turn", 0), part.Number("pitch", 0), part.Number("roll", 0), part.Number("scale", 1));

    /// <summary>A surface of the style; "paint" is the one that the calling line chose.</summary>
    private Surface Named(string name) => name == "paint" ? _paint ?? style["cloth"] : style[name];

    /// <summary>The next of a row of numbers that look random and are the same in every build.</summary>
    private float Chance(float least = 0, float most = 1) => float.Lerp(least, most, Noise.Hash(_draws++, 17));
}
