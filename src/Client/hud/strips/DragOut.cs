using Engine.UI;

namespace Client;

/// <summary>Watches a press on a march's head for the moment at which it is pulled out of its list.</summary>
public static class DragOut
{
    /// <summary>Holds the map still meanwhile. After a drag out it stays so, until whoever takes the march on lets go.</summary>
    /// <param name="area">What the pointer must leave.</param>
    /// <param name="scrollDistance">A pointer that is farther above or below its start scrolls the list instead.</param>
    /// <param name="draggedOut">Runs at most once.</param>
    public static void Watch(RectTransform area, float scrollDistance, Action draggedOut)
    {
        var start = Input.PointerPosition;
        WorldMainCamera.Instance?.canDrag = false;
        Timer? watch = null;
        watch = Timer.Start(0, Look, looped: true);

        void Look()
        {
            if (!Input.PointerHeld)
            {
                watch!.Cancel();
                WorldMainCamera.Instance?.canDrag = true;
            }
            else if (area.Exists() && Math.Abs(Input.PointerPosition.Y - start.Y) <= scrollDistance
                && !area.ContainsScreenPoint(Input.PointerPosition, CoreUtils.uiManager.GetUICamera()))
            {
                watch!.Cancel();
                draggedOut();
            }
        }
    }
}
