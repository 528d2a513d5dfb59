/*
 * Makes two kinds of cloud for an atlas and one fog texture that repeats. Both scatter balls by
 * chance, as x, y, height and radius in pixels, and let Billows melt and light them. Clouds are
 * drawn in colour with a shadow, while the fog keeps height and light as separate channels. Chance
 * is drawn in sequence, so adding or reordering calls to it changes the shapes that follow.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the clouds that drift over the map and the fog that lies on what is not explored.</summary>
internal sealed class SkyMaker : IMaker
{
    private const int CloudsOfAKind = 3;
    private const int FogSide = 512;
    private const int FogBallsInARow = 9;

    public string Name => "sky";

    public IEnumerable<string> Inputs => ["src/Content/Art/Land/Sky", "src/Content/Art/Land/Ground", .. Model.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var atlas = new AtlasWriter(Name);
        Work.Each(Enumerable.Range(1, CloudsOfAKind), number =>
        {
            atlas.Add("map_cloud", Cloud($"mid_{number}", tufts: 2 + number % 2));
            atlas.Add("map_cloud", Cloud($"high_{number}", tufts: 3 + number % 2));
        });
        atlas.Write(output);
        Raster.SaveTexture(output, "fog_billows", Fog());
    }

    /// <summary>A row of round tufts from above, with its shadow on the ground beside it.</summary>
    private static DrawnSprite Cloud(string name, int tufts)
    {
        var chance = new Chance(name);
        var balls = new List<Vector4>();
        for (var tuft = 0; tuft < tufts; tuft++)
        {
            // Centres the row on 0: three tufts stand at -1, 0 and 1, two at -0.5 and 0.5. Outer
            // tufts are smaller.
            var along = tuft - 0.5f * (tufts - 1);
            var radius = chance.Next(58, 76) - 10 * MathF.Abs(along);
            var middle = new Vector2(206 + 72 * along, 140 + chance.Next(-20, 20));
            balls.Add(new(middle, -0.15f * radius, 0.85f * radius));
            for (var curl = 0; curl < 18; curl++)
            {
                var place = chance.InDisc(1);
                var size = radius * chance.Next(0.28f, 0.5f);
                // Sets the curl's top on a dome 0.85 radii high: with radius 60 and size 24, a
                // curl at the centre gets 51 - 24 = 27. The place must lie within the unit disc,
                // or the root is not a number.
                var up = 0.85f * radius * MathF.Sqrt(1 - place.LengthSquared()) - size;
                balls.Add(new(middle + place * radius * new Vector2(1.05f, 0.85f), up, size));
            }
        }

        const int width = 512, height = 340;
        using var cloud = new Billows([.. balls]).Draw(width, height, Colours.Rgb(0x8FA8D4), softness: 20, Noise.Seed(name));
        var picture = Pictures.Draw(width, height, density: 1, canvas =>
        {
            using var shadow = SKImageFilter.CreateDropShadow(58, 52, 11, 11, Colours.Rgb(0x0E2A3C).Faded(0.5f));
            using var paint = new SKPaint { ImageFilter = shadow };
            canvas.Put(cloud, SKRect.Create(width, height), paint);
        });
        return new DrawnSprite(name, picture) { Density = 0.64f, Trim = true };
    }

    /// <summary>Red is the height of the billows, green their light.</summary>
    private static SKBitmap Fog()
    {
        const float spacing = (float)FogSide / FogBallsInARow;
        var chance = new Chance("fog");
        var balls = new List<Vector4>();
        for (var index = 0; index < 2 * FogBallsInARow * FogBallsInARow; index++)
        {
            // Each cell gets two balls, a large one at an even index and a small, raised one at
            // the odd index after it.
            var (cell, isLarge) = (index / 2, index % 2 == 0);
            var at = new Vector2(cell % FogBallsInARow + chance.Next(0.15f, 0.85f), cell / FogBallsInARow + chance.Next(0.15f, 0.85f));
            var radius = isLarge ? chance.Next(0.85f, 1.15f) : chance.Next(0.4f, 0.6f);
            var ball = new Vector4(at, (isLarge ? 0 : 0.5f) + chance.Next(0, 0.25f), radius) * spacing;
            // Copies one texture width away on every side let a ball that crosses an edge come in
            // again at the opposite one, so the texture repeats without a seam.
            for (var copy = 0; copy < 9; copy++)
                balls.Add(ball + new Vector4(copy % 3 - 1, copy / 3 - 1, 0, 0) * FogSide);
        }

        var rows = Enumerable.Range(0, FogSide)
            .Select(y => new Billows([.. balls.Where(ball => Math.Abs(ball.Y - y) < ball.W + 16)]))
            .ToArray();
        return Raster.Opaque(FogSide, (x, y) =>
        {
            var (u, v) = (x * 28f / FogSide, y * 28f / FogSide);
            var ruffle = new Vector2(Noise.Fractal(u, v, 2, 1, 28), Noise.Fractal(u, v, 2, 4, 28)) - new Vector2(0.5f);
            var (_, height, light) = rows[y].At(new Vector2(x, y) + ruffle * 9, 3.5f);
            // Maps heights from 0.6 to 1.4 spacings onto 0 to 1; the highest large ball reaches
            // 0.25 + 1.15 = 1.4.
            return new((height / spacing - 0.6f) / 0.8f, light, 0);
        });
    }
}
