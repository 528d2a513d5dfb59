using Engine.UI;

namespace Client;

/// <summary>The space in which bubbles are placed: canvas units from the middle of the screen.</summary>
internal static class BubbleSpace
{
    /// <summary>An arrow's middle keeps this far from its bubble's corners.</summary>
    private const float CornerRoom = 30;

    public static Rect Whole => Canvas.Rect;

    private static RectTransform Canvas => CoreUtils.uiManager.GetCanvas().RectTransform;

    /// <param name="point">A point of the interface in the scene, or else one on the screen.</param>
    /// <param name="isUI">Which of the two it is.</param>
    public static Vector2 Of(Vector3 point, bool isUI)
    {
        var onScreen = isUI ? CoreUtils.uiManager.GetUICamera().WorldToScreenPoint(point) : point;
        return OfScreenPoint(new Vector2(onScreen.X, onScreen.Y));
    }

    public static Vector2 OfScreenPoint(Vector2 point)
    {
        var local = Vector2.Zero;
        Canvas.ScreenToLocal(point, CoreUtils.uiManager.GetUICamera(), ref local);

        // The projection's noise must not decide on which side of the middle a target lies. Adding zero turns -0 into 0.
        return (Vector2.Round(local * 100) / 100) + Vector2.Zero;
    }

    /// <summary>Moves a bubble into the area along one axis, and its arrow the other way, so that it still points at its target.</summary>
    public static void KeepInside(RectTransform bubble, Vector2 size, RectTransform arrow, Rect area, Axis axis)
    {
        var along = (int)axis;
        var half = size[along] / 2;
        var middle = bubble.AnchoredPosition[along];
        var shift = Math.Max(Math.Min(middle, area.Max[along] - half), area.Min[along] + half) - middle;
        if (shift == 0)
            return;

        var reach = Math.Max(0, half - CornerRoom);
        var arrowPlace = Math.Clamp(arrow.AnchoredPosition[along] - shift, -reach, reach);
        bubble.AnchoredPosition = bubble.AnchoredPosition.WithElement(along, middle + shift);
        arrow.AnchoredPosition = arrow.AnchoredPosition.WithElement(along, arrowPlace);
    }
}
