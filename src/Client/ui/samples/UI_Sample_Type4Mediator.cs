/*
 * Opens the shared sample content with the frame's close button, not the frame.
 */
namespace Client;

public sealed class UI_Sample_Type4Mediator(SceneObject go) : WindowMediator<UI_Sample_Type4View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame.m_btn_close_GameButton);
}
