/*
 * Paints the layers of the loading picture that lie behind the valley. DrawSky computes each pixel
 * from SkyAt, which lays clouds from Cloud over a gradient and the sun's glow. DrawRange builds a
 * mountain chain as a model, with heights from Ridges, and renders it through a lens of its own.
 * Sun and Haze are shared with the other layers of the picture, so a change to either shifts the
 * light or the air there too.
 */
using SkiaSharp;

namespace Content;

/// <summary>The far layers of the loading picture: sky, clouds and mountains.</summary>
internal static class BackdropSky
{
    public static readonly Vector2 Sun = new(270, 215);

    /// <summary>The colour of the air over the horizon, warm under the sun and cool away from it.</summary>
    public static Vector3 Haze(float x) => Vector3.Lerp(new(1, 0.84f, 0.62f), new(0.66f, 0.72f, 0.86f), Noise.Step(-100, 1500, x));

    public static SKBitmap DrawSky()
    {
        var pixels = new SKColor[BackdropMaker.Width * BackdropMaker.Height];
        for (var index = 0; index < pixels.Length; index++)
        {
            var at = new Vector2(index % BackdropMaker.Width, index / BackdropMaker.Width);
            // SkyAt is asked only above row 480, because Cloud divides by 620 - y and needs to
            // stay well clear of that row. The clamp comes before the scaling to 255, so that the
            // casts to byte can't overflow.
            var colour = Vector3.Clamp(at.Y < 480 ? SkyAt(at) : Haze(at.X), Vector3.Zero, Vector3.One) * 255;
            pixels[index] = new SKColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
        }

        var sky = Pictures.Blank(BackdropMaker.Width, BackdropMaker.Height);
        sky.Pixels = pixels;
        return sky;
    }

    /// <summary>A chain of mountains that stands on the row <paramref name="foot"/> of the picture and fades into the air.</summary>
    public static SKBitmap DrawRange(int foot, float height, float haze, int seed)
    {
        const float scale = 20;
        var rock = Surface.Of(0x5C6C94) with { Outlined = false, Paint = Cover };
        var model = new Model();
        // As u runs from 0 to 1, x runs from -2 to 98, while the frame shows 1920 / 20 = 96 units
        // from 0, so neither end of the chain is seen. The sine brings the height to zero at the
        // front and back edges.
        model.Sheet(rock, 620, 150, (u, v) =>
        {
            var (x, z) = (u * 100 - 2, v * 26);
            // The chain dips at x = 13, close to the sun's column (270 / 20 = 13.5), and at x =
            // 62, which is column 1240, where the valley puts the town. The factor is 0.45 at the
            // first and 0.45 + 0.55 - 0.3 = 0.7 at the second.
            var saddle = 0.45f + 0.55f * Noise.Step(2, 26, Math.Abs(x - 13)) - 0.3f * Noise.Step(16, 2, Math.Abs(x - 62));
            saddle *= 1 - 0.25f * Noise.Step(70, 84, x);
            return new(x, height * saddle * Ridges(x / 11, z / 11, seed) * MathF.Sin(v * MathF.PI), z);
        });
        // The frame begins foot rows above the model's origin, which puts height zero on that row.
        // The air thickens downwards: with haze 0.5 its share is 0.3 on the upper slopes and 0.5 *
        // 1.75 = 0.875 at the foot.
        var lens = new Lens(scale)
        {
            Pitch = 12,
            Frame = SKRectI.Create(0, -foot, BackdropMaker.Width, BackdropMaker.Height),
            GroundShadow = 0,
            Outline = 0,
            Occlusion = 0,
            Softness = 3,
            Sun = Vector3.Normalize(new(-0.85f, 0.45f, -0.1f)),
            SunColour = new(0.72f, 0.46f, 0.16f),
            SkyColour = new(0.52f, 0.6f, 0.84f),
            Atmosphere = (at, _, colour) =>
                Vector3.Lerp(colour, Haze(at.X * scale), haze * (0.6f + 1.15f * Noise.Step(height * 0.55f, 0, at.Y))),
        };
        return lens.Draw(model).Picture;

        Vector3 Cover(Vector3 at, Vector3 normal, Vector3 colour)
        {
            // The normal's share makes flat ground count as higher than steep ground, so snow
            // settles on gentle slopes while cliffs at the same height stay bare. Green gives way
            // to rock from 8 to 10, and rock to snow from 11.2 to 11.6.
            var level = at.Y + 2.4f * Noise.Fractal(at.X * 0.7f, at.Z * 0.7f, 3, seed) + 5 * normal.Y;
            colour = Vector3.Lerp(new(0.2f, 0.42f, 0.36f), colour, Noise.Step(8, 10, level));
            return Vector3.Lerp(colour, new(0.92f, 0.92f, 0.9f), Noise.Step(11.2f, 11.6f, level));
        }
    }

    private static float Ridges(float x, float z, int seed)
    {
        var (sum, weight) = (0f, 0.62f);
        for (var octave = 0; octave < 5; octave++)
        {
            // Folding the noise makes a sharp crest wherever it passes 0.5. Later octaves are
            // weighted by the sum so far, so high ground gets rougher than valleys. Each step also
            // turns the coordinates by about 35 degrees and scales them by about 2.08, which keeps
            // the octaves from lining up.
            var ridge = 1 - Math.Abs(2 * Noise.Smooth(x + 20, z + 20, seed + octave) - 1);
            sum += weight * ridge * (octave == 0 ? ridge : 0.4f + sum);
            (x, z, weight) = (x * 1.7f - z * 1.2f, x * 1.2f + z * 1.7f, weight * 0.47f);
        }

        return sum;
    }

    private static Vector3 SkyAt(Vector2 at)
    {
        var fromSun = Vector2.Distance(at, Sun);
        var high = Vector3.Lerp(new(0.36f, 0.6f, 0.82f), new(0.17f, 0.38f, 0.72f), Noise.Step(0, 1700, at.X));
        var colour = Vector3.Lerp(high, new(0.62f, 0.82f, 0.94f), Noise.Step(-80, 270, at.Y));
        colour = Vector3.Lerp(colour, Vector3.Lerp(new(1, 0.76f, 0.46f), new(1, 0.9f, 0.78f), at.X / 1500), Noise.Step(110, 380, at.Y));
        colour = Vector3.Lerp(colour, new(1, 0.86f, 0.5f), Math.Min(1, 1.25f * MathF.Exp(-fromSun / 230)));
        // The disc is full within 28 pixels of the sun's middle and gone at 52; the exponential
        // carries its glow on beyond that.
        colour = Vector3.Lerp(colour, new(1, 1, 0.86f), Math.Max(Noise.Step(52, 28, fromSun), MathF.Exp(-fromSun / 90)));

        // A cloud is bright where it thins out towards the sun.
        var cloud = Cloud(at);
        var lit = Noise.Step(-0.05f, 0.07f, cloud - Cloud(at + new Vector2(-16, -9)));
        var shade = Vector3.Lerp(new(0.98f, 0.76f, 0.62f), new(0.74f, 0.74f, 0.88f), Noise.Step(100, 1100, fromSun));
        // Clouds fade out from 200 to 40 pixels from the sun, so that none covers the disc.
        var cover = Noise.Step(0.54f, 0.585f, cloud) * Noise.Step(40, 200, fromSun);
        return Vector3.Lerp(colour, Vector3.Lerp(shade, new(1, 0.95f, 0.84f), lit), cover * 0.92f);
    }

    private static float Cloud(Vector2 at)
    {
        // Treats the clouds as a flat ceiling seen in perspective: the distance is about 1.13 at
        // the top row and almost 5 at row 479, so clouds shrink and flatten towards the horizon.
        var distance = 700 / (620 - at.Y);
        return Noise.Fractal((at.X - 960) * distance / 440 + 30, distance * 4.2f, 6, 8);
    }
}
