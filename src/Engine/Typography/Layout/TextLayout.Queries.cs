namespace Engine.Typography;

// What carets, selections and links ask of a layout. All of it holds for lines of mixed direction.
public sealed partial class TextLayout
{
    private static readonly List<(float Left, float Right)> s_spans = [];

    /// <summary>The last line that begins at or before the index.</summary>
    public int LineOf(int index)
    {
        var line = _lines.Count - 1;
        while (line > 0 && _lines[line].Start > index)
            line--;
        return line;
    }

    /// <summary>The last caret position on a line: before its line feed or the space at which it wraps, or at the text's end.</summary>
    public int LineEnd(int line) => line + 1 < _lines.Count ? _lines[line + 1].Start - 1 : VisibleCount;

    /// <summary>The line at a height: -1 above the first line, the number of lines below the last.</summary>
    public int LineAt(float y)
    {
        if (y > _lines[0].Top)
            return -1;
        var line = 0;
        while (line < _lines.Count && y <= _lines[line].Top - _lines[line].Height)
            line++;
        return line;
    }

    /// <summary>The caret position on a line that is nearest to x; never one inside a surrogate pair.</summary>
    public int IndexAt(int line, float x)
    {
        var nearest = _lines[line].Start;
        for (var i = nearest + 1; i <= LineEnd(line); i++)
        {
            var splitsPair = i < Text.Length && char.IsLowSurrogate(Text[i]);
            if (!splitsPair && Math.Abs(_characters[i].CursorX - x) <= Math.Abs(_characters[nearest].CursorX - x))
                nearest = i;
        }

        return nearest;
    }

    /// <summary>
    /// Adds the rectangles that cover the units from <paramref name="start"/> up to <paramref name="end"/>: one for each line, and more
    /// where a change of direction tears the range apart. Spaces at which a line wraps are not covered.
    /// </summary>
    public void GetBoxes(int start, int end, List<Rect> boxes)
    {
        end = Math.Min(end, VisibleCount);
        for (var line = LineOf(start); start < end; line++)
        {
            var next = line + 1 < _lines.Count ? _lines[line + 1].Start : int.MaxValue;
            var wrapsAtSpace = next <= end && Text[next - 1] is ' ' or BreakRules.NoBreakSpace;
            AddBoxes(_lines[line], start, wrapsAtSpace ? next - 1 : Math.Min(next, end), boxes);
            start = next;
        }
    }

    private void AddBoxes(TextLine line, int start, int end, List<Rect> boxes)
    {
        s_spans.Clear();
        for (var i = start; i < end; i++)
        {
            if (_characters[i].Width > 0)
                s_spans.Add((_characters[i].Left, _characters[i].Right));
        }

        s_spans.Sort();
        for (var i = 0; i < s_spans.Count;)
        {
            var (left, right) = s_spans[i++];
            while (i < s_spans.Count && s_spans[i].Left <= right + LineBreaker.Tolerance)
                right = s_spans[i++].Right;
            boxes.Add(new Rect(left, line.Bottom, right - left, line.Top - line.Bottom));
        }
    }
}
