namespace Client;

/// <summary>The marker at the screen's edge that points to the player's city. Its host turns the arrow and writes the distance.</summary>
public partial class UI_Tip_Screen_SubView
{
    public void AddClickEvent(Action? call) => m_img_icon_GameButton.Clicked.AddListener(call);
}
