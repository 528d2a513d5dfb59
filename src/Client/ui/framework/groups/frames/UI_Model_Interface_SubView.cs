namespace Client;

/// <summary>The backdrop and back button of a full-screen interface.</summary>
public partial class UI_Model_Interface_SubView : IButtonGroup
{
    public void AddClickEvent(Action? action) => m_btn_back_GameButton.Clicked.AddListener(action);

    public void RemoveAllClickEvent() => m_btn_back_GameButton.Clicked.RemoveAllListeners();
}
