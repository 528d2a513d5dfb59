using SkiaSharp;

namespace Content;

/// <summary>Draws the sprites of effects that have no edges to write down: puffs, a column of light and the dome of a shield.</summary>
internal sealed class VapourMaker : IMaker
{
    private const string Atlas = "fx";
    private const int DomeSide = 512;

    public string Name => "vapours";

    public IEnumerable<string> Inputs =>
    [
        "src/Content/Art/Effects/VapourMaker.cs", "src/Content/Art/Land/Sky/Billows.cs", "src/Content/Art/Land/Ground/Chance.cs",
        "src/Content/Art/Land/Ground/Raster.cs", .. Model.Inputs,
    ];

    public void Make(Workspace workspace, string output)
    {
        var atlas = new AtlasWriter(Name) { Padding = 4 };
        atlas.Add(Atlas, new DrawnSprite("puff", Puff()));
        atlas.Add(Atlas, new DrawnSprite("column", Column()));
        atlas.Add(Atlas, new DrawnSprite("dome", Dome()) { Density = DomeSide / 100f });
        atlas.Write(output);
    }

    private static SKBitmap Puff()
    {
        var chance = new Chance("puff");
        var balls = Enumerable.Range(0, 9).Select(ball =>
            new Vector4(64 + 30 * MathF.Cos(ball * 0.7f), 64 + 27 * MathF.Sin(ball * 0.7f), chance.Next(0, 8), chance.Next(19, 29)));
        return new Billows([.. balls, new(60, 60, 4, 32)]).Draw(128, 128, Colours.Rgb(0xBCBCC8), 7, 3);
    }

    /// <summary>Its foot is in the middle of the picture, so that a particle of it stands on its place.</summary>
    private static SKBitmap Column() => Raster.Of(128, 384, (x, y) =>
    {
        var across = (x - 63.5f) / 62;
        var round = MathF.Sqrt(Math.Max(0, 1 - across * across));
        var height = (192 + 25 * round - y) / 190;
        var reach = 0.45f + 0.55f * Noise.Smooth(MathF.Asin(Math.Clamp(across, -1, 1)) * 7, 0);
        return new(1, 1, 1, Noise.Step(0, 0.03f, height) * Noise.Step(reach, 0, height) * Noise.Step(0, 0.3f, round) * (1 - 0.62f * round));
    });

    /// <summary>Half a ball of glass, one unit wide, as the game's camera sees it; it is woven of two sets of spirals.</summary>
    private static SKBitmap Dome() => Raster.Of(DomeSide, DomeSide, (x, y) =>
    {
        var at = (new Vector2(x, y) - new Vector2(DomeSide / 2 - 0.5f)) / (DomeSide / 2 - 2);
        var front = MathF.Sqrt(Math.Max(0, 1 - at.LengthSquared()));
        var (height, depth) = ((front - at.Y) * MathF.Sqrt(0.5f), (front + at.Y) * MathF.Sqrt(0.5f));
        var (around, up) = (MathF.Atan2(at.X, depth) * 11, MathF.Asin(Math.Clamp(height, 0, 1)) * 11);
        var weave = Noise.Step(0.11f, 0, Math.Min(Math.Abs(MathF.Sin(around + up)), Math.Abs(MathF.Sin(around - up))));
        var rim = MathF.Pow(1 - front, 2.4f) + MathF.Pow(1 - Math.Max(0, height), 14);
        var glint = Noise.Step(0.965f, 0.995f, Vector3.Dot(new(at, front), Colours.Sun));
        var light = 0.1f + 0.75f * rim + 0.4f * weave * Noise.Step(0.8f, 0, height) + 0.4f * glint;
        var colour = Vector3.Lerp(new(0.3f, 0.72f, 1), new(0.92f, 1, 1), Noise.Step(0.2f, 0.9f, light + glint));
        return new(colour, Math.Min(0.95f, light) * Noise.Step(1, 0.992f, at.Length()) * Noise.Step(-0.015f, 0, height));
    });
}
