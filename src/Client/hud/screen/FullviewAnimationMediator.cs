/*
 * Plays the zoom motions of a mock-up screen in answer to its buttons. The task and menu panels
 * turn back and forth with each tap, while the whole view zooms out by button and comes back only
 * on ReturnToFullView.
 */
namespace Client;

/// <summary>A mock-up of the main screen on which the motions of its panels can be tried. Only the samples open it.</summary>
public sealed class FullviewAnimationMediator(SceneObject go) : WindowMediator<FullviewAnimationView>(go)
{
    private bool m_fullviewZoomed, m_taskZoomed, m_menuZoomed;

    protected override void Listen() => On(CmdConstant.ReturnToFullView, () =>
    {
        // Without this check, news that comes before any zoom out would play the way back on a
        // view that never left.
        if (m_fullviewZoomed)
            view.m_img_bg_Animator.Play("FullviewZoomIn");
        m_fullviewZoomed = false;
    });

    protected override void BindUIEvent()
    {
        view.m_btn_taskzoom_GameButton.OnClick(TaskZoom);
        view.m_btn_queuezoom_GameButton.OnClick(QueueZoom);
        view.m_btn_menu_GameButton.OnClick(OnMenu);
        view.m_btn_world_GameButton.OnClick(QueueZoom);
    }

    private void TaskZoom()
    {
        m_taskZoomed = !m_taskZoomed;
        view.m_pl_task_Animator.Play(m_taskZoomed ? "TaskZoomIn" : "TaskZoomOut");
    }

    private void OnMenu()
    {
        m_menuZoomed = !m_menuZoomed;
        view.m_pl_menumask_Animator.Play(m_menuZoomed ? "MenuZoomIn" : "MenuZoomOut");
    }

    private void QueueZoom()
    {
        m_fullviewZoomed = true;
        view.m_img_bg_Animator.Play("FullviewZoomOut", normalizedTime: 0);
    }
}
