using SkiaSharp;

namespace Content;

/// <summary>A finished picture among the layers, with its origin on a point and in the light of its surroundings.</summary>
/// <param name="Shown">What it shows, which is painted when it is first drawn.</param>
/// <param name="Placement">From its units to pixels.</param>
/// <param name="Light">Colours it.</param>
internal sealed record Inset(Lazy<Portrayal> Shown, SKMatrix Placement, SKColorFilter? Light)
{
    public void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { ColorFilter = Light };
        var picture = Shown.Value.Picture;
        canvas.Concat(Shown.Value.ToUnits.PostConcat(Placement));
        canvas.DrawImage(picture, SKRect.Create(picture.Width, picture.Height), Pictures.Smooth, paint);
    }
}
