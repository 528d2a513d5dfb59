using SkiaSharp;

namespace Content;

/// <summary>A finished picture among the layers, with its origin on a point and in the light of its surroundings.</summary>
internal sealed record Inset(SKImage Picture, SKMatrix ToPixels, SKColorFilter? Light)
{
    public void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { ColorFilter = Light };
        canvas.Concat(ToPixels);
        canvas.DrawImage(Picture, SKRect.Create(Picture.Width, Picture.Height), Pictures.Smooth, paint);
    }
}
