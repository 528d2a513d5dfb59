/*
 * Toggles a looped timer that keeps redrawing tinted rectangles over whatever takes touches in the
 * newest stacked window, or in the main interface when the stack is empty. Each tick destroys the
 * previous marks before adding new ones, so they follow windows that open, move or close.
 */
using Engine.UI;

namespace Client;

// A debugging aid: marks what takes touches in the top window.
public sealed partial class UIManager
{
    private static readonly Color s_touchAreaColor = new(1, 0.6f, 0.6f, 0.2f);

    private readonly List<SceneObject> m_lst_ImgCache = [];
    private Timer? m_timerDrawUITouchArea;

    public bool IsOpenDrawUITouchArea => m_timerDrawUITouchArea is { IsDone: false };

    public void DrawUITouchArea()
    {
        // Clearing comes before the switch, so that turning the aid off leaves no marks behind.
        ClearTouchAreas();
        if (IsOpenDrawUITouchArea)
            m_timerDrawUITouchArea!.Cancel();
        else
            m_timerDrawUITouchArea = Timer.Start(1, MarkTouchAreas, looped: true, owner: m_uiRoot);
    }

    private void MarkTouchAreas()
    {
        ClearTouchAreas();
        var target = (m_uiStack.LastOrDefault() ?? UI.s_mainInterface).uiObj;
        // A window that is still loading has no object yet; the next tick tries again.
        if (target.IsMissing())
            return;

        var parent = GetUILayer((int)UILayer.BrowserLayer).Object;
        foreach (var node in target.SelfAndDescendants())
        {
            if (!node.ActiveInHierarchy || node.Get<Graphic>() is not { Enabled: true, RaycastTarget: true } || node.Rect() is not { } area)
                continue;

            var mark = new SceneObject($"ray_{node.Name}", parent);
            var rect = mark.Add<RectTransform>();
            // Position places the pivot, so with another pivot the mark would sit beside its node.
            rect.Pivot = area.Pivot;
            rect.Size = area.Size;
            mark.Position = node.Position;
            // The mark must not take touches itself, or it would block what lies under it.
            mark.Add(new Image { Color = s_touchAreaColor, RaycastTarget = false });
            m_lst_ImgCache.Add(mark);
        }
    }

    private void ClearTouchAreas()
    {
        foreach (var mark in m_lst_ImgCache)
            mark.Destroy();
        m_lst_ImgCache.Clear();
    }
}
