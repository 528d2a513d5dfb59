/*
 * Works out where the caret goes for keys and double clicks. _caretPosition is the anchor and
 * _caretSelectPosition the focus, the end that moves; when they are equal nothing is selected.
 * Moves along the text search _text alone, while moves between lines read _inputTextCache and
 * therefore call UpdateLabel first. MoveBack, MoveOn, MoveUp and MoveDown only set positions and
 * leave showing the result to the caller.
 */
namespace Engine.UI;

public partial class InputField
{
    private static readonly char[] s_kSeparators = [' ', '\u00A0', '.', ',', '\t', '\r', '\n'];

    /// <summary>Puts the anchor at the end and the focus at the start.</summary>
    public void SelectAll()
    {
        caretPositionInternal = _text.Length;
        caretSelectPositionInternal = 0;
        // Only the mesh is rebuilt. UpdateLabel would scroll the view to the focus at the start of
        // the text.
        MarkGeometryAsDirty();
    }

    public void MoveTextStart(bool shift)
    {
        MoveTo(0, shift);
        UpdateLabel();
    }

    public void MoveTextEnd(bool shift)
    {
        MoveTo(_text.Length, shift);
        UpdateLabel();
    }

    /// <summary>Moves the focus; without shift the anchor follows.</summary>
    private void MoveTo(int position, bool shift)
    {
        caretSelectPositionInternal = position;
        if (!shift)
            caretPositionInternal = position;
    }

    private void MoveBack(bool shift, bool ctrl)
    {
        // Without shift a selection collapses to its edge instead of taking a step: from 3 to 7,
        // back gives 3 and MoveOn gives 7.
        if (hasSelection && !shift)
            MoveTo(SelectionStart, shift);
        else
            MoveTo(ctrl ? FindtPrevWordBegin() : Neighbour(_caretSelectPosition, -1), shift);
    }

    private void MoveOn(bool shift, bool ctrl)
    {
        if (hasSelection && !shift)
            MoveTo(SelectionEnd, shift);
        else
            MoveTo(ctrl ? FindtNextWordBegin() : Neighbour(_caretSelectPosition, +1), shift);
    }

    private void MoveUp(bool shift, bool goToFirstChar)
    {
        // With shift the focus goes on from where it is; without it the move starts at the
        // selection's upper edge, as MoveDown starts at the lower one.
        var from = shift ? _caretSelectPosition : SelectionStart;
        MoveTo(multiLine ? LineUpCharacterPosition(from, goToFirstChar) : 0, shift);
    }

    private void MoveDown(bool shift, bool goToLastChar)
    {
        var from = shift ? _caretSelectPosition : SelectionEnd;
        MoveTo(multiLine ? LineDownCharacterPosition(from, goToLastChar) : _text.Length, shift);
    }

    private int FindtNextWordBegin()
    {
        // Searching from one further on passes a separator right at the focus. In "ab cd", 0 finds
        // the space at 2 and returns 3. Each separator of a run is a stop of its own.
        var from = _caretSelectPosition + 1;
        var separator = from < _text.Length ? _text.IndexOfAny(s_kSeparators, from) : -1;
        return separator < 0 ? _text.Length : separator + 1;
    }

    /// <summary>
    /// Starting two back skips the separator just before the focus: in "ab cd", 5 gives 3, and 3
    /// gives -1 + 1 = 0. Below 2 the start index would be negative.
    /// </summary>
    private int FindtPrevWordBegin() => _caretSelectPosition < 2 ? 0 : _text.LastIndexOfAny(s_kSeparators, _caretSelectPosition - 2) + 1;

    private void SelectWordAt(int position)
    {
        // In "ab cd", position 4 finds no separator after it and the space at 2 before it, so 3 to
        // 5 is selected. A position on the space selects the word before it.
        var end = _text.IndexOfAny(s_kSeparators, position);
        caretPositionInternal = position > 0 ? _text.LastIndexOfAny(s_kSeparators, position - 1) + 1 : 0;
        caretSelectPositionInternal = end < 0 ? _text.Length : end;
    }

    private int LineUpCharacterPosition(int position, bool goToFirstChar)
    {
        // Keys of the same frame may have changed the text since it was last laid out.
        UpdateLabel();
        if (position >= _inputTextCache.Characters.Length)
            return 0;
        var line = _inputTextCache.LineOf(position);
        if (line == 0)
            return goToFirstChar ? 0 : position;
        return SameColumn(position, line - 1);
    }

    private int LineDownCharacterPosition(int position, bool goToLastChar)
    {
        UpdateLabel();
        if (position >= _inputTextCache.VisibleCount)
            return _text.Length;
        var line = _inputTextCache.LineOf(position);
        if (line + 1 == _inputTextCache.Lines.Length)
            return goToLastChar ? _text.Length : position;
        return SameColumn(position, line + 1);
    }

    /// <summary>The first position on another line that lies as far along as the given one, or that line's end.</summary>
    private int SameColumn(int position, int line)
    {
        var characters = _inputTextCache.Characters;
        var x = characters[position].CursorX;
        var end = _inputTextCache.LineEnd(line);
        for (var i = _inputTextCache.Lines[line].Start; i < end; i++)
        {
            // In right-to-left text CursorX falls along the line, so the comparison turns round.
            // Going left to right with x at 42 and cursors at 0, 20, 40 and 60, the one at 60 is
            // taken.
            if (characters[i].IsRightToLeft ? characters[i].CursorX <= x : characters[i].CursorX >= x)
                return i;
        }

        return end;
    }
}
