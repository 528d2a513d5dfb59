using SkiaSharp;

namespace Content;

/// <summary>A finished picture, the pixel that stands on the line's point, and its pixels for each unit.</summary>
internal sealed record Portrayal(SKImage Picture, SKPoint Origin, float PixelsPerUnit)
{
    public SKMatrix ToUnits => SKMatrix.CreateTranslation(-Origin.X, -Origin.Y).PostConcat(SKMatrix.CreateScale(1 / PixelsPerUnit, 1 / PixelsPerUnit));
}
