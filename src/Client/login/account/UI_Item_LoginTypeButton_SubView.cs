namespace Client;

/// <summary>The button of one route.</summary>
public partial class UI_Item_LoginTypeButton_SubView
{
    public void AddClickEvent(Action action) => m_btn_btn_GameButton.AddClickEvent(action);
}
