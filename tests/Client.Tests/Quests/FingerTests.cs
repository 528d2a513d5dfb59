/*
 * Shows the finger window through UIHelper and checks where its arrow stands and when the window
 * closes by itself. Finger looks the view up at each use, so it may be read only after WaitFor.
 */
using Engine.UI;

namespace Client.Tests;

public class FingerTests : PlayerTest
{
    private static FingerView Finger => Shortcuts.FindMediator<FingerMediator>()!.view;

    [Fact]
    public void The_finger_frames_a_widget_from_the_side_asked_follows_it_and_goes_after_five_seconds()
    {
        var widget = new SceneObject("widget", CoreUtils.uiManager.GetUILayer((int)UILayer.WindowLayer).Object).GetOrAdd<RectTransform>();
        (widget.Pivot, widget.Size, widget.AnchoredPosition) = (Vector2.Zero, new Vector2(100, 50), new Vector2(10, 20));

        UIHelper.ShowFinger(new() { AreaTarget = widget.Object, ArrowDirection = 6, IsScale = true, ScaleSize = new(1.2f) });
        WaitFor(UI.s_fingerInfo);
        AssertArrowAt(70, 80);

        Driver.Pause(3);
        // Showing the finger again restarts its five seconds: after 4.5 more it is still there,
        // and 0.6 later, at 5.1, it is gone.
        UIHelper.ShowFinger(new() { AreaTarget = widget.Object, ArrowDirection = 1 });
        widget.AnchoredPosition = new Vector2(-200, 0);
        // The finger needs this step to follow the widget to its new place; once the widget is
        // destroyed, the arrow stays where it last was.
        Step();
        widget.Object.Destroy();
        Driver.Pause(4.5);
        AssertArrowAt(-124, 24);

        Driver.Pause(0.6);
        Assert.False(UI.s_fingerInfo.IsOpen);
    }

    [Fact]
    public void Without_a_target_nothing_shows_and_the_window_goes()
    {
        UIHelper.ShowFinger(new());
        WaitFor(UI.s_fingerInfo);
        // The content is already hidden while the window is still open, so no arrow appears before
        // it closes.
        Assert.False(Finger.m_pl_content.Object.Active);

        Driver.Pause(0.1);
        Assert.False(UI.s_fingerInfo.IsOpen);
    }

    private static void AssertArrowAt(float x, float y) =>
        Assert.InRange(Vector2.Distance(new(x, y), Finger.m_pl_arrow.AnchoredPosition), 0, 0.1f);
}
