namespace Client;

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
