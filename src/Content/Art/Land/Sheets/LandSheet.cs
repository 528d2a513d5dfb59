/*
 * Composes one picture for each view that the stretch lists. Views settles the land once and
 * returns drawing actions that share the result, and Compose runs them in parallel. Each action
 * sets up a slanted ground canvas, then lays down ground, borders, sprites and fog in an order
 * that depends on whether the view is far. DrawSprites takes only positions from that canvas and
 * draws the sprites themselves upright.
 */
using SkiaSharp;

namespace Content;

/// <summary>Shows a stretch of land with towns and armies: near, from the middle distance, from afar, and in each province.</summary>
internal sealed class LandSheet : ISheet
{
    private const int Width = 1920;
    private const int Height = 1080;

    /// <summary>With fewer pixels for a unit than this, icons stand for sites and clouds are seen.</summary>
    private const float Afar = 8;

    /// <summary>
    /// The ground is seen at a slant, so its depth shrinks by the sine of the pitch while its width
    /// stays.
    /// </summary>
    private static readonly float s_slant = MathF.Sin(float.DegreesToRadians(Lens.GamePitch));

    public string Name => "land";

    /// <summary>
    /// The order of the results is not fixed, so each picture carries its name. The actions run at
    /// the same time and must only read the stretch, the ground and the lists they share.
    /// </summary>
    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites) =>
        Views(workspace, sprites).AsParallel().Select(view => (view.Name, Pictures.Draw(Width, Height, 1, view.Draw)));

    public static List<(string Name, Action<SKCanvas> Draw)> Views(Workspace workspace, BuiltSprites sprites)
    {
        var stretch = new Stretch(workspace);
        var ground = new GroundLayer(workspace, stretch);
        // These are finished lists, so every view goes through the same things without settling
        // them again.
        var (scenery, sites, soldiers) = new Settlement(stretch, ground.Survey()).Settle();
        return [.. stretch["views"].Select(view => ($"land_{view.Name}", new Action<SKCanvas>(canvas => Draw(canvas, view))))];

        void Draw(SKCanvas canvas, RecipeLine view)
        {
            var (middle, scale) = (Stretch.PlaceOf(view), Stretch.Number(view.Word(3)));
            var isFar = scale < Afar;
            // A point goes through these steps from the last to the first: the view's middle moves
            // to zero, is scaled with y turned upwards, then lands in the centre of the picture.
            // At scale 8, a place 10 units north appears 80 times the slant above the centre.
            canvas.Translate(Width / 2, Height / 2);
            canvas.Scale(scale, -scale * s_slant);
            canvas.Translate(-middle.X, -middle.Y);
            ground.Draw(canvas, scale);
            // From afar the large scenery lies under the borders and is drawn half as large again.
            if (isFar)
                DrawSprites(canvas, sprites, scenery.Where(thing => thing.IsLarge), 1.5f * scale);
            foreach (var border in stretch["borders"])
                BorderLayer.Draw(canvas, workspace, border, scale);
            // Near by, everything stands on top of the border lines, and all three lists go in one
            // call so that they are sorted together.
            if (!isFar)
                DrawSprites(canvas, sprites, scenery.Concat(sites).Concat(soldiers), scale);
            ground.DrawFog(canvas, scale, place =>
                stretch["explored"].Any(circle => Vector2.Distance(Stretch.PlaceOf(circle), place) < Stretch.Number(circle.Word(3))));
            // Drawn after the fog, so it cannot cover them. The fixed 100 makes their size on the
            // picture independent of the zoom.
            if (isFar)
                DrawSprites(canvas, sprites, IconsAndClouds(stretch, sites), 100);
        }
    }

    /// <summary>
    /// Sites without an icon are left out. One whose icon is its own sprite is shrunk to 0.15,
    /// since that picture is not made as an icon.
    /// </summary>
    private static IEnumerable<Standing> IconsAndClouds(Stretch stretch, List<Standing> sites) => sites
        .Where(site => !string.IsNullOrEmpty(site.Icon))
        .Select(site => new Standing(site.Icon!, site.At, site.Icon == site.Sprite ? 0.15f : 1))
        .Concat(stretch["afar"].Select(line => new Standing(line.Name, Stretch.PlaceOf(line), line.Number("scale", 1))));

    private static void DrawSprites(SKCanvas canvas, BuiltSprites sprites, IEnumerable<Standing> things, float pixelsPerUnit)
    {
        var toPicture = canvas.TotalMatrix;
        // Things up to 12 units outside the picture are kept, because a tall sprite can reach in
        // from a point beyond the edge.
        var seen = SKRect.Inflate(SKRect.Create(Width, Height), 12 * pixelsPerUnit, 12 * pixelsPerUnit);
        var pictures = new Dictionary<string, SKImage>();
        // From north to south, so that nearer things cover those behind them.
        foreach (var thing in things.OrderByDescending(thing => thing.At.Y))
        {
            var point = toPicture.MapPoint(thing.At.X, thing.At.Y);
            if (!seen.Contains(point))
                continue;
            var sprite = sprites[thing.Sprite];
            if (!pictures.TryGetValue(thing.Sprite, out var picture))
                pictures[thing.Sprite] = picture = Cut(sprite);
            // A sprite without a pivot hangs by its centre. With scale 1, 50 pixels for a unit and
            // density 0.5, the factor is 1.
            var (pivot, scale) = (sprite.Entry.Pivot ?? [0.5f, 0.5f], thing.Scale * pixelsPerUnit / 100 / sprite.Entry.Density);
            // Replaces the slanted, flipped matrix, so sprites stay upright. The point is the
            // origin, so a negative width mirrors around the pivot.
            canvas.SetMatrix(SKMatrix.CreateScaleTranslation(thing.Mirrored ? -scale : scale, scale, point.X, point.Y));
            // The pivot's height counts from the bottom: 0 puts the picture's foot on the point, 1
            // its top.
            canvas.DrawImage(picture, -pivot[0] * picture.Width, (pivot[1] - 1) * picture.Height, Pictures.Smooth);
        }

        // Gives the ground's matrix back, which the fog and later sprites need.
        canvas.SetMatrix(toPicture);
    }

    /// <summary>A sprite by itself, which unlike a part of a page can be shrunk smoothly.</summary>
    private static SKImage Cut(BuiltSprite sprite)
    {
        var (width, height) = (sprite.Entry.Rect[2], sprite.Entry.Rect[3]);
        using var picture = Pictures.Draw(width, height, 1, canvas => sprite.Stretch(canvas, SKRect.Create(width, height)));
        return SKImage.FromBitmap(picture);
    }
}
