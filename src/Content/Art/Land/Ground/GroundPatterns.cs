using SkiaSharp;

namespace Content;

/// <summary>The repeating patterns that all provinces share; the land's shader gives them their colours.</summary>
public static class GroundPatterns
{
    private const int Side = 512;

    /// <summary>Red: dry against lush. Green: where the ground lies bare. Blue: the light on low hills.</summary>
    public static SKBitmap Patches() => Raster.Opaque(Side, (x, y) =>
    {
        var (u, v) = ((float)x / Side, (float)y / Side);
        var slope = Hill(u + 0.002f, v + 0.001f) - Hill(u - 0.002f, v - 0.001f);
        return new(Raster.Swell(u * 5, v * 5, 5, 11, 5), Raster.Swell(u * 7, v * 7, 5, 23, 7), 0.5f + slope * 8);

        static float Hill(float u, float v) => Raster.Swell(u * 6, v * 6, 2, 37, 6);
    });

    /// <summary>Red: the net of light in shallow water. Green: crests of waves. Blue: broad swell.</summary>
    public static SKBitmap Water() => Raster.Opaque(Side, (x, y) =>
    {
        var (u, v) = ((float)x / Side, (float)y / Side);
        var net = 1 - Math.Abs(Raster.Swell(u * 12, v * 12, 2, 5, 12) - 0.5f) * 9;
        var wave = MathF.Sin(MathF.Tau * (v * 15 + Raster.Swell(u * 6, v * 6, 2, 9, 6) * 1.8f));
        var crest = Noise.Step(0.75f, 1, wave) * Noise.Step(0.52f, 0.75f, Raster.Swell(u * 8, v * 8, 1, 3, 8));
        return new(net, crest, Raster.Swell(u * 4, v * 4, 3, 7, 4));
    });
}
