/*
 * Hands the view and its frame to the content when data is bound.
 */
namespace Client;

public sealed class UI_Sample_MidMediator(SceneObject go) : WindowMediator<UI_Sample_MidView>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}
