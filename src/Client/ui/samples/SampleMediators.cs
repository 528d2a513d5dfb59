/*
 * Binds the seven sample windows to the content they share: each mediator passes its view and a
 * way to close to m_content.Open. What is passed picks the overload, a whole frame or a bare close
 * button.
 */
namespace Client;

// Each sample window hands its frame to the content that they share.
public sealed class UI_Sample_Type1Mediator(SceneObject go) : WindowMediator<UI_Sample_Type1View>(go)
{
    /// <summary>
    /// The view goes along because the content finds its own window in SampleWindows.Frames by
    /// comparing each entry's View with it.
    /// </summary>
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}

public sealed class UI_Sample_Type2Mediator(SceneObject go) : WindowMediator<UI_Sample_Type2View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}

public sealed class UI_Sample_Type3Mediator(SceneObject go) : WindowMediator<UI_Sample_Type3View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}

/// <summary>
/// Types 4 and 5 pass only the close button, so the content sets no window title for them as it
/// does for a frame.
/// </summary>
public sealed class UI_Sample_Type4Mediator(SceneObject go) : WindowMediator<UI_Sample_Type4View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame.m_btn_close_GameButton);
}

public sealed class UI_Sample_Type5Mediator(SceneObject go) : WindowMediator<UI_Sample_Type5View>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame.m_btn_close_GameButton);
}

public sealed class UI_Sample_MidMediator(SceneObject go) : WindowMediator<UI_Sample_MidView>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}

public sealed class UI_Sample_SmallMediator(SceneObject go) : WindowMediator<UI_Sample_SmallView>(go)
{
    protected override void BindUIData() => view.m_content.Open(view, view.m_frame);
}
