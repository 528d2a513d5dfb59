/*
 * Opens its content with the view and its frame at binding.
 */
namespace Client;

public sealed class UI_Sample_SmallMediator(SceneObject go) : WindowMediator<UI_Sample_SmallView>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}
