using System.Runtime.InteropServices;

namespace Engine.Typography;

public sealed partial class TextLayout
{
    /// <summary>Whether <see cref="GetQuads"/> has left glyphs out that the next frame can draw.</summary>
    public bool LacksGlyphs { get; private set; }

    /// <summary>
    /// Fills the list with one quad for each visible UTF-16 unit, in reading order and not snapped to pixels, and returns the texture
    /// to draw them with. A colour tag replaces the colour but fades with its alpha.
    /// </summary>
    /// <param name="pixelsPerUnit">How many pixels of the screen one unit of the layout covers.</param>
    public Texture GetQuads(List<TextQuad> quads, Color color, float pixelsPerUnit)
    {
        CollectionsMarshal.SetCount(quads, VisibleCount);
        var texture = GlyphAtlas.Texture;
        FillQuads(CollectionsMarshal.AsSpan(quads), color, pixelsPerUnit);

        // When the atlas ran full on the way, the first quads point into the one before.
        if (texture != GlyphAtlas.Texture)
            FillQuads(CollectionsMarshal.AsSpan(quads), color, pixelsPerUnit);
        return GlyphAtlas.Texture;
    }

    private void FillQuads(Span<TextQuad> quads, Color color, float pixelsPerUnit)
    {
        quads.Clear();
        LacksGlyphs = false;
        var plainColor = (Color32)color;
        var plainRaster = GlyphAtlas.RasterSize(FontSize * pixelsPerUnit);
        var line = 0;
        foreach (ref readonly var unit in _shaped!.Units.AsSpan(0, _visibleUnits))
        {
            if (unit.Character is '\n' or '\r')
                continue;
            while (line + 1 < _lines.Count && _lines[line + 1].Start <= unit.Source)
                line++;

            var size = unit.SizeAt(FontSize);
            var raster = unit.Size > 0 ? GlyphAtlas.RasterSize(size * pixelsPerUnit) : plainRaster;
            var glyph = default(AtlasGlyph);
            if (unit.Image != null && !GlyphAtlas.TryFind(unit.Image, raster, _visibleUnits, out glyph))
                LacksGlyphs = true;
            var place = _characters[unit.Source];
            var pen = new Vector2(place.Left, _lines[line].Baseline);
            var quad = glyph.HasInk
                ? Slice(glyph, unit, pen, size)
                : new TextQuad { Min = pen, Max = pen + new Vector2(place.Width, size) };
            quad.Color = unit.Color is { } tag ? (Color32)new Color(tag.R, tag.G, tag.B, tag.A * color.A) : plainColor;
            quads[unit.Source] = quad;
        }
    }

    /// <summary>The unit's share of its cluster's picture, which is cut into upright strips of equal width.</summary>
    private static TextQuad Slice(in AtlasGlyph glyph, in ShapedUnit unit, Vector2 pen, float size)
    {
        var strip = unit.IsRightToLeft ? unit.Parts - 1 - unit.Part : unit.Part;
        pen.X -= strip * unit.Advance * size;
        var from = new Vector2((float)strip / unit.Parts, 0);
        var to = new Vector2((strip + 1f) / unit.Parts, 1);
        return new TextQuad
        {
            Min = pen + Vector2.Lerp(glyph.Min, glyph.Max, from) * size,
            Max = pen + Vector2.Lerp(glyph.Min, glyph.Max, to) * size,
            UvMin = Vector2.Lerp(glyph.UvMin, glyph.UvMax, from),
            UvMax = Vector2.Lerp(glyph.UvMin, glyph.UvMax, to),
        };
    }
}
