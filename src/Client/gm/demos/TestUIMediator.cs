namespace Client;

/// <summary>Leads to the window that tries sounds.</summary>
public sealed class TestUIMediator(SceneObject go) : WindowMediator<TestUIView>(go)
{
    protected override void BindUIEvent() => view.m_btn_sound_GameButton.OnClick(() => UI.s_soundUIInfo.Show());
}
