using SkiaSharp;

namespace Content;

/// <summary>Shows a stretch of land with towns and armies: near, from the middle distance, from afar, and in each province.</summary>
internal sealed class LandSheet : ISheet
{
    private const int Width = 1920;
    private const int Height = 1080;

    /// <summary>With fewer pixels for a unit than this, icons stand for sites and clouds are seen.</summary>
    private const float Afar = 8;

    private static readonly float s_slant = MathF.Sin(float.DegreesToRadians(Lens.GamePitch));

    public string Name => "land";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var stretch = new Stretch(workspace);
        var ground = new GroundLayer(workspace, stretch);
        var (scenery, sites, soldiers) = new Settlement(stretch, ground.Survey()).Settle();
        return stretch["views"].AsParallel().Select(view => ($"land_{view.Name}", Pictures.Draw(Width, Height, 1, canvas =>
        {
            var (middle, scale) = (Stretch.PlaceOf(view), Stretch.Number(view.Word(3)));
            var toPicture = SKMatrix.CreateScaleTranslation(scale, -scale * s_slant, Width / 2 - middle.X * scale,
                Height / 2 + middle.Y * scale * s_slant);
            canvas.SetMatrix(toPicture);
            ground.Draw(canvas, scale);
            foreach (var border in stretch["borders"])
                BorderLayer.Draw(canvas, workspace, border, scale);

            var things = scale < Afar ? scenery : [.. scenery, .. sites, .. soldiers];
            DrawSprites(canvas, sprites, things.OrderByDescending(thing => thing.At.Y), toPicture, scale < Afar ? 1.5f * scale : scale);
            canvas.SetMatrix(toPicture);
            ground.DrawFog(canvas, scale, place =>
                stretch["explored"].Any(circle => Vector2.Distance(Stretch.PlaceOf(circle), place) < Stretch.Number(circle.Word(3))));
            if (scale < Afar)
                DrawSprites(canvas, sprites, IconsAndClouds(stretch, sites), toPicture, 100);
        })));
    }

    private static IEnumerable<Standing> IconsAndClouds(Stretch stretch, List<Standing> sites) => sites
        .Where(site => !string.IsNullOrEmpty(site.Icon))
        .OrderByDescending(site => site.At.Y)
        .Select(site => new Standing(site.Icon!, site.At, site.Icon == site.Sprite ? 0.15f : 1))
        .Concat(stretch["clouds"].Select(line => new Standing(line.Name, Stretch.PlaceOf(line), line.Number("scale"))));

    private static void DrawSprites(SKCanvas canvas, BuiltSprites sprites, IEnumerable<Standing> things, SKMatrix toPicture, float pixelsPerUnit)
    {
        canvas.ResetMatrix();
        var seen = SKRect.Inflate(SKRect.Create(Width, Height), 12 * pixelsPerUnit, 12 * pixelsPerUnit);
        var pictures = new Dictionary<string, SKImage>();
        foreach (var thing in things)
        {
            var point = toPicture.MapPoint(thing.At.X, thing.At.Y);
            if (!seen.Contains(point))
                continue;
            var sprite = sprites[thing.Sprite];
            if (!pictures.TryGetValue(thing.Sprite, out var picture))
                pictures[thing.Sprite] = picture = Cut(sprite);
            var (pivot, scale) = (sprite.Entry.Pivot ?? [0.5f, 0.5f], thing.Scale * pixelsPerUnit / 100 / sprite.Entry.Density);
            canvas.SetMatrix(SKMatrix.CreateScaleTranslation(thing.Mirrored ? -scale : scale, scale, point.X, point.Y));
            canvas.DrawImage(picture, -pivot[0] * picture.Width, (pivot[1] - 1) * picture.Height, Pictures.Smooth);
        }
    }

    /// <summary>A sprite by itself, which unlike a part of a page can be shrunk smoothly.</summary>
    private static SKImage Cut(BuiltSprite sprite)
    {
        var (width, height) = (sprite.Entry.Rect[2], sprite.Entry.Rect[3]);
        using var picture = Pictures.Draw(width, height, 1, canvas => sprite.Stretch(canvas, SKRect.Create(width, height)));
        return SKImage.FromBitmap(picture);
    }
}
