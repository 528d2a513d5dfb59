/*
 * Adds a patch of narrow fields beneath a picture that is already drawn. PaintBelow lays strips
 * side by side across Size on a bitmap of their own, each with furrows and tufts from Strip, and
 * then puts that bitmap behind the picture's content. FrameFor and PaintBelow must agree on the 45
 * degree turn and the flattening, or the fields would leave the frame.
 */
using SkiaSharp;

namespace Content;

/// <summary>Paints the narrow fields that lie around a city, in the turn of its grid: partly clear, so that they suit any ground.</summary>
internal static class FarmlandPainter
{
    private const float Furrow = 0.13f;

    /// <summary>In units, along the city's grid.</summary>
    public static Vector2 Size { get; } = new(3.4f, 2.5f);

    /// <summary>The pixels of the whole picture around its middle, with room for hedges and their shadows.</summary>
    public static SKRectI FrameFor(float pixelsPerUnit)
    {
        // Half the width of the patch once turned by 45 degrees, as 0.3536 is half of 0.7071. At
        // 100 pixels per unit it is 208, and the frame runs from -242 to 270 across and from -221
        // to 159 down; the margins are fixed in pixels.
        var reach = (Size.X + Size.Y) * 0.3536f * pixelsPerUnit;
        return new((int)(-reach - 34), (int)((-reach * 0.7071f) - 74), (int)(reach + 62), (int)((reach * 0.7071f) + 12));
    }

    public static void PaintBelow(ModelPicture drawn, float pixelsPerUnit, string[] crops, Chance chance)
    {
        using var fields = Pictures.Blank(drawn.Picture.Width, drawn.Picture.Height);
        using (var canvas = new SKCanvas(fields))
        {
            // Applied to a point in reverse: it is turned to the grid, then flattened, then moved
            // to the origin.
            canvas.Translate(drawn.Origin.X, drawn.Origin.Y);
            canvas.Scale(pixelsPerUnit, pixelsPerUnit * MathF.Sqrt(0.5f));
            canvas.RotateDegrees(-45);
            var last = "";
            // Stopping 0.3 short avoids slivers: from 1.3 a last strip of 0.4 is laid, but from
            // 1.45 the rest stays bare.
            for (var from = -Size.X / 2; from < (Size.X / 2) - 0.3f;)
            {
                var crop = chance.Pick(crops);
                // No two neighbours are alike, so crops must hold at least two different colours
                // for the loop to end.
                if (crop == last)
                    continue;
                var width = Math.Min(chance.Next(0.5f, 1.05f), (Size.X / 2) - from);
                Strip(canvas, from, width - 0.06f, Colours.Parse(last = crop), chance);
                from += width;
            }
        }

        // DstOver fills only what is still clear or partly clear. Strips drawn straight into the
        // picture this way would hide their own furrows.
        using var below = new SKPaint { BlendMode = SKBlendMode.DstOver };
        using var picture = new SKCanvas(drawn.Picture);
        picture.Put(fields, SKRect.Create(fields.Width, fields.Height), below);
    }

    private static void Strip(SKCanvas canvas, float from, float width, SKColor crop, Chance chance)
    {
        var (top, bottom) = ((-Size.Y / 2) + chance.Next(0, 0.22f), (Size.Y / 2) - chance.Next(0, 0.22f));
        var seed = chance.Below(9999);
        // One side runs down and the other back up, so that the points form a ring.
        using var shape = Paints.Polygon([.. Side(from, top, bottom, 0), .. Side(from + width, bottom, top, 7)]);
        canvas.Fill(shape, crop.Faded(0.88f), 0.02f);
        canvas.Save();
        // Furrows and tufts may overrun the strip's ragged sides; the clip cuts them off, and
        // Restore lifts it for the next strip.
        canvas.ClipPath(shape, antialias: true);
        for (var row = from + (Furrow / 2); row < from + width; row += Furrow)
        {
            using var furrow = Paints.Polygon([.. Side(row, top, bottom, 3), .. Side(row + 0.035f, bottom, top, 3)]);
            using var ridge = Paints.Polygon([.. Side(row + 0.05f, top, bottom, 3), .. Side(row + 0.085f, bottom, top, 3)]);
            canvas.Fill(furrow, crop.Lit(-0.28f).Faded(0.5f));
            canvas.Fill(ridge, crop.Lit(0.2f).Faded(0.45f));
        }

        for (var left = (int)(width * 70); left > 0; left--)
        {
            using var tuft = Paints.Oval(from + chance.Next(0, width), chance.Next(top, bottom), 0.03f, chance.Next(0.03f, 0.09f));
            canvas.Fill(tuft, crop.Lit(chance.Next(-0.25f, 0.25f)).Faded(0.4f));
        }

        canvas.Restore();

        IEnumerable<SKPoint> Side(float x, float start, float end, int more) => Enumerable.Range(0, 13).Select(step =>
            new SKPoint(x + (0.09f * (Noise.Fractal(step * 0.5f, 0, 2, seed + more) - 0.5f)), float.Lerp(start, end, step / 12f)));
    }
}
