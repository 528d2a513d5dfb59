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
