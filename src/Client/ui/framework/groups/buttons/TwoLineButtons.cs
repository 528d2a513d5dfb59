namespace Client;

/// <summary>The blue button of alerts and pop-ups.</summary>
public partial class UI_Model_DoubleLineButton_Blue2_SubView
{
    public void SetGrayAndDisable(bool bValue)
    {
        ShowMarker(bValue);
        Enable(!bValue);
    }
}

/// <summary>The yellow button with a price.</summary>
public partial class UI_Model_DoubleLineButton_Yellow2_SubView
{
    public void SetResVisible(bool isVisible) => ShowLineTwo(isVisible);

    public void SetResInfo(string? iconPath, long number)
    {
        SetResVisible(true);
        SetIcon(iconPath);
        SetLine2TxtAndRebuildLayout(ClientUtils.FormatComma(number));
    }

    /// <summary>Only the look: the button stays enabled.</summary>
    public void SetGray(bool gray) => GrayImages(gameObject, gray);
}

/// <summary>The blue button with a time or a price.</summary>
public partial class UI_Model_StandardButton_Blue2_SubView
{
    public void SetInteractable(bool value) => Enable(value);

    /// <summary>Only the captions.</summary>
    public void SetGray(bool isGray) => m_btn_languageButton_GameButton.SetTextGray(isGray);
}

/// <summary>The yellow button with a time or a price.</summary>
public partial class UI_Model_StandardButton_Yellow2_SubView
{
    public void SetGray(bool isGray)
    {
        GrayImages(gameObject, isGray);
        Enable(!isGray);
    }
}
