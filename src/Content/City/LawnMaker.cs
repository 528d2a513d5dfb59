/*
 * Makes one grass texture per entry of s_lawns and one wear texture, and saves them as PNG files
 * under the output's textures folder. Fill computes the base colour of each pixel from noise whose
 * period matches the picture's side. Lawn then scatters tufts, pebbles and flowers over it,
 * drawing again at the opposite edge what crosses a border. All chance in a lawn comes from one
 * running counter, so the order of the drawing calls is part of the result.
 */
using SkiaSharp;

namespace Content;

/// <summary>Paints the turf inside each civilisation's walls, and the noise that wears it thin. Both repeat without a seam.</summary>
internal sealed class LawnMaker : IMaker
{
    private const int Side = 1024, WearSide = 256;

    /// <summary>
    /// A flower colour listed twice is picked twice as often: white fills two of aldermark's four
    /// places.
    /// </summary>
    private static readonly (string Key, uint Shade, uint Sun, uint[] Flowers)[] s_lawns =
    [
        ("aldermark", 0x62A044, 0x84B850, [0xFFFFFF, 0xFFE060, 0xFFFFFF, 0x9CC0FF]),
        ("solkhar", 0xA2A656, 0xC2B86C, [0xE8503C, 0xFFD060]),
        ("myrrowen", 0x4C9454, 0x70AE5C, [0xFFC4D8, 0xFFFFFF, 0xC8A0F0]),
    ];

    public string Name => "lawns";

    public IEnumerable<string> Inputs => [.. AtlasWriter.Inputs, "src/Content/City/LawnMaker.cs"];

    public void Make(Workspace workspace, string output)
    {
        Work.Each(s_lawns, lawn => Save($"city_lawn_{lawn.Key}", Lawn(Colours.Rgb(lawn.Shade), Colours.Rgb(lawn.Sun), lawn.Flowers)));
        // Red, green and blue hold three separate noises, from coarse (4 periods across) to fine
        // (32).
        Save("city_wear", Fill(WearSide, (x, y) => new SKColor(Wear(x, y, 4, 1), Wear(x, y, 8, 2), Wear(x, y, 32, 3))));

        void Save(string name, SKBitmap picture) => Pictures.Save(picture, Path.Combine(output, "textures", $"{name}.png"));

        // The coordinate runs from 0 to 1 over the picture, so scaling it by the same period that
        // the noise wraps at makes the edges meet.
        static byte Wear(float x, float y, int period, int seed) => (byte)(255 * Noise.Fractal(x * period, y * period, 3, seed, period));
    }

    private static SKBitmap Fill(int side, Func<float, float, SKColor> colourAt)
    {
        var picture = Pictures.Blank(side, side);
        // Pixels go row by row: with a side of 256, index 257 is column 1 of row 1. Coordinates
        // stop short of 1, which would repeat column 0.
        picture.Pixels =
            [.. Enumerable.Range(0, side * side).Select(index => colourAt((float)(index % side) / side, (float)(index / side) / side))];
        return picture;
    }

    private static SKBitmap Lawn(SKColor shade, SKColor sun, uint[] flowers)
    {
        var picture = Fill(Side, (x, y) => shade.Mix(sun, Noise.Step(0.25f, 0.75f, Noise.Fractal(x * 8, y * 8, 3, 5, 8))));
        using var canvas = new SKCanvas(picture);
        var draws = 0;
        Scatter(5200, () => Tuft((Chance() < 0.5f ? shade.Lit(-0.14f) : sun.Lit(0.14f)).Faded(0.6f), 4 + 4 * Chance()));
        Scatter(170, () => Tuft(shade.Lit(-0.3f), 9 + 5 * Chance()));
        Scatter(40, Pebble);
        Scatter(46, Flowers);
        return picture;

        // Each call moves the counter on, so one more or one fewer call changes everything
        // scattered after it.
        float Chance() => Noise.Hash(draws++, 3);

        // What reaches over an edge is drawn again, alike, at the opposite one.
        void Scatter(int count, Action draw)
        {
            const int margin = 48;
            for (var thing = 0; thing < count; thing++)
            {
                // The counter is noted after both coordinates are drawn, so it marks where the
                // thing's own chances begin.
                var (x, y, first) = (margin + Chance() * Side, margin + Chance() * Side, draws);
                foreach (var (left, top) in (ReadOnlySpan<(float, float)>)[(x, y), (x - Side, y), (x, y - Side), (x - Side, y - Side)])
                {
                    // With a margin of 48, a thing at x = 1000 is drawn there and at -24, while
                    // one at x = 500 has no second copy, as -524 is out of reach. Nothing
                    // scattered may reach further than the margin from its origin, or it would be
                    // cut at the seam.
                    if (left < -margin || top < -margin)
                        continue;
                    // Rewinding gives each copy the same chances, and so the same shape.
                    draws = first;
                    canvas.SetMatrix(SKMatrix.CreateTranslation(left, top));
                    draw();
                }
            }
        }

        void Tuft(SKColor colour, float height)
        {
            for (var blade = -1; blade <= 1; blade++)
            {
                var (foot, lean) = (blade * height * 0.25f, blade * 0.45f + Chance() * 0.4f - 0.1f);
                using var shape =
                    Paints.Polygon(new(foot - 1.2f, 0), new(foot + lean * height, -height * (blade == 0 ? 1 : 0.7f)), new(foot + 1.2f, 0));
                canvas.Fill(shape, colour);
            }
        }

        void Pebble()
        {
            var size = 2.5f + 2.5f * Chance();
            Dot(1.5f, 1.2f, size * 1.2f, size * 0.7f, Colours.Shadow.Faded(0.3f));
            Dot(0, 0, size, size * 0.7f, Colours.Rgb(0xA8A494));
            Dot(-size * 0.2f, -size * 0.2f, size * 0.6f, size * 0.38f, Colours.Rgb(0xD0CCBC));
        }

        void Flowers()
        {
            // The remainder keeps the index inside the array even if the chance comes out as 1.
            var petals = Colours.Rgb(flowers[(int)(Chance() * flowers.Length) % flowers.Length]);
            for (var left = 3 + (int)(Chance() * 7); left > 0; left--)
            {
                var (x, y) = ((Chance() - 0.5f) * 64, (Chance() - 0.5f) * 40);
                Dot(x + 1, y + 3, 4, 2.2f, shade.Lit(-0.3f));
                Dot(x, y, 3, 2.4f, petals);
                Dot(x, y, 1, 0.9f, Colours.Gold);
            }
        }

        void Dot(float x, float y, float width, float height, SKColor colour)
        {
            using var shape = Paints.Oval(x, y, width, height);
            canvas.Fill(shape, colour);
        }
    }
}
