namespace Client;

/// <summary>The rules of the expedition. Its texts stand in the template.</summary>
public sealed class UI_Win_ExpeditionRuleMediator(SceneObject go) : WindowMediator<UI_Win_ExpeditionRuleView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type4.m_btn_close_GameButton.OnClick(Close);
}
