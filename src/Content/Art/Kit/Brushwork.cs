/*
 * Paints short, half-transparent strokes over a picture in three passes, from the broadest brush
 * to the finest, and then darkens its corners. Apply copies the pixels first, and Dab takes its
 * colours and edge tests from that copy, so strokes do not influence later ones. Places and angles
 * come from hashes of the stroke's number, not from a random generator, so a picture comes out the
 * same each time.
 */
using SkiaSharp;

namespace Content;

/// <summary>Goes over a backdrop with a brush, so that its smooth gradients look painted by hand. Edges and details are spared.</summary>
internal static class Brushwork
{
    private const float Coverage = 1.6f;
    /// <summary>
    /// Compared with the sum over three channels: a difference of 9 in each makes 27 and counts as
    /// an edge, 8 in each makes 24 and does not.
    /// </summary>
    private const int SmallestEdge = 26;

    /// <param name="picture">An opaque picture.</param>
    /// <param name="size">The width of the broadest brush, in pixels.</param>
    public static void Apply(SKBitmap picture, float size)
    {
        var source = picture.Pixels;
        using var canvas = new SKCanvas(picture);
        foreach (var width in (float[])[size, size / 2, size / 4])
            Dab(canvas, source, picture.Info.Size, width);

        using var whole = Paints.Box(0, 0, picture.Width, picture.Height);
        var clear = Colours.Shadow.Faded(0);
        using var corners = Paints.Radial(new(picture.Width / 2f, picture.Height * 0.4f), picture.Width * 0.66f, clear, clear, clear,
            Colours.Shadow.Faded(0.1f), Colours.Shadow.Faded(0.42f));
        canvas.Fill(whole, corners);
    }

    private static void Dab(SKCanvas canvas, SKColor[] source, SKSizeI area, float width)
    {
        using var brush = Paints.Pen(width);
        // For 400 by 300 pixels and a width of 10 this is 192000 / 400, or 480 strokes. Halving
        // the width takes four times as many, which the limit of 16000 holds in check.
        var count = (int)Math.Min(Coverage * area.Width * area.Height / (4 * width * width), 16000);
        for (var dab = 0; dab < count; dab++)
        {
            var middle = new SKPoint(Chance(0) * area.Width, Chance(1) * area.Height);
            var angle = Noise.Smooth(middle.X / 260, middle.Y / 120) * 0.9f + Chance(2) * 0.35f - 0.7f;
            var reach = width * (1 + 1.8f * Chance(3));
            // Half the stroke, as it is drawn from the middle to both sides.
            var along = new SKPoint(MathF.Cos(angle) * reach, MathF.Sin(angle) * reach);
            var colour = At(middle);
            if (CrossesEdge(colour, middle, along))
                continue;
            brush.Color = colour.Lit(0.17f * (Chance(4) - 0.5f)).Faded(0.42f);
            canvas.DrawLine(middle - along, middle + along, brush);

            // The width serves as a seed, so that the passes do not put their strokes in the same
            // places.
            float Chance(int which) => Noise.Hash(dab, which, (int)width);
        }

        SKColor At(SKPoint point) =>
            source[Math.Clamp((int)point.Y, 0, area.Height - 1) * area.Width + Math.Clamp((int)point.X, 0, area.Width - 1)];

        bool CrossesEdge(SKColor colour, SKPoint middle, SKPoint along)
        {
            // Looks a fifth beyond both ends, at the stroke's centre line and half a width above
            // and below it. The bound of 1.3 lets the point at 1.2 through despite rounding.
            for (var share = -1.2f; share < 1.3f; share += 0.3f)
            {
                var point = middle + new SKPoint(along.X * share, along.Y * share);
                var side = new SKPoint(0, width / 2);
                if (Differs(colour, At(point)) || Differs(colour, At(point - side)) || Differs(colour, At(point + side)))
                    return true;
            }

            return false;
        }
    }

    private static bool Differs(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > SmallestEdge;
}
