/*
 * Sets the caption, and switches the forbidden marker and the disabled state together.
 */
namespace Client;

/// <summary>The large call to action.</summary>
public partial class UI_Model_StandardButton_Yellow_big_SubView
{
    public void SetText(string? text) => m_lbl_text_LanguageText.text = text;

    public void SetGray(bool isGray)
    {
        ShowMarker(isGray);
        Enable(!isGray);
    }
}
