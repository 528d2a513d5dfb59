/*
 * Changes the stored text: SetText replaces it, Append inserts and Erase removes. Typed characters
 * pass one by one through RunValidator into Insert, which takes out the selection before it adds
 * anything. _text, _caretPosition and _caretSelectPosition have to agree, so a removal or
 * insertion moves the caret along with the text. Neither Append(char) nor Insert lays out the
 * label; SetText and Erase do.
 */
namespace Engine.UI;

public partial class InputField
{
    private const int k_MaxTextLength = 16382;

    private int SelectionStart => Math.Min(_caretPosition, _caretSelectPosition);

    private int SelectionEnd => Math.Max(_caretPosition, _caretSelectPosition);

    /// <summary>Replaces the text, as far as line type, validation and character limit allow.</summary>
    public void SetText(string? value, bool sendCallback)
    {
        if (value == _text)
            return;

        value = (value ?? "").Replace("\0", "");
        if (!multiLine)
            value = value.Replace("\n", "").Replace("\t", "");

        var length = _characterLimit > 0 ? Math.Min(_characterLimit, value.Length) : value.Length;
        // A cut between the halves of a surrogate pair would leave a broken character. With a
        // limit of 3, two letters and an emoji (length 4) are cut to 2, not 3.
        if (SplitsPair(value, length))
            length--;
        if (onValidateInput != null || _characterValidation != CharacterValidation.None)
            StoreValidated(value, length);
        else
            _text = value[..length];
        _text = ToStoredForm(_text);

        // An anchor beyond the new end drops the selection; otherwise only the focus is clipped.
        // For a new length of 5, anchor 2 and focus 9 become 2 and 5, while anchor 9 puts both at
        // 5.
        if (_caretPosition > _text.Length)
            _caretPosition = _caretSelectPosition = _text.Length;
        _caretSelectPosition = Math.Min(_caretSelectPosition, _text.Length);
        if (sendCallback)
            SendOnValueChanged();
        UpdateLabel();
    }

    public void SetTextWithoutNotify(string? value) => SetText(value, sendCallback: false);

    /// <summary>Inserts typed or pasted text at the caret, character by character.</summary>
    public virtual void Append(string input)
    {
        if (readOnly)
            return;

        input = ToStoredForm(input);
        foreach (var character in input)
        {
            // Tabs and line breaks pass only in a multi-line field; other control characters below
            // the space are dropped.
            if (character is '\t' or '\n' or '\r' ? multiLine : character >= ' ')
                Append(character);
        }

        OnTyped(input);
    }

    public virtual void Append(char input)
    {
        if (char.IsSurrogate(input) || readOnly || _text.Length >= k_MaxTextLength)
            return;
        // The validator is given SelectionStart because Insert puts the character there once the
        // selection is gone. What it returns is inserted, which need not be the character typed.
        if (RunValidator(_text, SelectionStart, input) is not Refused and var accepted)
            Insert(accepted);
    }

    public string GetSelectedString() => ToOutsideForm(_text[SelectionStart..SelectionEnd]);

    private static bool SplitsPair(string text, int index) => index > 0 && index < text.Length && char.IsSurrogatePair(text, index - 1);

    private void StoreValidated(string value, int length)
    {
        _text = "";
        // The caret goes to the end of the raw value; SetText then pulls it back if fewer
        // characters were stored.
        _caretPosition = _caretSelectPosition = value.Length;
        foreach (var character in value.AsSpan(0, length))
        {
            if (RunValidator(_text, _text.Length, character) is not Refused and var accepted)
                _text += accepted;
        }
    }

    private void Insert(char character)
    {
        // Has to be read before Delete, which collapses the selection. The room is counted
        // afterwards: with a limit of 5, "abcde" and two characters selected, 3 remain and the new
        // one fits.
        var hadSelection = hasSelection;
        Delete();
        var hasRoom = _characterLimit == 0 || _text.Length < _characterLimit;
        if (hasRoom)
        {
            _text = _text.Insert(_caretPosition, character.ToString());
            MoveTo(_caretPosition + 1, shift: false);
        }

        if (hasRoom || hadSelection)
            SendOnValueChanged();
    }

    /// <summary>Removes the selection.</summary>
    private void Delete()
    {
        if (readOnly || !hasSelection)
            return;
        var start = SelectionStart;
        _text = _text.Remove(start, SelectionEnd - start);
        MoveTo(start, shift: false);
    }

    /// <summary>Removes the selection, or without one what lies between the caret and a position.</summary>
    private void Erase(int position)
    {
        // Backspace at the start and Delete at the end arrive here with the caret's own position,
        // and so raise no change callback.
        if (readOnly || (!hasSelection && position == _caretPosition))
            return;
        // Turns the span into a selection, so that Delete serves both cases.
        if (!hasSelection)
            _caretSelectPosition = position;
        Delete();
        SendOnValueChanged();
        UpdateLabel();
    }

    /// <summary>The next caret position in a direction. A surrogate pair is passed as a whole.</summary>
    private int Neighbour(int position, int direction)
    {
        position = Clamp(position + direction);
        // For "a" followed by an emoji, a step back from 3 lands on 2, inside the pair, and goes
        // on to 1.
        return SplitsPair(_text, position) ? position + direction : position;
    }
}
