/*
 * Holds a table of 257 tones for a colour, from light -1 through the colour itself at 0 to light
 * 1. Ramps come from Of, which keeps one for each colour, alpha included, so the powers are worked
 * out once and shading a pixel is a lookup.
 */
using System.Collections.Concurrent;
using SkiaSharp;

namespace Content;

/// <summary>A colour from deep shade to full sun. It grows richer towards the shade, so that gold never turns muddy.</summary>
internal sealed class ToneRamp
{
    private const int Steps = 128;

    /// <summary>
    /// Concurrent, because sprites may be drawn in parallel. A ramp built twice in a race does no
    /// harm, as both have the same tones.
    /// </summary>
    private static readonly ConcurrentDictionary<SKColor, ToneRamp> s_ramps = [];

    private readonly Vector4[] _tones = new Vector4[2 * Steps + 1];

    private ToneRamp(SKColor colour)
    {
        var own = ToVector(colour);
        for (var step = -Steps; step <= Steps; step++)
        {
            var light = (float)step / Steps;
            // Powers above 1 darken weak channels most, which deepens the colour: at light -1 the
            // power is 2.1, taking 0.9 to 0.80 but 0.4 to 0.15.
            var power = light < 0 ? 1 - 1.1f * light : 1 / (1 + 0.7f * light);
            var tone = new Vector4(MathF.Pow(own.X, power), MathF.Pow(own.Y, power), MathF.Pow(own.Z, power), 1);
            // Sunlight is mixed in by brightness: at full light white takes 0.75 of it, black
            // none.
            tone = light < 0
                ? Vector4.Lerp(tone, ToVector(Colours.Shadow.Mix(Colours.Ink, 0.5f)), -0.68f * light)
                : Vector4.Lerp(tone, ToVector(Colours.Sunlight), 0.5f * light * light * (own.X + own.Y + own.Z) / 2);
            // The mixing also touched alpha, so the colour's own is put back.
            _tones[step + Steps] = tone with { W = own.W };
        }
    }

    /// <summary>The tone for a light from -1 to 1.</summary>
    public Vector4 this[float light] => _tones[Math.Clamp((int)(light * Steps + Steps + 0.5f), 0, 2 * Steps)];

    public static ToneRamp Of(SKColor colour) => s_ramps.GetOrAdd(colour, key => new ToneRamp(key));

    public static Vector4 ToVector(SKColor colour) => new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha) / 255;

    public SKColor ColourAt(float light)
    {
        var tone = this[light] * 255;
        return new SKColor((byte)tone.X, (byte)tone.Y, (byte)tone.Z, (byte)tone.W);
    }
}
