/*
 * Toggle starts or cancels a looped timer, and at each tick Mark destroys the last marks and walks
 * the window's tree anew, so the marks follow whatever is on top.
 */
using Engine.UI;

namespace Client;

/// <summary>A debugging aid: marks what takes touches in the top window.</summary>
internal sealed class TouchAreas(UIRoot root, OpenWindows windows)
{
    private static readonly Color s_color = new(1, 0.6f, 0.6f, 0.2f);

    private readonly List<SceneObject> m_marks = [];
    private Timer? m_timer;

    public bool IsOn => m_timer is { IsDone: false };

    public void Toggle()
    {
        Clear();
        if (IsOn)
            m_timer!.Cancel();
        else
            m_timer = Timer.Start(1, Mark, looped: true, owner: root.Object);
    }

    private void Mark()
    {
        Clear();
        // With no window stacked, the main screen is marked instead. Its object is null until it
        // has loaded, hence the check.
        var target = (windows.Stack.LastOrDefault() ?? UI.s_mainInterface).uiObj;
        if (target.IsMissing())
            return;

        var parent = root.Layer(UILayer.BrowserLayer).Object;
        foreach (var node in target.SelfAndDescendants())
        {
            if (!node.ActiveInHierarchy || node.Get<Graphic>() is not { Enabled: true, RaycastTarget: true } || node.Rect() is not { } area)
                continue;

            var mark = new SceneObject($"ray_{node.Name}", parent);
            var rect = mark.Add<RectTransform>();
            rect.Pivot = area.Pivot;
            rect.Size = area.Size;
            mark.Position = node.Position;
            // If the mark took raycasts, it would catch the touches meant for the node that it
            // shows.
            mark.Add(new Image { Color = s_color, RaycastTarget = false });
            m_marks.Add(mark);
        }
    }

    private void Clear()
    {
        foreach (var mark in m_marks)
            mark.Destroy();
        m_marks.Clear();
    }
}
