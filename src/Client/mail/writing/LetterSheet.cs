using Engine.UI;

namespace Client;

/// <summary>The sheet that a mail is written on. It counts what is there, and takes nothing that makes it longer than mail may be.</summary>
internal sealed class LetterSheet
{
    private const int CounterText = 300001;

    private readonly InputField m_input;
    private readonly LanguageText m_counter;
    private readonly Action m_changed;

    public LetterSheet(InputField input, LanguageText counter, Action changed)
    {
        (m_input, m_counter, m_changed) = (input, counter, changed);
        input.characterLimit = Data.Config.emailContentLimit;
        input.onValueChanged.AddListener(Write);
    }

    /// <summary>As it is sent: its spaces are no-break spaces.</summary>
    public string Content { get; private set; } = "";

    public void Write(string text)
    {
        var limit = Data.Config.emailContentLimit;
        Content = text.Length <= limit ? text.Replace(' ', '\u00a0') : Content;
        m_input.Show(Content.Replace('\u00a0', ' '));
        m_counter.Set(CounterText, ClientUtils.FormatComma(Content.Length), ClientUtils.FormatComma(limit));
        m_changed();
    }
}

internal static class LetterInputs
{
    /// <summary>Leaves the caret alone if the text is there already.</summary>
    public static void Show(this InputField input, string text)
    {
        if (input.text != text)
            input.SetTextWithoutNotify(text);
    }
}
