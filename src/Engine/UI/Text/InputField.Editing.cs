namespace Engine.UI;

public partial class InputField
{
    private const int k_MaxTextLength = 16382;

    private int SelectionStart => Math.Min(m_CaretPosition, m_CaretSelectPosition);

    private int SelectionEnd => Math.Max(m_CaretPosition, m_CaretSelectPosition);

    /// <summary>Replaces the text, as far as line type, validation and character limit allow.</summary>
    public void SetText(string? value, bool sendCallback)
    {
        if (value == m_Text)
            return;

        value = (value ?? "").Replace("\0", "");
        if (!multiLine)
            value = value.Replace("\n", "").Replace("\t", "");

        var length = m_CharacterLimit > 0 ? Math.Min(m_CharacterLimit, value.Length) : value.Length;
        if (SplitsPair(value, length))
            length--;
        if (onValidateInput != null || m_CharacterValidation != CharacterValidation.None)
            StoreValidated(value, length);
        else
            m_Text = value[..length];
        m_Text = ToStoredForm(m_Text);

        if (m_CaretPosition > m_Text.Length)
            m_CaretPosition = m_CaretSelectPosition = m_Text.Length;
        m_CaretSelectPosition = Math.Min(m_CaretSelectPosition, m_Text.Length);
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
            if (character is '\t' or '\n' or '\r' ? multiLine : character >= ' ')
                Append(character);
        }

        OnTyped(input);
    }

    public virtual void Append(char input)
    {
        if (char.IsSurrogate(input) || readOnly || m_Text.Length >= k_MaxTextLength)
            return;
        if (RunValidator(m_Text, SelectionStart, input) is not Refused and var accepted)
            Insert(accepted);
    }

    public string GetSelectedString() => ToOutsideForm(m_Text[SelectionStart..SelectionEnd]);

    private static bool SplitsPair(string text, int index) => index > 0 && index < text.Length && char.IsSurrogatePair(text, index - 1);

    private void StoreValidated(string value, int length)
    {
        m_Text = "";
        m_CaretPosition = m_CaretSelectPosition = value.Length;
        foreach (var character in value.AsSpan(0, length))
        {
            if (RunValidator(m_Text, m_Text.Length, character) is not Refused and var accepted)
                m_Text += accepted;
        }
    }

    private void Insert(char character)
    {
        var hadSelection = hasSelection;
        Delete();
        var hasRoom = m_CharacterLimit == 0 || m_Text.Length < m_CharacterLimit;
        if (hasRoom)
        {
            m_Text = m_Text.Insert(m_CaretPosition, character.ToString());
            MoveTo(m_CaretPosition + 1, shift: false);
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
        m_Text = m_Text.Remove(start, SelectionEnd - start);
        MoveTo(start, shift: false);
    }

    private void Backspace() => Erase(Neighbour(m_CaretPosition, -1));

    private void ForwardSpace() => Erase(Neighbour(m_CaretPosition, +1));

    /// <summary>Removes the selection, or without one what lies between the caret and a position.</summary>
    private void Erase(int position)
    {
        if (readOnly || (!hasSelection && position == m_CaretPosition))
            return;
        if (!hasSelection)
            m_CaretSelectPosition = position;
        Delete();
        SendOnValueChanged();
        UpdateLabel();
    }

    /// <summary>The next caret position in a direction. A surrogate pair is passed as a whole.</summary>
    private int Neighbour(int position, int direction)
    {
        position = Clamp(position + direction);
        return SplitsPair(m_Text, position) ? position + direction : position;
    }
}
