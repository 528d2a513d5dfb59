using Engine.UI;

namespace Engine.Typography;

/// <summary>Weight and slant.</summary>
[Flags]
public enum TextStyle : byte
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
    BoldItalic = Bold | Italic,
}

/// <summary>The reading direction of paragraphs. With <see cref="Auto"/> each follows its first letter.</summary>
public enum TextDirection : byte
{
    Auto,
    LeftToRight,
    RightToLeft,
}

/// <summary>Everything but the text itself that decides a layout. Lengths are in the units of the rectangle.</summary>
public readonly record struct TextSettings()
{
    public Font Font { get; init; } = Font.Default;

    public float FontSize { get; init; } = 20;

    public TextStyle Style { get; init; }

    public Alignment Alignment { get; init; }

    public TextDirection Direction { get; init; }

    /// <summary>Tags are obeyed and not shown.</summary>
    public bool RichText { get; init; } = true;

    /// <summary>A factor on the distance between lines.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>Lines break at the rectangle's width.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>No-break spaces count as ordinary ones when lines break, for texts in which they stand for every space.</summary>
    public bool WrapAtNoBreakSpaces { get; init; }

    /// <summary>Lines below the rectangle are left out. The first line always stays.</summary>
    public bool Truncate { get; init; }

    /// <summary>Above 0: the font shrinks, down to this size, until the text fits the rectangle with no word cut in two.</summary>
    public float MinFontSize { get; init; }

    /// <summary>The size of the rectangle.</summary>
    public Vector2 Extents { get; init; }

    /// <summary>The origin of the result, as a share of the rectangle from its bottom left.</summary>
    public Vector2 Pivot { get; init; }
}
