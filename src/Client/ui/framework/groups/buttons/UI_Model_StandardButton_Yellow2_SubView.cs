namespace Client;

/// <summary>The yellow button with a time or a price.</summary>
public partial class UI_Model_StandardButton_Yellow2_SubView
{
    public void SetGray(bool isGray)
    {
        GrayImages(gameObject, isGray);
        Enable(!isGray);
    }
}
