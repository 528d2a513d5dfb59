/*
 * Reads films from recipes and paints any moment of one as a picture. ReadAll makes the shots and
 * a painter for each picture name, checks the names that the steps use, and then paints those
 * pictures into the dictionary that the shots already hold. So a film can be drawn only once
 * ReadAll has yielded it. Picture depends on nothing but its time and keeps no state between
 * calls, so moments may be asked for in any order.
 */
using SkiaSharp;

namespace Content;

/// <summary>
/// Painted layers that move through the shots of a film. A layer is a kit recipe of the film's own, a hero by name, or the valley of the
/// loading picture with its town, or with the hamlet that it once was.
/// </summary>
internal sealed class Film
{
    public const string Folder = "assets/film";

    private const string Library = "assets/art/kit/parts", Valley = "valley", Hamlet = "hamlet";
    /// <summary>
    /// A hero stands in the middle of this canvas with the feet 30 above its lower edge, at 760 -
    /// 30 = 730.
    /// </summary>
    private const float HeroWidth = 640, HeroHeight = 760, HeroFoot = 30;

    private readonly List<FilmShot> _shots;
    private readonly float _width, _blend;

    private Film(string file, RecipeLine head, List<FilmShot> shots)
    {
        head.Allow("size", "width", "rate", "blend", "quality");
        (Name, _shots) = (Path.GetFileNameWithoutExtension(file), shots);
        (_width, _blend, Rate, Quality) = (head.Positive("width"), head.Positive("blend"), head.Whole("rate"), head.Whole("quality"));
        // The rate later divides the milliseconds of each picture, so zero must not get through.
        if (Rate is < 1 or > 60 || Quality is < 1 or > 100)
            throw head.GiverOf("rate").Error("'rate' is 1 to 60 pictures a second, 'quality' 1 to 100");
        Seconds = shots.Sum(shot => shot.Seconds);
        // Exactly two numbers match, each at least 1; fractions are cut, so 1280.5 becomes 1280.
        Format = head.Numbers("size") is [>= 1 and var width, >= 1 and var height]
            ? new SKImageInfo((int)width, (int)height, SKColorType.Rgba8888, SKAlphaType.Opaque)
            : throw head.GiverOf("size").Error("'size' needs the width and the height");
    }

    public static IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Film", "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest, Library, Folder,
        .. new BackdropMaker().Inputs, .. HeroBook.Inputs, HeroBook.Cast,
    ];

    public string Name { get; }

    /// <summary>Pictures a second.</summary>
    public int Rate { get; }

    /// <summary>From 1 to 100.</summary>
    public int Quality { get; }

    public SKImageInfo Format { get; }

    public float Seconds { get; }

    /// <summary>
    /// Runs only as far as the caller enumerates: a mistake in the second file is told after the
    /// first film has been handed out.
    /// </summary>
    public static IEnumerable<Film> ReadAll(Workspace workspace)
    {
        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        foreach (var file in workspace.Files(Folder, "*.txt"))
        {
            var lines = RecipeLine.Read(workspace, file).ToLookup(line => line.Section);
            if (lines.FirstOrDefault(section => section.Key is not ("film" or "pictures" or "shots")) is { } unknown)
                throw unknown.First().Error($"'{unknown.Key}' is no section of a film: film, pictures, shots");
            if (lines["film"].FirstOrDefault() is not { } head)
                throw new ContentException(file, 1, "a film needs a line in the section [film]");

            // Everything is read before the first picture is painted, so that a slip is told at once.
            var layers = new Dictionary<string, SKImage>();
            var shots = KitRecipe.Group(lines["shots"]);
            // The dictionary is still empty here. The shots keep the reference and find their
            // pictures in it after Paint has run.
            var film = new Film(file, head, shots.ConvertAll(shot => new FilmShot(shot, layers)));
            var painters = Painters(workspace, composer, KitRecipe.Group(lines["pictures"]));
            var steps = shots.SelectMany(shot => shot.Steps).ToList();
            if (steps.Find(step => !painters.ContainsKey(step.Name)) is { } wrong)
                throw wrong.Error($"'{wrong.Name}' is none of the pictures {string.Join(", ", painters.Keys)}");

            // A picture that several steps use is painted once; a second Add under its name would
            // throw. Pictures that no step names are not painted.
            Paint(layers, steps.Select(step => step.Name).Distinct().Select(name => KeyValuePair.Create(name, painters[name])));
            yield return film;
        }
    }

    /// <summary>A shot comes in over the end of the one before; the film itself begins and ends in black.</summary>
    public SKImage Picture(float time)
    {
        using var surface = SKSurface.Create(Format);
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Black);
        // Recipes count in units of which 'width' fit across: at 1280 pixels and a width of 640
        // the scale is 2. The height follows the same scale.
        canvas.Scale(Format.Width / _width);
        var start = 0f;
        foreach (var shot in _shots)
        {
            var passed = time - start;
            // Each shot is drawn for the blend beyond its own end. With a first shot of 4 seconds
            // and a blend of 0.5, at 4.2 it is still drawn, and the second lies over it at 0.2 /
            // 0.5 = 0.4. The first shot has only black beneath, which makes the film's opening.
            if (passed >= 0 && passed < shot.Seconds + _blend)
                shot.Draw(canvas, passed, Math.Min(1, passed / _blend));
            start += shot.Seconds;
        }

        using var night = new SKPaint();
        // Clear until the last blend, then darker up to the end: with 10 seconds and a blend of
        // 0.5, at 9.75 it is half black.
        night.Color = SKColors.Black.WithAlpha((byte)(255 * Math.Clamp(1 - ((Seconds - time) / _blend), 0, 1)));
        canvas.DrawPaint(night);
        return surface.Snapshot();
    }

    /// <summary>
    /// Maps each name that a step may use to a function that paints it. A film's own picture cannot
    /// take the name of the valley, the hamlet or a hero, since Add throws on a name that is there.
    /// </summary>
    private static Dictionary<string, Func<SKBitmap>> Painters(Workspace workspace, KitComposer composer, IEnumerable<KitRecipe> pictures)
    {
        var painters = new Dictionary<string, Func<SKBitmap>>();
        foreach (var picture in pictures)
        {
            // Composed now, while reading; only the function that this returns makes the bitmap.
            var compose = composer.Compose(picture);
            if (!painters.TryAdd(picture.Head.Name, () => compose().Bitmap))
                throw picture.Head.Error($"'{picture.Head.Name}' exists already");
        }

        painters.Add(Valley, () => BackdropMaker.Draw(new HouseBook(workspace)));
        painters.Add(Hamlet, () => BackdropMaker.Draw(new HouseBook(workspace), age: 1));
        var book = HeroBook.Read(workspace, HeroBook.Cast);
        foreach (var hero in book.Heroes)
        {
            painters.Add(hero.Head.Name, () => Pictures.Draw(
                HeroWidth, HeroHeight, 1, canvas => new PaintedHero(book, hero).Draw(canvas, HeroWidth / 2, HeroHeight - HeroFoot)));
        }

        return painters;
    }

    private static void Paint(Dictionary<string, SKImage> layers, IEnumerable<KeyValuePair<string, Func<SKBitmap>>> painters) => Work.Each(painters, painter =>
    {
        // Painted outside the lock, which guards just the dictionary, so that painters need not
        // wait for each other.
        var image = SKImage.FromBitmap(painter.Value());
        lock (layers)
            layers.Add(painter.Key, image);
    });
}
