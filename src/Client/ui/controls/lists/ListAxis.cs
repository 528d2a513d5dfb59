using Engine.UI;

namespace Client;

/// <summary>The line along which a list lays out its items. Positions are lengths from the content's pivot.</summary>
internal readonly record struct ListAxis(ListView.ListViewLayoutType Layout)
{
    private static readonly Vector2 s_topToDownPreset = new(0.5f, 1);
    private static readonly Vector2 s_downToTopPreset = new(0.5f, 0);
    private static readonly Vector2 s_leftToRightPreset = new(0, 0.5f);
    private static readonly Vector2 s_rightToLeftPreset = new(1, 0.5f);

    public bool IsVertical => Layout is ListView.ListViewLayoutType.TopToBottom or ListView.ListViewLayoutType.BottomToTop;

    public bool IsPositive => Layout is ListView.ListViewLayoutType.BottomToTop or ListView.ListViewLayoutType.LeftToRight;

    /// <summary>1 where positions rise from item to item, -1 where they fall.</summary>
    public float Sign => IsPositive ? 1 : -1;

    public Axis Axis => IsVertical ? Axis.Vertical : Axis.Horizontal;

    private Vector2 Preset => Layout switch
    {
        ListView.ListViewLayoutType.TopToBottom => s_topToDownPreset,
        ListView.ListViewLayoutType.BottomToTop => s_downToTopPreset,
        ListView.ListViewLayoutType.LeftToRight => s_leftToRightPreset,
        _ => s_rightToLeftPreset,
    };

    public float Along(Vector2 vector) => IsVertical ? vector.Y : vector.X;

    public Vector2 PointAt(float position) => IsVertical ? new Vector2(0, position) : new Vector2(position, 0);

    public float LengthOf(RectTransform? rect) => rect == null ? 0 : Along(rect.Size);

    public float PositionOf(RectTransform? rect) => rect == null ? 0 : Along(rect.AnchoredPosition);

    /// <summary>Where the first item starts. The axis chooses the sign, not the direction.</summary>
    public float FirstPosition(float offset) => IsVertical ? -offset : offset;

    /// <summary>Whether a drag that starts so runs across the axis; an exact diagonal does.</summary>
    public bool IsAcross(Vector2 movement) =>
        IsVertical ? MathF.Abs(movement.X) >= MathF.Abs(movement.Y) : MathF.Abs(movement.X) <= MathF.Abs(movement.Y);

    /// <summary>The stretch in view, widened by a margin at both ends, while the content stands at a position.</summary>
    public (float Start, float End) Window(float contentPosition, float viewSize, float margin)
    {
        var start = -contentPosition - Sign * margin;
        return (start, start + Sign * (viewSize + 2 * margin));
    }

    /// <summary>Puts pivot and anchors at the list's start. The rectangle keeps its size.</summary>
    public void Pin(RectTransform? rect)
    {
        var preset = Preset;
        if (rect == null || (rect.Pivot == preset && rect.AnchorMin == preset && rect.AnchorMax == preset))
            return;

        var size = rect.Size;
        rect.Pivot = preset;
        rect.Set(preset, preset, rect.AnchoredPosition, size);
    }

    public void Place(SceneObject? item, float position) => item?.Rect()?.AnchoredPosition = PointAt(position);

    /// <summary>Lets a scroll area move along the axis only, or not at all.</summary>
    public void AllowScrolling(ScrollRect? area, bool allowed = true)
    {
        area?.Vertical = allowed && IsVertical;
        area?.Horizontal = allowed && !IsVertical;
    }
}
