using Engine.UI;

namespace Client;

public partial class ScrollView
{
    public float autoScrollTime = 0.2f;

    // The band in which an item's anchor must lie, in lengths of the view from its start.
    private const float BandStart = -0.5f;
    private const float BandEnd = 1.2f;

    private readonly AutoScroller m_autoScroller = new();
    private float m_curShowTopY;
    private float m_curShowBottomY;

    // The content's position with the view's near and with its far edge at the content's start.
    private Vector2 m_viewRect;
    private float m_keyboardHeight;

    public float GetContainerPos() => Line.PositionOf(listContainer);

    public void SetContainerPos(float pos) => listContainer?.AnchoredPosition = Line.PointAt(pos);

    public float GetContainerHeight() => GetItemHeight(listContainer);

    /// <summary>The same as <see cref="GetContainerHeight"/>.</summary>
    public float GetContainerHeight1() => GetContainerHeight();

    public void SetContainerHeight(float height) => listContainer?.SetSize(Line.Axis, height);

    public float GetPanelHeight() => GetItemHeight(Object.Rect());

    public float GetItemHeight(RectTransform? rect) => Line.LengthOf(rect);

    public void ScrollToPos(float dest) => m_autoScroller.Start(GetContainerPos(), dest, autoScrollTime);

    public void ScrollPanelToItemInidex(int index)
    {
        if (GetItemByIndex(index) is { } item)
            ScrollToPos(-StartOf(item));
    }

    public void MovePanelToItemIndex(int index)
    {
        if (GetItemByIndex(index) is { } item)
            SetContainerPos(-StartOf(item));
    }

    /// <summary>Brings an item's far edge to that of the view; -1 is the last item. Nothing happens while all items fit.</summary>
    public void LocateItemPosition(int index)
    {
        if (m_totalItemHeight < GetPanelHeight() || GetItemByIndex(index == -1 ? ItemTotalNum - 1 : index) is not { } item)
            return;

        MoveAlongAxis(m_viewRect.Y - StartOf(item) - Line.Sign * item.height);
        RefreshShowRect();
        RefreshItemShow();
    }

    /// <summary>Shrinks the view by a keyboard that rises so many screen pixels, and shows the last item.</summary>
    public void UpdateKeyboradHeight(float height)
    {
        var (top, bottom) = (Vector2.Zero, Vector2.Zero);
        if (Object.Rect() is not { ParentRect: { } parent } view || !parent.ScreenToLocal(new Vector2(0, height), null, ref top))
            return;

        parent.ScreenToLocal(Vector2.Zero, null, ref bottom);
        var covered = MathF.Abs(top.Y - bottom.Y);
        view.Height -= covered - m_keyboardHeight;
        m_keyboardHeight = covered;

        // The near edge has not moved. Taken from the scrolled content, it would send the last item out of view.
        m_viewRect.Y = m_viewRect.X + Line.Sign * GetPanelHeight();
        LocateItemPosition(-1);
    }

    public void RefreshShowRect()
    {
        var (start, length) = (-GetContainerPos(), Line.Sign * GetPanelHeight());
        m_curShowTopY = start + BandStart * length;
        m_curShowBottomY = start + BandEnd * length;
    }

    public void OnValueChanged(Vector2 normalized)
    {
        RefreshShowRect();
        RefreshItemShow();
    }

    /// <summary>Stops an animated scroll. The view takes no drags itself; its owner calls this.</summary>
    public void OnBeginDrag(PointerEvent e) => m_autoScroller.Stop();

    protected override void OnUpdate()
    {
        if (m_autoScroller.IsRunning)
            SetContainerPos(m_autoScroller.Advance(GetContainerPos(), Time.Delta));
    }

    private float StartOf(ScrollItem item) => Line.Along(item.position.AsVector2());

    private bool IsInShowRect(ScrollItem item) =>
        StartOf(item) >= MathF.Min(m_curShowTopY, m_curShowBottomY) && StartOf(item) <= MathF.Max(m_curShowTopY, m_curShowBottomY);

    private void TakeViewRect() => m_viewRect = new Vector2(GetContainerPos(), GetContainerPos() + Line.Sign * GetPanelHeight());

    private void MoveAlongAxis(float position) =>
        listContainer?.AnchoredPosition = listContainer.AnchoredPosition.WithElement((int)Line.Axis, position);
}
