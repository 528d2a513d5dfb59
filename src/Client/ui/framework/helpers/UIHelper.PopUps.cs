using Engine.UI;

namespace Client;

// Placing a pop-up beside its target. The arrow that is shown is the one on the side that faces the target.
public static partial class UIHelper
{
    private const float ArrowInset = 14;
    private const float WorldGap = 50;
    private const float ArrowOverlap = 1.6f;

    private static Vector2 CanvasSize => CoreUtils.uiManager.GetCanvas().RectTransform.Size;

    /// <summary>For a pop-up anchored to the screen's middle and a target in canvas units from the lower left corner.</summary>
    /// <remarks>With <paramref name="calcuOffset"/> it is also moved back by what it left the screen before the call.</remarks>
    public static void CalcPopupPos(
        Vector2 pos, RectTransform popup, SceneObject arrowLeft, SceneObject arrowRight, SceneObject arrowTop, SceneObject arrowBottom,
        bool calcuOffset = false, int radius = 80)
    {
        var canvas = CanvasSize;
        var fromMiddle = pos - (canvas / 2);
        var isBeside = Math.Abs(pos.Y / canvas.Y) / Math.Abs(pos.X / canvas.X) < 1;
        var across = isBeside ? 0 : 1;
        var isBefore = fromMiddle[across] > 0;
        var arrows = new Arrows(arrowLeft, arrowRight, arrowTop, arrowBottom);
        arrows.ShowOnly(arrows.Facing(isBeside, isBefore));

        var offset = calcuOffset ? WayInside(BoundsOnCanvas(popup), canvas) : Vector2.Zero;
        offset[across] = (isBefore ? -1 : 1) * ((popup.Size[across] / 2) + radius);
        popup.AnchoredPosition = fromMiddle + offset;
    }

    /// <summary>For a target in the scene and a pop-up whose parent has its pivot at the lower left.</summary>
    /// <remarks>
    /// <paramref name="direc"/>: up to 2 beside the target, 3 above if there is room, 4 below if there is room, 5 on it if there is room.
    /// <paramref name="indent"/> is kept free at the left, top, right and bottom.
    /// </remarks>
    public static void CalcPopupPos2(
        RectTransform viewRect, RectTransform relativeRect, RectTransform targetRect, Vector3 worldPos, SceneObject arrowLeft,
        SceneObject arrowRight, SceneObject arrowTop, SceneObject arrowBottom, float radius, int direc, bool isUseUiCamera = false,
        float[]? indent = null)
    {
        var point = LocalPointOf(worldPos, isUseUiCamera ? CoreUtils.uiManager.GetUICamera() : Camera.Main, relativeRect);
        var (view, half) = (viewRect.Size, targetRect.Size / 2);
        var isBeside = direc <= 2;
        var isBefore = direc switch
        {
            <= 2 => point.X >= view.X / 2,
            3 => point.Y + half.Y + radius > view.Y,
            _ => point.Y >= half.Y + radius,
        };

        var arrows = new Arrows(arrowLeft, arrowRight, arrowTop, arrowBottom);
        var arrow = direc >= 5 && isBefore ? null : arrows.Facing(isBeside, isBefore);
        arrows.ShowOnly(arrow);
        if (arrow != null)
        {
            var (across, along) = isBeside ? (0, 1) : (1, 0);
            point[across] += (isBefore ? -1 : 1) * (half[across] + radius);

            var (min, max) = (new Vector2(Indent(0), Indent(3)) + half, view - new Vector2(Indent(2), Indent(1)) - half);
            PushBack(ref point, along, min, max, half, arrow);
        }

        targetRect.Object.LocalPosition = new Vector3(point, 0);

        float Indent(int side) => indent?.ElementAtOrDefault(side) ?? 0;
    }

    /// <summary>For an object of the map: beside it, or under or over it near the screen's edge. The caller hides the arrows.</summary>
    /// <param name="side">
    /// On which side a pop-up that follows its object has stood so far; null chooses. At the screen's edge it covers the object rather than
    /// take its buttons from under the finger, until half of it would not fit.
    /// </param>
    public static void SelfAdaptPopViewPos(
        SceneObject? rssObj, RectTransform viewRect, RectTransform viewPos, RectTransform content, SceneObject arrowLeft,
        SceneObject arrowRight, SceneObject arrowTop, SceneObject arrowBottom, ref (bool IsBeside, bool IsBefore)? side)
    {
        if (rssObj.IsMissing())
            return;

        var point = LocalPointOf(rssObj.Position, Camera.Main, viewPos);
        var (view, half) = (viewRect.Size, content.Size / 2);
        if (side is not { } last || IsTooNear(last.IsBeside ? 0 : 1, last.IsBefore))
            side = ChooseSide();

        var (isBeside, isBefore) = side.Value;
        var arrow = new Arrows(arrowLeft, arrowRight, arrowTop, arrowBottom).Facing(isBeside, isBefore);
        arrow.SetActive(true);

        var (across, along) = isBeside ? (0, 1) : (1, 0);
        point[across] += (isBefore ? -1 : 1) * (half[across] + WorldGap);
        PushBack(ref point, along, half, view - half, half, arrow);
        content.Object.LocalPosition = new Vector3(Vector2.Clamp(point, half, view - half), 0);

        bool IsTooNear(int axis, bool isBefore) => isBefore ? point[axis] < half[axis] : point[axis] > view[axis] - half[axis];

        (bool IsBeside, bool IsBefore) ChooseSide()
        {
            var isLeft = point.X < view.X / 2;
            var isNearTop = point.Y > view.Y - half.Y;
            var isBeside = isNearTop ? !isLeft && point.X > view.X - half.X : point.Y >= half.Y;
            return (isBeside, isBeside ? !isLeft : isNearTop);
        }
    }

    /// <summary>For an object of the interface: moves the content's pivot to the edge that faces the target, and puts it there.</summary>
    /// <remarks>A <paramref name="width"/> or <paramref name="height"/> of 0 is the content's own; the radius decides nothing.</remarks>
    public static void SelfAdaptPopViewPos(
        SceneObject rssObj, RectTransform viewRect, RectTransform content, SceneObject arrowLeft, SceneObject arrowRight,
        SceneObject arrowTop, SceneObject arrowBottom, int radius, bool isHorizen, float width = 0, float height = 0)
    {
        var canvas = CanvasSize;
        var point = LocalPointOf(rssObj.Position, CoreUtils.uiManager.GetUICamera(), viewRect);
        var bounds = BoundsOnCanvas(content);
        bounds = new Rect(bounds.Min + point - content.AnchoredPosition, bounds.Size);

        var across = isHorizen ? 0 : 1;
        var (target, length) = ((bounds.Min + (bounds.Size * content.Pivot))[across], bounds.Size[across]);
        var isBefore = target + length > canvas[across] || (target >= length && point[across] >= canvas[across] / 2);
        var arrows = new Arrows(arrowLeft, arrowRight, arrowTop, arrowBottom);
        arrows.ShowOnly(arrows.Facing(isHorizen, isBefore));

        var pivot = new Vector2(0.5f).WithElement(across, isBefore ? 1 : 0);
        var size = new Vector2(width == 0 ? content.Width : width, height == 0 ? content.Height : height);
        var offset = WayInside(new Rect(bounds.Min - (size * (pivot - content.Pivot)), bounds.Size), canvas).WithElement(across, 0);
        arrows.Facing(isHorizen, isBefore: false).Rect()?.AnchoredPosition = (-offset).WithElement(across, ArrowOverlap);
        arrows.Facing(isHorizen, isBefore: true).Rect()?.AnchoredPosition = (-offset).WithElement(across, -ArrowOverlap);
        content.Pivot = pivot;
        content.AnchoredPosition = point + offset;
    }

    /// <summary>Where in a widget a camera shows a place of its world.</summary>
    public static Vector2 LocalPointOf(Vector3 worldPos, Camera? seenBy, RectTransform space)
    {
        var local = Vector2.Zero;
        if (seenBy?.WorldToScreenPoint(worldPos) is { } onScreen)
            space.ScreenToLocal(new Vector2(onScreen.X, onScreen.Y), CoreUtils.uiManager.GetUICamera(), ref local);
        return local;
    }

    /// <summary>In canvas units from the screen's lower left corner.</summary>
    private static Rect BoundsOnCanvas(RectTransform rect)
    {
        var canvas = CoreUtils.uiManager.GetCanvas().RectTransform;
        var bounds = rect.BoundsIn(canvas);
        return new Rect(bounds.Min - canvas.Rect.Min, bounds.Size);
    }

    private static Vector2 WayInside(Rect bounds, Vector2 area) => new(
        bounds.X < 0 ? -bounds.X : Math.Min(area.X - bounds.XMax, 0),
        bounds.Y < 0 ? -bounds.Y : Math.Min(area.Y - bounds.YMax, 0));

    /// <summary>Keeps a pop-up's middle within these bounds on one axis. Its arrow goes on pointing at the target.</summary>
    private static void PushBack(ref Vector2 middle, int axis, Vector2 min, Vector2 max, Vector2 half, SceneObject arrow)
    {
        var excess = middle[axis] > max[axis] ? middle[axis] - max[axis] : Math.Min(middle[axis] - min[axis], 0);
        middle[axis] -= excess;
        if (excess != 0)
            arrow.LocalPosition = arrow.LocalPosition.WithElement(
                axis, Math.Abs(excess) > half[axis] ? Math.Sign(excess) * (half[axis] - ArrowInset) : excess);
    }

    private readonly record struct Arrows(SceneObject Left, SceneObject Right, SceneObject Top, SceneObject Bottom)
    {
        /// <param name="isBeside">The pop-up lies left or right of its target.</param>
        /// <param name="isBefore">It lies left of it, or below it.</param>
        public SceneObject Facing(bool isBeside, bool isBefore) => isBeside ? isBefore ? Right : Left : isBefore ? Top : Bottom;

        public void ShowOnly(SceneObject? shown)
        {
            foreach (var arrow in (ReadOnlySpan<SceneObject>)[Left, Right, Top, Bottom])
                arrow.SetActive(arrow == shown);
        }
    }
}
