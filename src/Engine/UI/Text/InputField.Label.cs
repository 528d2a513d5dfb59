using Engine.Typography;

namespace Engine.UI;

// The label gets only the part of the text that fits it, from m_DrawStart up to m_DrawEnd.
public partial class InputField
{
    private readonly TextLayout _inputTextCache = new();
    private string _shownComposition = "";
    private TextSettings? _shownSettings;
    private int _drawStart;
    private int _drawEnd;

    int ILayoutItem.LayoutPriority => 1;

    private bool ReadsRightToLeft => _inputTextCache.Characters is [{ IsRightToLeft: true }, ..];

    public void ForceLabelUpdate() => UpdateLabel();

    /// <summary>Asks for the room of the whole stored text.</summary>
    public virtual LayoutSize Measure(Axis axis)
    {
        if (_textComponent.IsMissing())
            return new LayoutSize(0, 0, -1);

        var settings = _textComponent.Settings;
        var shown = ToLayoutForm(_text);
        var preferred = axis == Axis.Horizontal
            ? TextMeasure.Width(shown, settings)
            : TextMeasure.Height(shown, settings, settings.Extents.X);
        return new LayoutSize(0, preferred, -1);
    }

    /// <summary>Works out what the label shows, so that the caret, or outside an edit the end of the text, is in view.</summary>
    protected void UpdateLabel() => UpdateLabel(turnedLines: 0);

    /// <param name="turnedLines">Moves the shown lines by so many, whether the caret stays in view or not.</param>
    private void UpdateLabel(int turnedLines)
    {
        if (_textComponent.IsMissing() || Object is not { ActiveInHierarchy: true })
            return;

        EnforceTextHOverflow(_textComponent);
        _shownComposition = compositionString;
        _shownSettings = _textComponent.Settings;
        var processed = _text.Insert(_caretPosition, _shownComposition);
        if (_inputType == InputType.Password)
            processed = new string(_asteriskChar, processed.Length);
        if (placeholder.Exists())
            placeholder.Enabled = processed.Length == 0;

        var layoutText = ToLayoutForm(processed);
        if (_inputTextCache.Update(layoutText, _textComponent.Settings with { Truncate = false }))
            LayoutPass.MarkDirty(RectTransform);
        if (turnedLines != 0)
            TurnLines(turnedLines);
        else
            FollowCaret(layoutText.Length);
        ShowText(_textComponent, processed[_drawStart.._drawEnd], layoutText[_drawStart.._drawEnd] + JoinAt(layoutText, _drawEnd));
        SetCaretVisible();
        MarkGeometryAsDirty();
    }

    protected internal override void OnBeforeDraw()
    {
        if (_textComponent.Exists() && _textComponent.Settings != _shownSettings)
            UpdateLabel();
        AssignPositioningIfNeeded();
    }

    /// <summary>Where the label's part ends inside an Arabic word, its last letter keeps the narrower shape that joins the next.</summary>
    private static string JoinAt(string text, int end) =>
        end > 0 && end < text.Length && IsJoining(text[end - 1]) && IsJoining(text[end]) ? "\u200D" : "";

    private static bool IsJoining(char letter) => letter is >= '\u0620' and <= '\u064A';

    /// <summary>What a player types is shown as typed: tags would hide characters from under the caret.</summary>
    private void EnforceTextHOverflow(Text label)
    {
        label.Wrap = multiLine;
        label.RichText = false;
    }

    private void FollowCaret(int length)
    {
        if (!_allowInput)
            _drawStart = _drawEnd = 0;
        SetDrawRangeToContainCaretPosition(_allowInput ? caretSelectPositionInternal : length);
    }

    private void TurnLines(int count)
    {
        var lines = _inputTextCache.Lines;
        var first = Math.Clamp(_inputTextCache.LineOf(_drawStart) + count, 0, lines.Length - 1);
        _drawStart = lines[first].Start;
        ShowLinesAround(first);
    }

    private void SetDrawRangeToContainCaretPosition(int caretPos)
    {
        if (multiLine)
            ShowLinesAround(_inputTextCache.LineOf(caretPos));
        else
            ShowCharactersAround(caretPos);
    }

    private void ShowCharactersAround(int caretPos)
    {
        var characters = _inputTextCache.Characters;
        var room = _inputTextCache.Settings.Extents.X + LineBreaker.Tolerance;
        _drawEnd = Math.Min(_drawEnd, _inputTextCache.VisibleCount);
        if (caretPos > _drawEnd || (caretPos == _drawEnd && _drawStart > 0))
        {
            _drawStart = _drawEnd = caretPos;
            while (_drawStart > 0 && characters[_drawStart - 1].Width <= room)
                room -= characters[--_drawStart].Width;
        }
        else
        {
            _drawStart = _drawEnd = Math.Min(_drawStart, caretPos);
        }

        while (_drawEnd < _inputTextCache.VisibleCount && characters[_drawEnd].Width <= room)
            room -= characters[_drawEnd++].Width;

        // Wide characters inserted before the caret can push it out of a range that held it before.
        if (caretPos > _drawEnd)
            ShowCharactersAround(caretPos);
    }

    private void ShowLinesAround(int caretLine)
    {
        var layout = _inputTextCache;
        var first = Math.Min(layout.LineOf(_drawStart), caretLine);
        var last = first;
        while (last + 1 < layout.Lines.Length && Fit(first, last + 1))
            last++;

        first = last = Math.Max(last, caretLine);
        while (first > 0 && Fit(first - 1, last))
            first--;

        _drawStart = layout.Lines[first].Start;
        _drawEnd = layout.LineEnd(last);

        // Where a line wraps between ideographs or inside a word, its last character is no separator and has to be shown.
        if (_drawEnd < layout.VisibleCount && layout.Text[_drawEnd] != '\n')
            _drawEnd++;

        bool Fit(int top, int bottom) =>
            layout.Lines[top].Top - layout.Lines[bottom].Bottom <= layout.Settings.Extents.Y + LineBreaker.Tolerance;
    }
}
