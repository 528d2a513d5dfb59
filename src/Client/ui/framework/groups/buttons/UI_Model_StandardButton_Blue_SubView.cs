namespace Client;

/// <summary>The button for the ordinary choice.</summary>
public partial class UI_Model_StandardButton_Blue_SubView
{
    public void SetText(string? text) => m_lbl_Text_LanguageText.text = text;

    public void SetGray(bool isGray) => Enable(!isGray);
}
