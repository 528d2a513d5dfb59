namespace Client;

/// <summary>One line of a map object's pop-up: what is told, and its value.</summary>
public partial class UI_Item_WorldObjInfoTextLayer_SubView
{
    public void setLine1(string title, string value) => (m_lbl_title_LanguageText.text, m_lbl_content_LanguageText.text) = (title, value);

    /// <summary>Without a colour that can be read, the value keeps its own.</summary>
    public void setLine2(string title, string value, string colorStr = "") =>
        setLine2(title, value, Color.TryParse(colorStr, out var color) ? color : m_lbl_content_LanguageText.Color);

    public void setLine2(string title, string value, Color color)
    {
        setLine1(title, value);
        m_lbl_content_LanguageText.Color = color;
    }

    public void setLine3(string title, string value) => setLine1(title, value);
}
