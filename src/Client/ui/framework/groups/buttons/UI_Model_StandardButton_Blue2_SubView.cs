namespace Client;

/// <summary>The blue button with a time or a price.</summary>
public partial class UI_Model_StandardButton_Blue2_SubView
{
    public void SetInteractable(bool value) => Enable(value);

    /// <summary>Only the captions.</summary>
    public void SetGray(bool isGray) => m_btn_languageButton_GameButton.SetTextGray(isGray);
}
