using SkiaSharp;

namespace Content;

/// <summary>A sprite read back from the content folder, drawn as the game would draw it.</summary>
public sealed class BuiltSprite(string name, string maker, AtlasEntry entry, Lazy<SKImage> page)
{
    private static readonly SKSamplingOptions s_linear = new(SKFilterMode.Linear);

    public string Name => name;

    public string Maker => maker;

    public AtlasEntry Entry => entry;

    /// <summary>The size in logical pixels.</summary>
    public SKSize Size => new(Source.Width / entry.Density, Source.Height / entry.Density);

    private SKRect Source => SKRect.Create(entry.Rect[0], entry.Rect[1], entry.Rect[2], entry.Rect[3]);

    /// <summary>Draws it with its pivot on a point.</summary>
    public void Draw(SKCanvas canvas, float x, float y, float scale = 1, SKPaint? paint = null)
    {
        var pivot = entry.Pivot ?? [0.5f, 0.5f];
        var (width, height) = (Size.Width * scale, Size.Height * scale);
        Stretch(canvas, SKRect.Create(x - pivot[0] * width, y - (1 - pivot[1]) * height, width, height), paint);
    }

    /// <summary>Fills a rectangle with it, margins and all.</summary>
    public void Stretch(SKCanvas canvas, SKRect target, SKPaint? paint = null) =>
        canvas.DrawImage(page.Value, Source, target, s_linear, paint);
}
