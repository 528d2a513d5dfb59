/*
 * Paints one frame of a looping fire, with the canvas origin moved to the foot of the flames, so
 * that up is negative y. Draw lays down a blurred halo, then layers of tongues from large and dark
 * to small and pale, then sparks, while Tongue supplies the outline of a single tongue. Nothing is
 * kept between frames: the motion comes from the share of the cycle that has passed.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the frames of a fire that burns on a roof; the last leads back to the first.</summary>
internal static class Flames
{
    public const int Frames = 8;

    private static readonly (float X, float Width, float Height)[] s_tongues = [(-24, 15, 58), (23, 16, 66), (0, 26, 104)];
    private static readonly (uint Foot, uint Tip, float Size)[] s_layers =
        [(0xF0601C, 0xC8281A, 1), (0xFFB02E, 0xFF7A1E, 0.76f), (0xFFF6C0, 0xFFD84A, 0.46f)];

    public static SKBitmap Draw(int frame) => Pictures.Draw(128, 160, 1, canvas =>
    {
        var time = (float)frame / Frames;
        canvas.Translate(64, 140);
        using var halo = Paints.Oval(0, -34, 40, 34);
        canvas.Fill(halo, Colours.Rgb(0xFF8A2A).Faded(0.45f), blur: 8);
        foreach (var (foot, tip, size) in s_layers)
        {
            foreach (var (x, width, height) in s_tongues)
            {
                // At size 0.46 the factor is 0.73, so the tongue at 23 moves in to about 16.8 and
                // the pale cores gather in the middle.
                using var tongue = Tongue(x * (0.5f + size / 2), width * size, height * size, time * MathF.Tau + x);
                using var colours = Paints.Linear(new(0, 0), new(0, -height * size), Colours.Rgb(foot), Colours.Rgb(tip));
                canvas.Fill(tongue, colours);
            }
        }

        for (var spark = 0; spark < 6; spark++)
        {
            // Sparks are a sixth of a cycle apart, and the remainder restarts a spent one: spark 3
            // in frame 6 has 0.75 + 0.5, so its age is 0.25.
            var age = (time + spark / 6f) % 1;
            using var dot = Paints.Oval((Noise.Hash(spark, 0) - 0.5f) * 70 + 6 * MathF.Sin(age * 7),
                -60 - 72 * age, 2.6f - 2 * age, 4 - 3 * age);
            canvas.Fill(dot, Colours.Rgb(0xFFC84A));
        }
    });

    private static SKPath Tongue(float x, float width, float height, float phase)
    {
        const int steps = 20;
        height *= 1 + 0.1f * MathF.Sin(phase);
        var outline = new SKPoint[2 * steps];
        for (var step = 0; step < steps; step++)
        {
            var up = MathF.Pow(step / (steps - 1f), 1.6f);
            // The width is zero where up is 0 or 1, which closes both ends. The phase may only be
            // multiplied by whole numbers, or the loop would jump after the last frame.
            var half = width * 2.3f * MathF.Sqrt(up) * MathF.Pow(1 - up, 1.15f) * (1 + 0.16f * MathF.Sin(up * 11 - phase * 2));
            var middle = x + width * 0.45f * up * MathF.Sin(up * 6 - phase);
            outline[step] = new(middle - half, -up * height);
            // Filling the right side from the back makes the points run up the left and down the
            // right, so the outline does not cross itself.
            outline[^(step + 1)] = new(middle + half, -up * height);
        }

        return Paints.Polygon(outline);
    }
}
