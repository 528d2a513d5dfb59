using SkiaSharp;

namespace Content;

/// <summary>
/// A drawn model. The mask is opaque and as large as the picture: red takes the owner's colour, green shines at night,
/// blue is lit by the model's lamps. <paramref name="Origin"/> is the pixel on which the model's origin lies.
/// </summary>
public sealed record ModelPicture(SKBitmap Picture, SKBitmap? Mask, SKPointI Origin)
{
    /// <summary>The origin as a sprite's pivot.</summary>
    public Vector2 Pivot => new((float)Origin.X / Picture.Width, 1 - (float)Origin.Y / Picture.Height);

    public DrawnSprite ToSprite(string name, float density = 1) => new(name, Picture) { Pivot = Pivot, Density = density };

    /// <summary>Draws the picture with the model's origin on a point.</summary>
    public void Draw(SKCanvas canvas, float x, float y, float scale = 1, SKPaint? paint = null) =>
        canvas.Put(Picture, SKRect.Create(x - Origin.X * scale, y - Origin.Y * scale, Picture.Width * scale, Picture.Height * scale),
            paint);
}
