using System.Runtime.InteropServices;
using Engine.UI;

namespace Engine.Typography;

/// <summary>
/// A text placed in a rectangle. Positions are relative to the pivot, with y up; indices count the UTF-16 units of the text with its
/// tags. One instance is reused for many texts.
/// </summary>
public sealed partial class TextLayout
{
    private static readonly List<BrokenLine> s_broken = [];
    private static readonly List<int> s_order = [];

    private readonly List<TextLine> _lines = [];
    private TextCharacter[] _characters = [];
    private ShapedText? _shaped;
    private HanForms _forms;
    private int _visibleUnits;

    public string Text { get; private set; } = "";

    public TextSettings Settings { get; private set; }

    /// <summary>The size in use, which best fit may have lowered.</summary>
    public float FontSize { get; private set; }

    /// <summary>At least one, once a text is laid out.</summary>
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>One for each visible unit, and a last one without width where the text ends.</summary>
    public ReadOnlySpan<TextCharacter> Characters => _shaped == null ? [] : _characters.AsSpan(0, VisibleCount + 1);

    /// <summary>The number of units on the lines that were not cut off.</summary>
    public int VisibleCount { get; private set; }

    /// <summary>The rectangle that the text was given.</summary>
    public Rect Extents => new(-Settings.Pivot * Settings.Extents, Settings.Extents);

    /// <summary>The size of the visible lines, which may be more than the rectangle.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Lays the text out; false when text and settings are those of the last call and nothing had to be done.</summary>
    public bool Update(string text, in TextSettings settings)
    {
        if (_shaped != null && text == Text && settings == Settings && _forms == Font.HanForms)
            return false;

        Text = text;
        Settings = settings;
        _forms = Font.HanForms;
        _shaped = ShapedText.Of(text, settings);
        FontSize = TextMeasure.FittingSize(_shaped, settings);
        if (_characters.Length <= text.Length)
            _characters = new TextCharacter[Math.Max(text.Length + 1, _characters.Length * 2)];

        BreakLines(_shaped);
        PlaceLines(_shaped);
        return true;
    }

    private void BreakLines(ShapedText shaped)
    {
        var maxWidth = TextMeasure.WrapWidth(Settings, Settings.Extents.X);
        BreakLines(shaped, maxWidth);
        if (!LeavesOneSignAlone(shaped))
            return;

        var (count, width) = (s_broken.Count, 0f);
        foreach (var line in s_broken)
            width += line.Width;
        BreakLines(shaped, Math.Min(maxWidth, width / count + FontSize));
        if (s_broken.Count > count)
            BreakLines(shaped, maxWidth);
    }

    /// <summary>A centred text that breaks between any two ideographs may end on a line with the last of them.</summary>
    private bool LeavesOneSignAlone(ShapedText shaped)
    {
        const float WithFullStop = 2.1f;
        const char FirstIdeographic = '\u2E80';
        return s_broken.Count > 1 && Settings.Alignment.Fraction(Axis.Horizontal) == 0.5f && s_broken[^1] is var last
            && last.ContentEnd > last.Start && last.Width < WithFullStop * FontSize
            && shaped.Units[last.Start].Character >= FirstIdeographic && shaped.Units[last.Start - 1].Character >= FirstIdeographic;
    }

    private void BreakLines(ShapedText shaped, float maxWidth)
    {
        var settings = Settings;
        var top = 0f;
        var size = Vector2.Zero;
        s_broken.Clear();
        foreach (var line in new LineBreaker(shaped, FontSize, maxWidth, settings.WrapAtNoBreakSpaces))
        {
            if (settings.Truncate && s_broken.Count > 0 && top + line.Height > settings.Extents.Y + LineBreaker.Tolerance)
                break;
            s_broken.Add(line);
            size = new Vector2(Math.Max(size.X, line.Width), top + line.Height);
            top += line.Height * settings.LineSpacing;
        }

        Size = size;
        _visibleUnits = s_broken[^1].End;
        VisibleCount = _visibleUnits < shaped.Units.Length ? shaped.Units[_visibleUnits].Source : Text.Length;
    }

    private void PlaceLines(ShapedText shaped)
    {
        var box = Settings.Extents;
        var corner = -Settings.Pivot * box;
        var top = corner.Y + box.Y - (box.Y - Size.Y) * Settings.Alignment.Fraction(Axis.Vertical);
        var start = 0;
        _lines.Clear();
        for (var i = 0; i < s_broken.Count; i++)
        {
            var line = s_broken[i];
            var height = line.Height * Settings.LineSpacing;
            var left = corner.X + (box.X - line.Width) * Settings.Alignment.Fraction(Axis.Horizontal);
            var end = i + 1 < s_broken.Count ? shaped.Units[line.End - 1].Source + 1 : VisibleCount + 1;
            _lines.Add(new TextLine(start, top, height, height - line.Height, top - line.Ascent));
            PlaceUnits(shaped, line, left);
            PlaceTags(shaped.Units.AsSpan(line.Start..line.End), start, end, left);
            top -= height;
            start = end;
        }
    }

    private void PlaceUnits(ShapedText shaped, BrokenLine line, float left)
    {
        var units = shaped.Units;
        s_order.Clear();
        for (var i = line.Start; i < line.ContentEnd; i++)
            s_order.Add(i);
        if (shaped.HasRightToLeft)
            Bidi.Reorder(units, CollectionsMarshal.AsSpan(s_order));

        var right = left;
        foreach (var i in s_order)
        {
            var width = units[i].WidthAt(FontSize);
            _characters[units[i].Source] = new TextCharacter(right, width, units[i].IsRightToLeft);
            right += width;
        }

        // What hangs over follows the paragraph's direction, beyond the line's end.
        for (var i = line.ContentEnd; i < line.End; i++)
        {
            var width = units[i].WidthAt(FontSize);
            var rightToLeft = units[i].ParagraphLevel == 1;
            _characters[units[i].Source] = new TextCharacter(rightToLeft ? left - width : right, width, rightToLeft);
            left -= width;
            right += width;
        }
    }

    /// <summary>Gives the indices that show nothing (tags, the end of the text) the place after the unit before them.</summary>
    private void PlaceTags(ReadOnlySpan<ShapedUnit> units, int start, int end, float left)
    {
        var place = new TextCharacter(left, 0, false);
        if (!units.IsEmpty)
            place = new TextCharacter(_characters[units[0].Source].CursorX, 0, units[0].IsRightToLeft);

        var next = 0;
        for (var i = start; i < end; i++)
        {
            if (next < units.Length && units[next].Source == i)
            {
                place = new TextCharacter(_characters[i].TrailingX, 0, _characters[i].IsRightToLeft);
                next++;
            }
            else
            {
                _characters[i] = place;
            }
        }
    }
}
