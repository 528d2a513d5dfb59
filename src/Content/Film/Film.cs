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
    private const float HeroWidth = 640, HeroHeight = 760, HeroFoot = 30;

    private readonly List<FilmShot> _shots;
    private readonly float _width, _blend;

    private Film(string file, RecipeLine head, List<FilmShot> shots)
    {
        (Name, Head, _shots) = (Path.GetFileNameWithoutExtension(file), head, shots);
        (_width, _blend) = (head.Number("width"), head.Number("blend"));
        Seconds = shots.Sum(shot => shot.Seconds);
        var size = head.Numbers("size");
        Format = new SKImageInfo((int)size[0], (int)size[1], SKColorType.Rgba8888, SKAlphaType.Opaque);
    }

    public static IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Film", "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest, Library, Folder,
        .. new BackdropMaker().Inputs, .. HeroBook.Inputs, HeroBook.Cast,
    ];

    public string Name { get; }

    public RecipeLine Head { get; }

    public SKImageInfo Format { get; }

    public float Seconds { get; }

    public static IEnumerable<Film> ReadAll(Workspace workspace)
    {
        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        foreach (var file in workspace.Files(Folder, "*.txt"))
        {
            var lines = RecipeLine.Read(workspace, file).ToLookup(line => line.Section);
            var shots = KitRecipe.Group(lines["shots"]).ToList();
            var names = shots.SelectMany(shot => shot.Steps).Select(step => step.Name).ToHashSet();
            var layers = Paint(Painters(workspace, composer, KitRecipe.Group(lines["pictures"])).Where(painter => names.Contains(painter.Key)));
            yield return new Film(file, lines["film"].First(), [.. shots.Select(shot => new FilmShot(shot, layers))]);
        }
    }

    /// <summary>A shot comes in over the end of the one before; the film itself begins and ends in black.</summary>
    public SKImage Picture(float time)
    {
        using var surface = SKSurface.Create(Format);
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Black);
        canvas.Scale(Format.Width / _width);
        var start = 0f;
        foreach (var shot in _shots)
        {
            var passed = time - start;
            if (passed >= 0 && passed < shot.Seconds + _blend)
                shot.Draw(canvas, passed, Math.Min(1, passed / _blend));
            start += shot.Seconds;
        }

        using var night = new SKPaint();
        night.Color = SKColors.Black.WithAlpha((byte)(255 * Math.Clamp(1 - ((Seconds - time) / _blend), 0, 1)));
        canvas.DrawPaint(night);
        return surface.Snapshot();
    }

    private static Dictionary<string, Func<SKBitmap>> Painters(Workspace workspace, KitComposer composer, IEnumerable<KitRecipe> pictures)
    {
        var painters = pictures.ToDictionary(picture => picture.Head.Name, picture => (Func<SKBitmap>)(() => composer.Draw(picture).Bitmap));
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

    private static Dictionary<string, SKImage> Paint(IEnumerable<KeyValuePair<string, Func<SKBitmap>>> painters)
    {
        var layers = new Dictionary<string, SKImage>();
        Work.Each(painters, painter =>
        {
            var image = SKImage.FromBitmap(painter.Value());
            lock (layers)
                layers.Add(painter.Key, image);
        });
        return layers;
    }
}
