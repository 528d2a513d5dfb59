/*
 * Opens the content shared by the sample windows with this window's whole frame.
 */
namespace Client;

public sealed class UI_Sample_Type3Mediator(SceneObject go) : WindowMediator<UI_Sample_Type3View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}
