using System.Collections.Concurrent;
using SkiaSharp;

namespace Content;

/// <summary>
/// What the recipes of scenes show besides the parts of the kit: <c>person</c> (a hero or soldier, 100 units tall), <c>building</c> (a
/// recipe of the houses or the land's sites, 100 units a cell) and <c>vista</c> (the loading picture, 100 units wide).
/// </summary>
internal sealed class SceneModels(Workspace workspace)
{
    private const string Sites = "assets/art/land/sites.txt";
    private const float PersonHeight = 610, PersonWidth = 900, PersonFoot = 60, Unit = 100;

    private static readonly string[] s_settings = [.. KitPlacement.Keys, "tone", "air", "civ", "age", "pitch", "yaw", "zoom"];

    private readonly Lazy<HouseBook> _houses = new(() => new HouseBook(
        new[] { HouseBook.Folder, Sites }.SelectMany(path => RecipeLine.Read(workspace, path))
            .Concat(RecipeLine.Read(workspace, SceneMaker.Recipes).Where(line => line.Section == "models"))));

    private readonly Lazy<Dictionary<string, (HeroBook Book, KitRecipe Recipe)>> _people = new(() => (
        from book in new[] { HeroBook.Read(workspace, HeroBook.Cast), HeroBook.Read(workspace, HeroBook.Troops) }
        from recipe in book.Heroes
        select (book, recipe)).ToDictionary(person => person.recipe.Head.Name));

    private readonly ConcurrentDictionary<string, Lazy<(SKImage Picture, SKPoint Origin, float PixelsPerUnit)>> _pictures = [];

    public static IEnumerable<string> Inputs => [.. HeroBook.Inputs, HeroBook.Cast, HeroBook.Troops, HouseBook.Folder, Sites, .. new BackdropMaker().Inputs];

    /// <summary>The insets of a line, or null if it shows none of these.</summary>
    /// <param name="outer">From the line's units to pixels.</param>
    public IEnumerable<Inset>? Find(KitStep step, SKMatrix outer, SKSize room, KitPalette palette)
    {
        var kind = step.Word(0);
        if (kind is not ("person" or "building" or "vista"))
            return null;

        step.Line.Allow(s_settings);
        var placements = KitPlacement.Copies(step, SKSize.Empty, room).Select(placement => placement.PostConcat(outer)).ToList();
        var sharpness = placements.Max(KitComposer.ScaleOf);
        var key = string.Join(' ', kind, step.Word(1), step.Text("civ", ""), step.Text("age", ""), step.Text("pitch", ""), step.Text("yaw", ""),
            kind == "building" ? sharpness : 0);
        var (picture, origin, density) = _pictures.GetOrAdd(key, _ => new(() => kind switch
        {
            "person" => Person(step),
            "building" => Building(step, sharpness),
            _ => Vista(step),
        })).Value;
        var light = LightOf(step, palette);
        return placements.Select(placement => new Inset(picture,
            SKMatrix.CreateTranslation(-origin.X, -origin.Y).PostConcat(SKMatrix.CreateScale(1 / density, 1 / density)).PostConcat(placement), light));
    }

    private (SKImage, SKPoint, float) Person(KitStep step)
    {
        var (book, recipe) = _people.Value.GetValueOrDefault(step.Word(1));
        if (recipe == null)
            throw step.Line.Error($"'{step.Word(1)}' is nobody");
        const float density = 1.2f;
        using var picture = Pictures.Draw(PersonWidth, PersonWidth, density,
            canvas => new PaintedHero(book, recipe).Draw(canvas, PersonWidth / 2, PersonWidth - PersonFoot));
        return (SKImage.FromBitmap(picture), new(PersonWidth / 2 * density, (PersonWidth - PersonFoot) * density), PersonHeight / Unit * density);
    }

    private (SKImage, SKPoint, float) Building(KitStep step, float sharpness)
    {
        if (_houses.Value.Find(step.Word(1)) == null)
            throw step.Line.Error($"'{step.Word(1)}' is no building");
        var style = _houses.Value.Style(step.Text("civ", "aldermark"), (int)step.Number("age", 3));
        var model = new Model();
        using (model.At(Vector3.Zero, Lens.CityYaw + step.Number("yaw", 0)))
            new HouseBuilder(model, style).Add(step.Word(1));
        var drawn = HouseLens.Draw(model, HouseLens.Daylight with
        {
            PixelsPerUnit = Unit * sharpness,
            Pitch = step.Number("pitch", 20),
            Mask = false,
            Outline = 0.8f,
            InnerLines = 0.4f,
        });
        return (SKImage.FromBitmap(drawn.Picture), new(drawn.Origin.X, drawn.Origin.Y), sharpness);
    }

    private (SKImage, SKPoint, float) Vista(KitStep step)
    {
        using var picture = step.Word(1) switch
        {
            "town" => BackdropMaker.Draw(_houses.Value),
            "hamlet" => BackdropMaker.Draw(_houses.Value, age: 1),
            "meadow" => BackdropMaker.Draw(_houses.Value, isSettled: false),
            _ => throw step.Line.Error($"'{step.Word(1)}' is no vista"),
        };
        return (SKImage.FromBitmap(picture), default, picture.Width / Unit);
    }

    /// <summary><c>tone</c> is the colour of the light, <c>air</c> that of the air between; the whole scene may name them.</summary>
    private static SKColorFilter? LightOf(KitStep step, KitPalette palette)
    {
        var tone = step.Given("tone") is { } light ? SKColorFilter.CreateBlendMode(Colour(light), SKBlendMode.Modulate) : null;
        var air = step.Given("air") is { } haze ? SKColorFilter.CreateBlendMode(Colour(haze), SKBlendMode.SrcATop) : null;
        return tone != null && air != null ? SKColorFilter.CreateCompose(air, tone) : tone ?? air;

        SKColor Colour(string text) => step.Line.Convert(text, palette.Parse);
    }
}
