using Engine.UI;

namespace Client;

/// <summary>Watches a press on a march's head for the moment at which it is pulled out of its list.</summary>
public static class DragOut
{
    /// <summary>Holds the map still until the pointer is lifted.</summary>
    /// <param name="area">What the pointer must leave.</param>
    /// <param name="scrollDistance">A pointer that is farther above or below its start scrolls the list instead.</param>
    /// <param name="draggedOut">Runs at most once.</param>
    public static void Watch(RectTransform area, float scrollDistance, Action draggedOut)
    {
        var (start, isOut) = (Input.PointerPosition, false);
        Timer? watch = null;
        watch = Timer.Start(0, Look, looped: true);
        WorldMainCamera.Instance?.Hold(watch, CameraGesture.Drag);

        void Look()
        {
            if (!Input.PointerHeld)
            {
                watch!.Cancel();
                WorldMainCamera.Instance?.Release(watch);
            }
            else if (!isOut && area.Exists() && Math.Abs(Input.PointerPosition.Y - start.Y) <= scrollDistance
                && !area.ContainsScreenPoint(Input.PointerPosition, CoreUtils.uiManager.GetUICamera()))
            {
                isOut = true;
                draggedOut();
            }
        }
    }
}
