namespace Engine.UI;

public partial class InputField
{
    private static readonly char[] kSeparators = [' ', '.', ',', '\t', '\r', '\n'];

    /// <summary>Puts the anchor at the end and the focus at the start.</summary>
    public void SelectAll()
    {
        caretPositionInternal = m_Text.Length;
        caretSelectPositionInternal = 0;
        MarkGeometryAsDirty();
    }

    public void MoveTextStart(bool shift)
    {
        MoveTo(0, shift);
        UpdateLabel();
    }

    public void MoveTextEnd(bool shift)
    {
        MoveTo(m_Text.Length, shift);
        UpdateLabel();
    }

    /// <summary>Moves the focus; without shift the anchor follows.</summary>
    private void MoveTo(int position, bool shift)
    {
        caretSelectPositionInternal = position;
        if (!shift)
            caretPositionInternal = position;
    }

    private void MoveLeft(bool shift, bool ctrl)
    {
        if (hasSelection && !shift)
            MoveTo(SelectionStart, shift);
        else
            MoveTo(ctrl ? FindtPrevWordBegin() : Neighbour(m_CaretSelectPosition, -1), shift);
    }

    private void MoveRight(bool shift, bool ctrl)
    {
        if (hasSelection && !shift)
            MoveTo(SelectionEnd, shift);
        else
            MoveTo(ctrl ? FindtNextWordBegin() : Neighbour(m_CaretSelectPosition, +1), shift);
    }

    private void MoveUp(bool shift, bool goToFirstChar)
    {
        var from = shift ? m_CaretSelectPosition : SelectionStart;
        MoveTo(multiLine ? LineUpCharacterPosition(from, goToFirstChar) : 0, shift);
    }

    private void MoveDown(bool shift, bool goToLastChar)
    {
        var from = shift ? m_CaretSelectPosition : SelectionEnd;
        MoveTo(multiLine ? LineDownCharacterPosition(from, goToLastChar) : m_Text.Length, shift);
    }

    private int FindtNextWordBegin()
    {
        var from = m_CaretSelectPosition + 1;
        var separator = from < m_Text.Length ? m_Text.IndexOfAny(kSeparators, from) : -1;
        return separator < 0 ? m_Text.Length : separator + 1;
    }

    private int FindtPrevWordBegin() => m_CaretSelectPosition < 2 ? 0 : m_Text.LastIndexOfAny(kSeparators, m_CaretSelectPosition - 2) + 1;

    private int LineUpCharacterPosition(int position, bool goToFirstChar)
    {
        // Keys of the same frame may have changed the text since it was last laid out.
        UpdateLabel();
        if (position >= m_InputTextCache.Characters.Length)
            return 0;
        var line = m_InputTextCache.LineOf(position);
        if (line == 0)
            return goToFirstChar ? 0 : position;
        return SameColumn(position, line - 1);
    }

    private int LineDownCharacterPosition(int position, bool goToLastChar)
    {
        UpdateLabel();
        if (position >= m_InputTextCache.VisibleCount)
            return m_Text.Length;
        var line = m_InputTextCache.LineOf(position);
        if (line + 1 == m_InputTextCache.Lines.Length)
            return goToLastChar ? m_Text.Length : position;
        return SameColumn(position, line + 1);
    }

    /// <summary>The first position on another line that lies as far along as the given one, or that line's end.</summary>
    private int SameColumn(int position, int line)
    {
        var characters = m_InputTextCache.Characters;
        var x = characters[position].CursorX;
        var end = m_InputTextCache.LineEnd(line);
        for (var i = m_InputTextCache.Lines[line].Start; i < end; i++)
        {
            if (characters[i].IsRightToLeft ? characters[i].CursorX <= x : characters[i].CursorX >= x)
                return i;
        }

        return end;
    }
}
