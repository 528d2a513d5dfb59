namespace Engine.Typography;

/// <summary>One line as a range of shaped units. Those from <paramref name="ContentEnd"/> on (spaces, the line feed) hang over.</summary>
internal readonly record struct BrokenLine(int Start, int ContentEnd, int End, float Width, float FontSize, bool CutsWord)
{
    // One line height for all scripts, with capitals and ideographs centred in it: fallback fonts never shift a label.
    private const float HeightInEms = 1.25f;
    private const float AscentInEms = 0.98f;

    public float Height => FontSize * HeightInEms;

    public float Ascent => FontSize * AscentInEms;
}

/// <summary>Fills lines greedily, without allocating. Every text has at least one line, and another after a last line feed.</summary>
internal ref struct LineBreaker(ShapedText text, float fontSize, float maxWidth, bool atNoBreakSpaces)
{
    /// <summary>A label that is given its own preferred width must not wrap over a rounding error.</summary>
    public const float Tolerance = 0.02f;

    private readonly ShapedUnit[] _units = text.Units;
    private int _next;
    private bool _isDone;

    public BrokenLine Current { get; private set; }

    public readonly LineBreaker GetEnumerator() => this;

    public bool MoveNext()
    {
        if (_isDone)
            return false;
        Current = NextLine(_next);
        _next = Current.End;
        return true;
    }

    private BrokenLine NextLine(int start)
    {
        var width = 0f;
        var lastBreak = start;
        for (var i = start; i < _units.Length; i++)
        {
            ref readonly var unit = ref _units[i];
            if (unit.Character == '\n')
                return Line(start, i, i + 1, cutsWord: false);

            var isSpace = IsSpace(i);
            if (i > start && !isSpace && (unit.BreakBefore || (unit.Part == 0 && IsNoBreakSpace(i - 1))))
                lastBreak = i;

            width += unit.WidthAt(fontSize);
            var clusterStart = i - unit.Part;
            if (width <= maxWidth + Tolerance || isSpace || clusterStart <= start)
                continue;
            if (lastBreak == start)
                return Line(start, clusterStart, clusterStart, cutsWord: true);

            var contentEnd = lastBreak;
            while (contentEnd > start && IsSpace(contentEnd - 1))
                contentEnd--;
            return Line(start, contentEnd, lastBreak, cutsWord: false);
        }

        _isDone = true;
        return Line(start, _units.Length, _units.Length, cutsWord: false);
    }

    private readonly bool IsSpace(int index) => BreakRules.IsSpace(_units[index].Character) || IsNoBreakSpace(index);

    private readonly bool IsNoBreakSpace(int index) => atNoBreakSpaces && _units[index].Character == BreakRules.NoBreakSpace;

    private readonly BrokenLine Line(int start, int contentEnd, int end, bool cutsWord)
    {
        var width = 0f;
        var largest = 0f;
        for (var i = start; i < contentEnd; i++)
        {
            var unitWidth = _units[i].WidthAt(fontSize);

            // Spaces that end a paragraph count while there is room for them, and hang over beyond that.
            if (width + unitWidth > maxWidth + Tolerance && IsSpace(i))
            {
                contentEnd = i;
                break;
            }

            width += unitWidth;
            largest = Math.Max(largest, _units[i].SizeAt(fontSize));
        }

        return new BrokenLine(start, contentEnd, end, width, largest > 0 ? largest : fontSize, cutsWord);
    }
}
