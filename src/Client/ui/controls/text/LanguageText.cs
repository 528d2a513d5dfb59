using System.Diagnostics.CodeAnalysis;
using Engine.UI;

namespace Client;

/// <summary>The label of every window: shows the text of an id in the player's language until code writes a text of its own.</summary>
public class LanguageText : Text
{
    private const int NoText = -1;

    /// <summary>Tells window code that the label shows right-to-left text. Shaping and ordering do not depend on it.</summary>
    public bool isArabicText;

    private int m_languageId = NoText;

    /// <summary>Writing it ends the following of <see cref="languageId"/>.</summary>
    [AllowNull]
    public override string text
    {
        get => base.text;
        set
        {
            m_languageId = NoText;
            base.text = value;
        }
    }

    /// <summary>The id whose text the next <see cref="UpdateLanguage"/> shows, or -1.</summary>
    public int languageId
    {
        get => m_languageId;
        set => m_languageId = value;
    }

    public string BaseText => base.text;

    /// <summary>Shows the text of the id, once: afterwards the id is -1.</summary>
    public void UpdateLanguage()
    {
        if (m_languageId != NoText)
            text = Text(m_languageId);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateLanguage();
    }

    protected override void OnStart() => UpdateLanguage();
}
