using System.Collections.Concurrent;
using SkiaSharp;

namespace Content;

/// <summary>
/// What the recipes of scenes show besides the parts of the kit: <c>person</c> (a hero or soldier, 100 units tall), <c>building</c> (a
/// recipe of the houses or the land's sites, 100 units a cell) and <c>vista</c> (the loading picture's valley, 100 units wide).
/// </summary>
internal sealed class SceneModels(Workspace workspace)
{
    private const string Sites = "assets/art/land/sites.txt";
    private const float Unit = 100;

    /// <summary>The square on which a person is painted, and where his feet are in it.</summary>
    private const float Canvas = 900, Foot = 840;

    private const float PersonHeight = 610, PersonDensity = 1.2f;

    /// <summary>The settings of such a line.</summary>
    public static readonly string[] Keys = [.. KitPlacement.Keys, "tone", "air", "civ", "age", "pitch", "yaw", "zoom"];

    private readonly Lazy<HouseBook> _houses = new(() => new HouseBook(
        new[] { HouseBook.Folder, Sites }.SelectMany(path => RecipeLine.Read(workspace, path))
            .Concat(RecipeLine.Read(workspace, SceneMaker.Recipes).Where(line => line.Section == "models"))));

    private readonly Lazy<Dictionary<string, (HeroBook Book, KitRecipe Recipe)>> _people = new(() => (
        from book in new[] { HeroBook.Read(workspace, HeroBook.Cast), HeroBook.Read(workspace, HeroBook.Troops) }
        from recipe in book.Heroes
        select (recipe.Head.Name, Book: book, Recipe: recipe)).Concat(TroopMaker.InOtherLiveries(workspace))
        .ToDictionary(person => person.Name, person => (person.Book, person.Recipe)));

    private readonly ConcurrentDictionary<string, Lazy<Portrayal>> _portrayals = [];

    public static IEnumerable<string> Inputs =>
        [.. HeroBook.Inputs, HeroBook.Cast, HeroBook.Troops, TroopMaker.Liveries, .. new BackdropMaker().Inputs, Sites];

    public static bool Shows(string word) => word is "person" or "building" or "vista";

    /// <summary>The pictures of a line, or null if it shows none of these.</summary>
    /// <param name="step">The line.</param>
    /// <param name="outer">From the line's units to pixels.</param>
    /// <param name="room">The size of the recipe that the line belongs to.</param>
    /// <param name="palette">Knows the colours.</param>
    public IEnumerable<Inset>? Find(KitStep step, SKMatrix outer, SKSize room, KitPalette palette)
    {
        if (!Shows(step.Word(0)))
            return null;

        var placements = KitPlacement.Copies(step, SKSize.Empty, room).Select(placement => placement.PostConcat(outer)).ToList();
        var portrayal = Portray(step, placements.Max(KitComposer.ScaleOf));
        var light = LightOf(step, palette);
        return placements.Select(placement => new Inset(portrayal, placement, light));
    }

    /// <summary>Who or what it shows must exist; it is painted when all recipes have been read.</summary>
    /// <param name="step">The line.</param>
    /// <param name="scale">Pixels for each unit, in which a building is drawn. The other pictures are scaled.</param>
    private Lazy<Portrayal> Portray(KitStep step, float scale)
    {
        var (kind, name) = (step.Word(0), step.Word(1));
        var (key, paint) = kind switch
        {
            "person" => ($"{kind} {name}", Person(step, name)),
            "building" => (
                string.Join(' ', name, scale, step.Text("civ", ""), step.Text("age", ""), step.Text("pitch", ""), step.Text("yaw", "")),
                Building(step, name, scale)),
            _ => ($"{kind} {name}", Vista(step, name)),
        };
        return _portrayals.GetOrAdd(key, _ => new(paint));
    }

    private Func<Portrayal> Person(KitStep step, string name)
    {
        if (!_people.Value.TryGetValue(name, out var person))
            throw step.Error(1, $"'{name}' is nobody");

        return () =>
        {
            var figure = new PaintedHero(person.Book, person.Recipe);
            using var picture = Pictures.Draw(Canvas, Canvas, PersonDensity, canvas => figure.Draw(canvas, Canvas / 2, Foot));
            return new(SKImage.FromBitmap(picture), new SKPoint(Canvas / 2 * PersonDensity, Foot * PersonDensity),
                PersonHeight / Unit * PersonDensity);
        };
    }

    private Func<Portrayal> Building(KitStep step, string name, float scale)
    {
        if (_houses.Value.Find(name) == null)
            throw step.Error(1, $"'{name}' is no building");

        var (yaw, pitch) = (step.Number("yaw", 0), step.Number("pitch", 20));
        var style = step.Text("civ", civilisation => _houses.Value.Civilisations.Any(known => known.Key == civilisation)
            ? _houses.Value.Style(civilisation, (int)step.Number("age", 3))
            : throw new FormatException($"'{civilisation}' is no civilisation"), "aldermark");
        return () =>
        {
            var model = new Model();
            using (model.At(Vector3.Zero, Lens.CityYaw + yaw))
                new HouseBuilder(model, style).Add(name);
            var drawn = HouseLens.Draw(model, HouseLens.Daylight with
            {
                PixelsPerUnit = Unit * scale, Pitch = pitch, Mask = false, Outline = 0.8f, InnerLines = 0.4f,
            });
            return new(SKImage.FromBitmap(drawn.Picture), drawn.Origin, scale);
        };
    }

    private Func<Portrayal> Vista(KitStep step, string name)
    {
        Func<SKBitmap> draw = name switch
        {
            "town" => () => BackdropMaker.Draw(_houses.Value),
            "hamlet" => () => BackdropMaker.Draw(_houses.Value, age: 1),
            "meadow" => () => BackdropMaker.Draw(_houses.Value, isSettled: false),
            _ => throw step.Error(1, $"'{name}' is no vista: town, hamlet, meadow"),
        };
        return () =>
        {
            using var picture = draw();
            return new(SKImage.FromBitmap(picture), SKPoint.Empty, picture.Width / Unit);
        };
    }

    /// <summary><c>tone</c> is the colour of the light, <c>air</c> that of the haze between; a whole scene may name them.</summary>
    private static SKColorFilter? LightOf(KitStep step, KitPalette palette)
    {
        var tone = FilterOf("tone", SKBlendMode.Modulate);
        var air = FilterOf("air", SKBlendMode.SrcATop);
        return tone != null && air != null ? SKColorFilter.CreateCompose(air, tone) : tone ?? air;

        SKColorFilter? FilterOf(string key, SKBlendMode mode) => step.Given(key, colour => SKColorFilter.CreateBlendMode(palette.Parse(colour), mode));
    }
}
