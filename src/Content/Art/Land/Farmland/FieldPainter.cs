/*
 * Works out two kinds of picture pixel by pixel through Raster.Of: a strip of field and a length
 * of track. PaintStrip multiplies the given colour by a shade that the crop chooses, then lets
 * Inside fade the edges. Its layers of noise take different offsets from one seed, so the same
 * name, crop and colour give the same strip again. The caller owns the bitmap that comes back.
 */
using SkiaSharp;

namespace Content;

/// <summary>
/// Paints strips of fields as one sees them from above, one unit wide and three long, and a piece of a track. Their edges are ragged and
/// partly clear, so that they suit any ground.
/// </summary>
internal static class FieldPainter
{
    private const int PixelsPerUnit = 72, Length = 3;
    private const float Rows = 6;

    /// <summary>What grows on a strip, as the game and the recipes name it.</summary>
    public static string[] Crops { get; } = ["rows", "grain", "stubble", "soil", "fallow", "garden"];

    public static SKBitmap PaintStrip(string crop, SKColor colour, string name)
    {
        var (seed, plain) = (Noise.Seed(name) % 9999, Surface.ToVector(colour));
        return Raster.Of(PixelsPerUnit, PixelsPerUnit * Length, (x, y) =>
        {
            // Both are in units, so u runs from 0 to 1 and v from 0 to 3; the half puts each
            // sample in the middle of its pixel.
            var (u, v) = ((x + 0.5f) / PixelsPerUnit, (y + 0.5f) / PixelsPerUnit);
            var grain = Noise.Smooth(u * 30, v * 24, seed) - 0.5f;
            var blotch = Noise.Fractal(u * 2, v * 2, 3, seed + 1) - 0.5f;
            var row = (u * Rows) + (0.5f * (Noise.Smooth(v * 1.3f, 0, seed + 2) - 0.5f));
            // The ridge is 0 where row is a whole number and 1 halfway to the next, so the strip
            // has six ridges; number tells them apart.
            var (ridge, number) = (0.5f - (0.5f * MathF.Cos(row * MathF.Tau)), (int)MathF.Floor(row));
            var shade = crop switch
            {
                "rows" => Vector3.Lerp(new(0.9f, 0.76f, 0.66f), new(1.02f), Noise.Step(0.18f, 0.62f, ridge + (0.7f * grain))),
                "grain" => new Vector3(0.9f + (0.14f * ridge)) + (new Vector3(0.3f, 0.26f, 0.12f) * Tufts(u, v, 34, 9)),
                "stubble" => new Vector3(0.93f + (0.1f * ridge) + (0.22f * Tufts(u, v, 24, 14))),
                "soil" => new Vector3(0.8f + (0.3f * ridge) + (0.2f * grain)),
                "garden" => Vector3.Lerp(new(1.12f, 0.86f, 0.72f),
                    number % 3 == 0 ? new(1.24f, 1.18f, 0.9f) : new(0.96f + (0.16f * (number % 2))),
                    Noise.Step(0.3f, 0.5f, ridge * (0.62f + (0.38f * MathF.Cos((v * 5 * MathF.Tau) + (number * 2)))))),
                _ => new Vector3(1 + (0.3f * Tufts(u, v, 20, 16))),
            };
            var picture = plain * shade * (1 + (0.22f * blotch));
            // Truncating to cells of 1/26 unit, not quite three pixels, gives neighbouring pixels
            // the same hash, so that a flower is a small block and not a speck.
            if (crop == "fallow" && Noise.Hash((int)(u * 26), (int)(v * 26), seed + 5) > 0.965f)
                picture = Noise.Hash((int)(u * 26), (int)(v * 26), seed + 6) > 0.5f ? new(0.98f, 0.95f, 0.84f) : new(0.96f, 0.84f, 0.4f);
            return new(picture, Inside(u, v) * (crop == "fallow" ? 0.62f + blotch : 0.92f));
        });

        float Tufts(float u, float v, float across, float along) => Noise.Smooth(u * across, v * along, seed + 3) - 0.5f;

        float Inside(float u, float v)
        {
            // The 3 or 8 gives opposite edges different noise. The switch at the middle makes no
            // seam, since the fade is long complete there.
            var side = Math.Min(u, 1 - u) - (0.07f * Noise.Smooth(v * 4, u < 0.5f ? 3 : 8, seed + 4));
            var end = Math.Min(v, Length - v) - (0.2f * Noise.Smooth(u * 7, v < 1 ? 3 : 8, seed + 4));
            return Noise.Step(0, 0.045f, side) * Noise.Step(0, 0.06f, end);
        }
    }

    /// <summary>It repeats along its length: two ruts, with some grass between them.</summary>
    public static SKBitmap PaintTrack(SKColor colour) => Raster.Of(64, 256, (x, y) =>
    {
        // v takes no half pixel and spans exactly one period of both noises (16 and 4), which is
        // what lets the last row run on into the first.
        var (u, v) = ((x + 0.5f) / 64, y / 256f);
        var grain = Raster.Swell(v * 16, u * 4, 3, 41, 16);
        // Distance from a wandering middle line. Being absolute, it makes the single band around
        // 0.17 below into two ruts.
        var aside = Math.Abs(u - 0.5f + (0.14f * (Raster.Swell(v * 4, 0.5f, 2, 43, 4) - 0.5f)));
        var rut = Noise.Step(0.09f, 0.02f, Math.Abs(aside - 0.17f));
        return new(Surface.ToVector(colour) * (0.9f + (0.24f * grain) - (0.1f * rut)),
            Noise.Step(0.44f, 0.24f, aside + (0.3f * (grain - 0.5f))) * (0.66f + (0.26f * rut)));
    });
}
