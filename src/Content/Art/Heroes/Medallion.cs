/*
 * Clips a 128-unit square to a disc half a unit inside its edges, fills it with light centred
 * above and left of the middle, then runs the caller's drawing, so nothing shows outside the
 * circle.
 */
using SkiaSharp;

namespace Content;

/// <summary>The round picture in which heroes and troops show their heads.</summary>
internal static class Medallion
{
    public const float Size = 128;
    public const float Density = 2;

    public static SKBitmap Draw(SKColor backdrop, Action<SKCanvas> subject) => Pictures.Draw(Size, Size, Density, canvas =>
    {
        const float Middle = Size / 2;
        using var disc = Paints.Oval(Middle, Middle, Middle - 0.5f, Middle - 0.5f);
        using var light = Paints.Radial(new(54, 45), Middle * 1.3f, backdrop.Lit(0.7f), backdrop, backdrop.Lit(-0.5f));
        canvas.ClipPath(disc, antialias: true);
        canvas.Fill(disc, light);
        subject(canvas);
    });
}
