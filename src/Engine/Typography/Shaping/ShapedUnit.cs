namespace Engine.Typography;

/// <summary>One UTF-16 unit of a text without its tags, with all that is known of it before a size and a rectangle are chosen.</summary>
internal struct ShapedUnit
{
    /// <summary>Its index in the text with tags.</summary>
    public int Source;

    public char Character;
    public TextStyle Style;

    /// <summary>The size that a tag asks for, or 0.</summary>
    public float Size;

    public Color? Color;

    /// <summary>Its share of its cluster's advance, in ems.</summary>
    public float Advance;

    /// <summary>The embedding level: odd runs right to left.</summary>
    public byte Level;

    public byte ParagraphLevel;

    /// <summary>The picture of its cluster; none for blanks.</summary>
    public GlyphImage? Image;

    /// <summary>Which unit of its cluster it is, and how many the cluster has.</summary>
    public int Part, Parts;

    /// <summary>A line may begin with it.</summary>
    public bool BreakBefore;

    public readonly bool IsRightToLeft => (Level & 1) != 0;

    public readonly float SizeAt(float fontSize) => Size > 0 ? Size : fontSize;

    public readonly float WidthAt(float fontSize) => Advance * SizeAt(fontSize);
}
