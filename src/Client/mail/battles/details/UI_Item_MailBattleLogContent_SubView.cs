/*
 * Writes the text to both labels and shows the one that fits, so a row can change between title
 * and plain line.
 */
namespace Client;

/// <summary>A line of the log.</summary>
public partial class UI_Item_MailBattleLogContent_SubView
{
    public void Refresh(string text, bool isTitle)
    {
        m_lbl_desc_LanguageText.text = text;
        m_lbl_title_LanguageText.text = text;
        m_lbl_desc_LanguageText.SetVisible(!isTitle);
        m_lbl_title_LanguageText.SetVisible(isTitle);
    }
}
