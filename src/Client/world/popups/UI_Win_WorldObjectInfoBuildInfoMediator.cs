namespace Client;

/// <summary>Tells of a pass or a holy place. It is opened with the text's id.</summary>
public sealed class UI_Win_WorldObjectInfoBuildInfoMediator(SceneObject go) : WindowMediator<UI_Win_WorldObjectInfoBuildInfoView>(go)
{
    protected override void BindUIData() => view.m_lbl_desc_LanguageText.Set(OpenData<int>());

    protected override void BindUIEvent() => view.m_pl_window.setCloseHandle(Close);
}
