namespace Client;

// Each sample window hands its frame to the content that they share.
public sealed class UI_Sample_Type1Mediator(SceneObject go) : WindowMediator<UI_Sample_Type1View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}
