/*
 * Fills in the advance, picture and cluster parts of units whose style, size and level are already
 * set. Shape steps over blanks and collects the longest run that one call to HarfBuzz can take;
 * ShapeRun shapes it and splits the glyphs into clusters, and SetCluster writes each cluster back
 * to its units. The buffer and the glyph list are shared and refilled for each run and cluster, so
 * calls must not overlap.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using HarfBuzzSharp;

namespace Engine.Typography;

/// <summary>Cuts a text into runs of one face, script, direction and size, and gives each unit its advance and picture.</summary>
internal static class Shaper
{
    private const float TabWidth = 1;

    /// <summary>An em quad has room for a square picture of the font's size and some air on both sides.</summary>
    private const float PictureWidth = 1.25f;

    private static readonly HarfBuzzSharp.Buffer s_buffer = new();
    private static readonly List<PlacedGlyph> s_cluster = [];

    public static void Shape(Span<ShapedUnit> units, ReadOnlySpan<char> text, Font font, HanForms forms)
    {
        // One kana anywhere makes the whole text Japanese, even beside Hangul; the caller's
        // preference holds only without both.
        forms = FormsOf(text, forms);
        for (var start = 0; start < text.Length;)
        {
            if (IsBlank(text[start]))
            {
                SetBlank(ref units[start++]);
                continue;
            }

            var face = FaceAt(units, text, start, font, forms);
            var script = ScriptAt(text, start);
            var end = start + 1;
            while (end < text.Length && !IsBlank(text[end]) && LooksAlike(units[start], units[end]))
            {
                // An attached unit skips the tests below, so no change of script or face parts it
                // from its base.
                if (!Attaches(text, end, face))
                {
                    var next = ScriptAt(text, end);
                    // Common characters such as digits and spaces never end a run by script, and a
                    // run that begins with them takes the first real script it meets.
                    var changesScript = next != Script.Common && script != Script.Common && next != script;
                    if (changesScript || FaceAt(units, text, end, font, forms) != face)
                        break;
                    script = next == Script.Common ? script : next;
                }

                end++;
            }

            ShapeRun(units, text, start, end, face, script);
            start = end;
        }
    }

    private static HanForms FormsOf(ReadOnlySpan<char> text, HanForms preferred)
    {
        if (text.ContainsAnyInRange('\u3041', '\u30FA'))
            return HanForms.Japanese;
        return text.ContainsAnyInRange('\uAC00', '\uD7A3') ? HanForms.Korean : preferred;
    }

    private static bool IsBlank(char character) => char.IsControl(character) || character is BreakRules.EmQuad or RichText.ObjectMark;

    /// <summary>
    /// An object mark keeps the advance that its quad tag gave it, and other control characters,
    /// such as a line feed, keep 0.
    /// </summary>
    private static void SetBlank(ref ShapedUnit unit)
    {
        unit.Parts = 1;
        if (unit.Character == BreakRules.EmQuad)
            unit.Advance = PictureWidth;
        else if (unit.Character == '\t')
            unit.Advance = TabWidth;
    }

    private static FontFace FaceAt(ReadOnlySpan<ShapedUnit> units, ReadOnlySpan<char> text, int index, Font font, HanForms forms) =>
        font.FaceFor(Utf16.CodePointAt(text, index), (units[index].Style & TextStyle.Bold) != 0, forms);

    private static Script ScriptAt(ReadOnlySpan<char> text, int index)
    {
        if (char.IsAscii(text[index]))
            return char.IsAsciiLetter(text[index]) ? Script.Latin : Script.Common;
        var script = UnicodeFunctions.Default.GetScript(Utf16.CodePointAt(text, index));
        return script == Script.Inherited ? Script.Common : script;
    }

    /// <summary>
    /// Colour is left out on purpose of shaping: it stays with each unit, and a word in two colours
    /// is still shaped whole.
    /// </summary>
    private static bool LooksAlike(in ShapedUnit a, in ShapedUnit b) => a.Level == b.Level && a.Style == b.Style && a.Size == b.Size;

    /// <summary>Whether the unit belongs to the letter before it and must be shaped with it.</summary>
    private static bool Attaches(ReadOnlySpan<char> text, int index, FontFace face)
    {
        var character = text[index];
        if (character < '\u0300')
            return false;
        if (char.IsLowSurrogate(character) || character is >= '\uFE00' and <= '\uFE0F')
            return true;

        var category = char.GetUnicodeCategory(character);
        // A mark that the face lacks does not attach, so it goes through FaceAt and may start a
        // run in another face.
        return category == UnicodeCategory.Format || (category == UnicodeCategory.NonSpacingMark && face.Has(character));
    }

    private static void ShapeRun(Span<ShapedUnit> units, ReadOnlySpan<char> text, int start, int end, FontFace face, Script script)
    {
        // The whole text goes in as context, so that letters join across a change of size or weight.
        var rightToLeft = units[start].IsRightToLeft;
        s_buffer.ClearContents();
        // Clusters are numbered by index in the whole text, not in the run, so they can index the
        // units directly.
        s_buffer.AddUtf16(text, start, end - start);
        s_buffer.Direction = rightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        s_buffer.Script = script;
        face.Shaper.Shape(s_buffer);

        // Glyphs come from left to right, so in a right-to-left run a cluster ends where the one before it began.
        var glyphs = s_buffer.GetGlyphInfoSpan();
        var positions = s_buffer.GetGlyphPositionSpan();
        // In a right-to-left run from 4 to 7, clusters 6 and 4 arrive in that order and cover 6..7
        // and 4..6. Left to right, the next cluster's start is the end.
        var previous = end;
        for (var i = 0; i < glyphs.Length;)
        {
            var first = (int)glyphs[i].Cluster;
            var advance = 0;
            s_cluster.Clear();
            for (; i < glyphs.Length && glyphs[i].Cluster == first; i++)
            {
                // After shaping, Codepoint holds a glyph index. Offsets are relative to the pen,
                // so the advance so far is added.
                s_cluster.Add(new PlacedGlyph((int)glyphs[i].Codepoint, advance + positions[i].XOffset, positions[i].YOffset));
                advance += positions[i].XAdvance;
            }

            var next = i < glyphs.Length ? (int)glyphs[i].Cluster : end;
            SetCluster(units[first..(rightToLeft ? previous : next)], face, (float)advance / face.UnitsPerEm);
            previous = first;
        }
    }

    /// <summary>
    /// Expects the cluster's glyphs in s_cluster. All its units share one picture and split the
    /// advance evenly: a ligature of two letters, 1.2 em wide, gives 0.6 to each. BreakRules.Mark
    /// allows a break only at part 0, which keeps the cluster on one line.
    /// </summary>
    private static void SetCluster(Span<ShapedUnit> cluster, FontFace face, float advance)
    {
        var isSpace = cluster.Length == 1 && char.IsWhiteSpace(cluster[0].Character);
        // Letters that run from right to left have no italics.
        var style = cluster[0].Level == 1 ? cluster[0].Style & ~TextStyle.Italic : cluster[0].Style;
        var image = isSpace ? null : face.ImageOf(CollectionsMarshal.AsSpan(s_cluster), style);
        for (var part = 0; part < cluster.Length; part++)
        {
            cluster[part].Image = image;
            cluster[part].Advance = advance / cluster.Length;
            cluster[part].Part = part;
            cluster[part].Parts = cluster.Length;
        }
    }
}
