using Engine.UI;

namespace Client;

/// <summary>
/// The game's text input. In emoji mode every emoji is stored as one character and drawn as a picture; without it emoji become
/// spaces. It reports special characters such as "@", and remembers the caret's place after the edit has ended.
/// </summary>
public class InputFieldEx : InputField
{
    /// <summary>Emoji mode; set where the window is laid out.</summary>
    public bool m_isSupportEmoji;

    private EmojiMap? m_emojiMap;
    private LinkImageText? m_imageText;
    private int m_lastCarePos;
    private string? m_specialChars;
    private OnSpecialChatInput? m_onSpecialChatInput;

    public delegate void OnSpecialChatInput(char addedChar);

    public bool CheckEmojiSupport() => m_isSupportEmoji && m_emojiMap != null;

    /// <summary>Has the callback called whenever one of the characters is typed by itself. A later call replaces both.</summary>
    public void InitSpecialChar(string? specialChars, OnSpecialChatInput? inputEvent)
    {
        m_specialChars = specialChars;
        m_onSpecialChatInput = inputEvent;
    }

    /// <summary>Where the caret last stood: the place at which a panel inserts an emoji or a mention.</summary>
    public int GetLastCarePos() => m_lastCarePos = Math.Min(m_lastCarePos, GetTextLength());

    public void SetLastCarePos(int lastCarePos)
    {
        Log.Warning($"SetLastCarePos {m_lastCarePos}");
        m_lastCarePos = lastCarePos;
        ChangeSelectionPos(lastCarePos);
    }

    /// <summary>Moves the caret, or the moving end of a selection.</summary>
    public void ChangeSelectionPos(int pos)
    {
        if (!hasSelection)
            selectionAnchorPosition = pos;
        selectionFocusPosition = pos;
        UpdateLabel();
    }

    public void CheckCarePos() => m_lastCarePos = selectionAnchorPosition;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!m_isSupportEmoji)
        {
            onValidateInput ??= OnValidateFilterEmoji;
            return;
        }

        m_emojiMap = new EmojiMap();
        m_imageText = textComponent as LinkImageText;
        if (m_imageText != null)
            m_imageText.m_supportEmoji = m_imageText.m_supportEmojiForInput = true;
    }

    protected override void OnCaretPlaced() => CheckCarePos();

    protected override void OnTyped(string input) => CheckSpecialCharInput(input);

    protected override string ToStoredForm(string text) => m_emojiMap?.Translate(text) ?? text;

    protected override string ToOutsideForm(string stored) => CheckEmojiSupport() ? EmojiMap.InvTranslate(stored) : stored;

    protected override string ToLayoutForm(string stored) => CheckEmojiSupport() ? EmojiMap.ReplaceEmojiToSpace(stored) : stored;

    protected override void ShowText(Text label, string stored, string shown)
    {
        if (label == m_imageText)
            m_imageText.SetEmojiText(stored, shown);
        else
            base.ShowText(label, stored, shown);
    }

    private void CheckSpecialCharInput(string input)
    {
        if (input.Length == 1 && m_specialChars != null && m_specialChars.Contains(input[0]))
            m_onSpecialChatInput?.Invoke(input[0]);
    }

    /// <summary>A validator takes the place of the content type's validation, so this one has to pass the character on to it.</summary>
    private char OnValidateFilterEmoji(string text, int charIndex, char addedChar) =>
        Validate(text, charIndex, EmojiParser.IsEmojiSingleChar(addedChar) ? ' ' : addedChar);
}
