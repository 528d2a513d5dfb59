/*
 * Opens the shared sample content, handing over only the frame's close button.
 */
namespace Client;

public sealed class UI_Sample_Type5Mediator(SceneObject go) : WindowMediator<UI_Sample_Type5View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame.m_btn_close_GameButton);
}
