using SkiaSharp;

namespace Engine.Typography;

/// <summary>A glyph and its place within a cluster, in font units with y up.</summary>
internal readonly record struct PlacedGlyph(int Id, int X, int Y);

/// <summary>
/// The glyphs of one cluster (a letter with its dots and accents, or a ligature), drawn as one picture. That is what lets a text have
/// exactly one quad for each UTF-16 unit, however many glyphs the font makes of it.
/// </summary>
internal sealed class GlyphImage(FontFace face, PlacedGlyph[] glyphs, TextStyle imitatedStyle)
{
    private const float ItalicSlant = -0.2f;

    /// <summary>The outline at the given size in pixels, with the origin on the baseline and y down.</summary>
    public SKPath Outline(float size)
    {
        using var font = new SKFont(face.Typeface, size);
        font.Hinting = SKFontHinting.None;
        font.Subpixel = true;
        font.Embolden = imitatedStyle.HasFlag(TextStyle.Bold);
        font.SkewX = imitatedStyle.HasFlag(TextStyle.Italic) ? ItalicSlant : 0;

        var scale = size / face.UnitsPerEm;
        using var outline = new SKPathBuilder();
        foreach (var glyph in glyphs)
        {
            using var path = font.GetGlyphPath((ushort)glyph.Id);
            if (path != null)
                outline.AddPath(path, (glyph.X - glyph.Y * font.SkewX) * scale, -glyph.Y * scale);
        }

        return outline.Detach();
    }
}
