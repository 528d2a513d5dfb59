using SkiaSharp;

namespace Content;

/// <summary>Paints the layers of each film from kit recipes, moves them through its shots, and writes an animated picture.</summary>
internal sealed class FilmMaker : IMaker
{
    private const string Folder = "assets/film";
    private const string Library = "assets/art/kit/parts";
    private const string Film = "film", Shots = "shots";

    public string Name => "film";

    public IEnumerable<string> Inputs =>
        [.. AtlasWriter.Inputs, "src/Content/Film", "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest, Library, Folder];

    public void Make(Workspace workspace, string output)
    {
        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        var folder = Directory.CreateDirectory(Path.Combine(output, "Video")).FullName;
        foreach (var file in workspace.Files(Folder, "*.txt"))
        {
            var lines = RecipeLine.Parse(file, File.ReadAllText(file)).ToLookup(line => line.Section);
            var film = lines[Film].First();
            var layers = Paint(composer, KitRecipe.Group(lines["pictures"]));
            var shots = KitRecipe.Group(lines[Shots]).Select(shot => new FilmShot(shot, layers)).ToList();
            var path = Path.Combine(folder, Path.GetFileNameWithoutExtension(file) + ".webp");
            File.WriteAllBytes(path, Shoot(film, shots));
        }
    }

    private static Dictionary<string, SKImage> Paint(KitComposer composer, IEnumerable<KitRecipe> pictures)
    {
        var layers = new Dictionary<string, SKImage>();
        Work.Each(pictures, picture =>
        {
            var image = SKImage.FromBitmap(composer.Draw(picture).Bitmap);
            lock (layers)
                layers.Add(picture.Head.Name, image);
        });
        return layers;
    }

    private static byte[] Shoot(RecipeLine film, List<FilmShot> shots)
    {
        var (size, rate, blend) = (film.Numbers("size"), film.Whole("rate"), film.Number("blend"));
        var format = new SKImageInfo((int)size[0], (int)size[1], SKColorType.Rgba8888, SKAlphaType.Opaque);
        var frames = new byte[(int)(shots.Sum(shot => shot.Seconds) * rate)][];
        Work.Each(Enumerable.Range(0, frames.Length), number =>
        {
            using var surface = SKSurface.Create(format);
            surface.Canvas.Clear(SKColors.Black);
            surface.Canvas.Scale(format.Width / film.Number("width"));
            Draw(surface.Canvas, shots, number / (float)rate, blend);
            using var picture = surface.Snapshot();
            using var data = picture.Encode(SKEncodedImageFormat.Webp, film.Whole("quality"));
            frames[number] = data.ToArray();
        });
        return AnimatedWebp.Join(format.Width, format.Height, 1000 / rate, frames);
    }

    /// <summary>A shot comes in over the end of the one before; the film itself begins and ends in black.</summary>
    private static void Draw(SKCanvas canvas, List<FilmShot> shots, float time, float blend)
    {
        var (start, total) = (0f, shots.Sum(shot => shot.Seconds));
        foreach (var (index, shot) in shots.Index())
        {
            var passed = time - start;
            if (passed >= 0 && passed < shot.Seconds + blend)
                shot.Draw(canvas, passed, Math.Min(1, passed / blend));
            start += shot.Seconds;
        }

        using var night = new SKPaint();
        night.Color = SKColors.Black.WithAlpha((byte)(255 * Math.Clamp(1 - ((total - time) / blend), 0, 1)));
        canvas.DrawPaint(night);
    }
}
