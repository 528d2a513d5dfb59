using System.Globalization;
using SkiaSharp;

namespace Content;

/// <summary>The colours that all art shares, and its way of lighting them: highlights turn warm, shadows cool.</summary>
public static class Colours
{
    /// <summary>Outlines. Nothing is pure black.</summary>
    public static readonly SKColor Ink = new(0xFF2E1A10);
    public static readonly SKColor Sunlight = new(0xFFFFF4D2);
    public static readonly SKColor Shadow = new(0xFF1E1A33);
    public static readonly SKColor Wood = new(0xFF5A3620);
    public static readonly SKColor Gold = new(0xFFEDB53C);

    /// <summary>The direction towards the sun in a picture: x right, y down, z towards the viewer.</summary>
    public static readonly Vector3 Sun = Vector3.Normalize(new Vector3(-0.5f, -0.7f, 0.65f));

    /// <summary>Reads <c>#rgb</c>, <c>#rrggbb</c> or <c>#rrggbbaa</c>.</summary>
    public static SKColor Parse(string text)
    {
        var digits = text.StartsWith('#') ? text[1..] : "";
        if (digits.Length == 3)
            digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 6)
            digits += "ff";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.HexNumber, null, out var value))
            throw new FormatException($"'{text}' is no colour: write it like #e8c060");
        return new SKColor(value >> 8 | value << 24);
    }

    /// <summary>An opaque colour from <c>0xRRGGBB</c>.</summary>
    public static SKColor Rgb(uint value) => new(0xFF000000 | value);

    public static SKColor Mix(this SKColor from, SKColor to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return new SKColor(Part(from.Red, to.Red), Part(from.Green, to.Green), Part(from.Blue, to.Blue), Part(from.Alpha, to.Alpha));

        byte Part(byte a, byte b) => (byte)(a + (b - a) * share + 0.5f);
    }

    /// <summary>The colour in the sun (up to 1) or in the shade (down to -1).</summary>
    public static SKColor Lit(this SKColor colour, float light)
    {
        var tint = (light >= 0 ? Sunlight : Shadow).WithAlpha(colour.Alpha);
        if (light >= 0)
            return Scaled(colour, 1 + 0.45f * light, 1 + 0.4f * light, 1 + 0.15f * light).Mix(tint, light * 0.6f);
        return Scaled(colour, 1 + 0.6f * light, 1 + 0.72f * light, 1 + 0.5f * light).Mix(tint, light * light * 0.5f);
    }

    /// <summary>The colour with its opacity multiplied.</summary>
    public static SKColor Faded(this SKColor colour, float opacity) => colour.WithAlpha((byte)Math.Clamp(colour.Alpha * opacity, 0, 255));

    private static SKColor Scaled(SKColor colour, float red, float green, float blue) =>
        new(Byte(colour.Red * red), Byte(colour.Green * green), Byte(colour.Blue * blue), colour.Alpha);

    private static byte Byte(float value) => (byte)Math.Clamp(value, 0, 255);
}
