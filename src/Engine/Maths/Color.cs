/*
 * Holds a colour as four floats and converts it to and from vectors, bytes and text. The operators
 * do not clamp, so a result may leave 0 to 1 until it is turned into bytes, where Byte clamps and
 * rounds each channel. TryParse turns a name into hex digits first, so names and "#" text share
 * the same decoding, and Parse only adds an exception for text that TryParse refuses.
 */
using System.Globalization;

namespace Engine;

/// <summary>A colour with straight alpha, each channel from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);
    /// <summary>
    /// Becomes byte 128, as the name "gray" does, but is not equal to the parsed colour, whose
    /// channels are 128 / 255, about 0.502.
    /// </summary>
    public static readonly Color Gray = new(0.5f, 0.5f, 0.5f);
    public static readonly Color Red = new(1, 0, 0);
    /// <summary>
    /// Full green, which TryParse knows as "lime"; the name "green" gives the darker 008000.
    /// </summary>
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Blue = new(0, 0, 1);
    public static readonly Color Yellow = new(1, 1, 0);
    public static readonly Color Cyan = new(0, 1, 1);
    public static readonly Color Magenta = new(1, 0, 1);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Scales alpha along with the rest: White * 0.5f is a half transparent grey.
    /// </summary>
    public static Color operator *(Color color, float factor) => FromVector(color.ToVector() * factor);

    public static Color operator +(Color a, Color b) => FromVector(a.ToVector() + b.ToVector());

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Color FromVector(Vector4 channels) => new(channels.X, channels.Y, channels.Z, channels.W);

    /// <summary>The share is clamped to 0 to 1.</summary>
    public static Color Lerp(Color from, Color to, float share) =>
        FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), Mathf.Clamp01(share)));

    /// <summary>Reads "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or the name of a basic web colour.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // Digits without the hash sign are looked up as a name and so fail.
        var digits = text.StartsWith('#') ? text[1..] : DigitsOfName(text);
        color = White;
        // The length is tested first, so eight digits at most reach the parser and fit into 32
        // bits.
        if (digits.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out var value))
            return false;

        var bits = digits.Length <= 4 ? 4 : 8;
        var most = (1u << bits) - 1;
        if (digits.Length is 3 or 6)
            value = (value << bits) | most;
        // Short digits are divided by 15 and long ones by 255, so "#F80" becomes F80F and gives 1,
        // 8/15, 0, 1, the same as "#FF8800".
        color = FromVector(new Vector4(value >> (3 * bits), (value >> (2 * bits)) & most, (value >> bits) & most, value & most) / most);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour.");

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    /// <summary>Four bytes that lie in memory as red, green, blue, alpha.</summary>
    public uint ToRgba() => Byte(R) | (Byte(G) << 8) | (Byte(B) << 16) | (Byte(A) << 24);

    /// <summary>"RRGGBB" or "RRGGBBAA", without the hash sign.</summary>
    public string ToHex(bool withAlpha = false) => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{(withAlpha ? $"{Byte(A):X2}" : "")}";

    public override string ToString() => $"#{ToHex(withAlpha: true)}";

    /// <summary>
    /// Adding a half before the cast rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128.
    /// </summary>
    private static uint Byte(float channel) => (uint)((Mathf.Clamp01(channel) * 255) + 0.5f);

    /// <summary>
    /// Case does not matter. An unknown name gives no digits, which the length test in TryParse
    /// turns down.
    /// </summary>
    private static string DigitsOfName(ReadOnlySpan<char> name) => name.ToString().ToLowerInvariant() switch
    {
        "white" => "ffffff",
        "black" => "000000",
        "clear" => "00000000",
        "grey" or "gray" => "808080",
        "silver" => "c0c0c0",
        "red" => "ff0000",
        "maroon" => "800000",
        "brown" => "a52a2a",
        "orange" => "ffa500",
        "yellow" => "ffff00",
        "olive" => "808000",
        "lime" => "00ff00",
        "green" => "008000",
        "teal" => "008080",
        "cyan" or "aqua" => "00ffff",
        "lightblue" => "add8e6",
        "blue" => "0000ff",
        "darkblue" => "00008b",
        "navy" => "000080",
        "purple" => "800080",
        "magenta" or "fuchsia" => "ff00ff",
        _ => "",
    };
}
