namespace Engine.Typography;

/// <summary>
/// A laid-out line. <paramref name="Start"/> is the index of its first character. <paramref name="Height"/> reaches to the top of the
/// next line and includes <paramref name="Leading"/>, the gap that line spacing adds.
/// </summary>
public readonly record struct TextLine(int Start, float Top, float Height, float Leading, float Baseline)
{
    /// <summary>The lower edge without the leading.</summary>
    public float Bottom => Top - Height + Leading;

    public float Middle => (Top + Bottom) / 2;
}

/// <summary>The place of one UTF-16 unit on its line. Tags and line breaks have no width.</summary>
public readonly record struct TextCharacter(float Left, float Width, bool IsRightToLeft)
{
    public float Right => Left + Width;

    /// <summary>Where the caret stands before the character.</summary>
    public float CursorX => IsRightToLeft ? Right : Left;

    /// <summary>Where the caret stands after the character.</summary>
    public float TrailingX => IsRightToLeft ? Left : Right;
}
