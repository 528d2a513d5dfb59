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
            atlas.Add("map_cloud", Cloud($"mid_{number}", height: 1));
            atlas.Add("map_cloud", Cloud($"high_{number}", height: 0.6f));
        });
        atlas.Write(output);
        Raster.SaveTexture(output, "fog_billows", Fog());
    }

    private static DrawnSprite Cloud(string name, float height)
    {
        var chance = new Chance(name);
        var balls = new Vector4[90];
        for (var index = 0; index < balls.Length; index++)
        {
            var along = 2 * (index + 0.5f) / balls.Length - 1;
            var bulk = (1 - along * along) * (0.7f + 0.3f * MathF.Sin(along * 6 + name[^1]));
            var (radius, up) = (17 + 36 * bulk * height * chance.Next(0.2f, 1), chance.Next());
            balls[index] = new(256 + along * 215, 215 - radius * 0.6f - up * bulk * 125 * height, (1 - up) * 44 - radius * 0.7f, radius);
        }

        var picture = new Billows(balls).Draw(512, 272, Colours.Rgb(0xB4C8E4), 9 / height, Noise.Seed(name));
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
            var (cell, isLarge) = (index / 2, index % 2 == 0);
            var at = new Vector2(cell % FogBallsInARow + chance.Next(0.15f, 0.85f), cell / FogBallsInARow + chance.Next(0.15f, 0.85f));
            var radius = isLarge ? chance.Next(0.85f, 1.15f) : chance.Next(0.4f, 0.6f);
            var ball = new Vector4(at, (isLarge ? 0 : 0.5f) + chance.Next(0, 0.25f), radius) * spacing;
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
            return new((height / spacing - 0.6f) / 0.8f, light, 0);
        });
    }
}
