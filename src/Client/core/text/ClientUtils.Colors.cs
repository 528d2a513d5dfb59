using System.Globalization;
using Engine.UI;

namespace Client;

// Colours that are given as text.
public static partial class ClientUtils
{
    /// <summary>"#RRGGBB", its short forms and those with alpha, or a colour's name. Anything else is transparent black.</summary>
    public static Color StringToHtmlColor(string? html) => Color.TryParse(html, out var color) ? color : Color.Clear;

    /// <summary>"RRGGBB", without a hash sign.</summary>
    public static Color HexRGBToColor(string hex) => Color.FromBytes(HexByte(hex, 0), HexByte(hex, 2), HexByte(hex, 4));

    /// <summary>"RRGGBBAA", without a hash sign.</summary>
    public static Color HexRGBAToColor(string hex) => HexRGBToColor(hex).WithAlpha(HexByte(hex, 6) / 255f);

    public static void TextSetColor(Graphic text, string html) => text.Color = StringToHtmlColor(html);

    public static void TextSetColor(Graphic text, Color color) => text.Color = color;

    public static void ImageSetColor(Image image, string html) => image.Color = StringToHtmlColor(html);

    public static void ImageSetColor(SpriteRenderer renderer, string html) => renderer.Color = StringToHtmlColor(html);

    private static byte HexByte(string hex, int start) => byte.Parse(hex.AsSpan(start, 2), NumberStyles.HexNumber, Invariant);
}
