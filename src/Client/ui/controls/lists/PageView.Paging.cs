/*
 * Brings the pages to rest on one of them after a drag or a turn of the wheel, and moves the
 * content to given places. Either input picks a page, GlideTo stores its normalised position as
 * the target, and OnUpdate moves there frame by frame. A timed scroll through AutoScroller works
 * in container coordinates instead and goes first in OnUpdate. The page positions have to be
 * computed after the content's length is set.
 */
using Engine.UI;

namespace Client;

public partial class PageView
{
    /// <summary>The glide to a page lasts 1 / this many seconds.</summary>
    public float smooting = 4;

    /// <summary>The share of a page that a drag must cover to turn it.</summary>
    public float sensitivity = 0.2f;

    // The normalised scroll position of each page.
    private readonly List<float> m_posList = [];
    private readonly AutoScroller m_autoScroller = new();
    private ScrollRect? m_parentScrollRect;
    private bool m_parentScrollEnable;
    private bool m_isInitDragHandle;
    private bool m_isDrag;
    private bool m_stopMove = true;
    private float m_startTime;
    private float m_startDragHorizontal;
    private float m_targethorizontal;

    /// <summary>
    /// BeginDrag sets m_parentScrollEnable once per drag, so that the later events of that drag go
    /// to the same receiver.
    /// </summary>
    private ScrollRect? DragReceiver => m_parentScrollEnable ? m_parentScrollRect.OrNull() : null;

    private float NormalizedPosition
    {
        get => m_axis.Along(rect?.NormalizedPosition ?? Vector2.Zero);
        set => rect?.NormalizedPosition = rect.NormalizedPosition.WithElement((int)m_axis.Axis, value);
    }

    /// <summary>Names the scroll area that gets the drags that run across the pages.</summary>
    public void SetParent(ScrollRect? scrollRect) => m_parentScrollRect = scrollRect;

    public void ScrollToPos(float dest)
    {
        // A glide that went on afterwards would take the content back to its own page.
        m_stopMove = true;
        m_autoScroller.Start(GetContainerPos(), dest, autoScrollTime);
    }

    public void ScrollPanelToItemIndex(int index)
    {
        if (GetItemByIndex(index) is { } item)
            ScrollToPos(-item.startPos);
    }

    public void MovePanelToItemIndex(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        m_stopMove = true;
        // The container moves against the items, hence the minus, and the clamp works on unsigned
        // distances. With Sign -1, a total of 500, a view of 100 and a start of -450, 450 is cut
        // to 400 and the position is 400.
        JumpTo(-m_axis.Sign * Math.Clamp(m_axis.Sign * item.startPos, 0, MathF.Max(0, m_totalSize - viewSize)));
    }

    public void BeginDrag(PointerEvent e)
    {
        m_autoScroller.Stop();
        m_parentScrollEnable = m_axis.IsAcross(e.Delta);
        if (DragReceiver is { } outer)
        {
            outer.OnBeginDrag(e);
            m_axis.AllowScrolling(rect, allowed: false);
        }

        m_isDrag = true;
        m_startDragHorizontal = NormalizedPosition;
    }

    public void Draging(PointerEvent e) => DragReceiver?.OnDrag(e);

    public void EndDrag(PointerEvent e)
    {
        if (DragReceiver is { } outer)
        {
            outer.OnEndDrag(e);
            m_axis.AllowScrolling(rect);
        }

        m_isDrag = false;
        if (m_posList.Count > 0)
            GlideTo(GetDragIndex());
    }

    /// <summary>The place at which the current drag would come to rest: never more than one page from where it began.</summary>
    public int GetDragIndex()
    {
        if (m_posList.Count == 0)
            return 0;

        // Five pages have a step of 0.25, and a sensitivity of 0.2 makes the threshold 0.05.
        // Forwards from 0.25 to 0.31, the drag is 0.06 past page 1 and gives page 2. Backwards
        // from 0.5 to 0.44, it is 0.19 past page 1, not above 0.2, and gives page 1.
        var (position, step, last) = (NormalizedPosition, m_posList[1] - m_posList[0], m_posList.Count - 1);
        var page = Math.Clamp((int)MathF.Floor(position / step), 0, last);
        var past = position - m_posList[page];
        if (position >= m_startDragHorizontal ? past >= step * sensitivity : past > step - step * sensitivity)
            page++;

        var startPage = (int)MathF.Round(m_startDragHorizontal / step);
        return Math.Clamp(Math.Clamp(page, startPage - 1, startPage + 1), 0, last);
    }

    private void GlideTo(int page)
    {
        m_targethorizontal = m_posList[page];
        m_startTime = 0;
        m_stopMove = false;
    }

    private void TurnByWheel(int notches)
    {
        if (m_posList.Count == 0)
            return;

        var page = (int)MathF.Round(NormalizedPosition / (m_posList[1] - m_posList[0]));
        GlideTo(Math.Clamp(page - Math.Sign(notches), 0, m_posList.Count - 1));
    }

    protected override void OnUpdate()
    {
        if (m_autoScroller.IsRunning)
        {
            JumpTo(m_autoScroller.Advance(GetContainerPos(), Time.Delta));
            return;
        }

        if (m_isDrag || m_stopMove)
            return;

        m_startTime += Time.Delta;
        var progress = MathF.Min(1, m_startTime * smooting);
        // Starts from where the content is now, not from where the glide began; progress 1 puts it
        // exactly on the target, after 0.25 seconds at a smooting of 4.
        NormalizedPosition = float.Lerp(NormalizedPosition, m_targethorizontal, progress);
        m_stopMove = progress >= 1;
    }

    private void ListenToDrags()
    {
        // SetInitData may run again, and a second subscription would handle each drag twice.
        if (m_isInitDragHandle)
            return;

        m_isInitDragHandle = true;
        onBeginDrag += BeginDrag;
        onDrag += Draging;
        onEndDrag += EndDrag;
    }

    private void SetHorzontalPosition(int listLength)
    {
        // A view of 100 and five pages of 100 give a range of 400 and the positions 0, 0.25, 0.5,
        // 0.75 and 1. Both ends are added in any case, so code that finds the list filled can take
        // the step from its first two entries.
        var range = GetContainerSize() - viewSize;
        m_posList.Clear();
        m_posList.Add(0);
        for (var i = 1; i < listLength - 1 && range > 0; i++)
            m_posList.Add(viewSize * i / range);
        m_posList.Add(1);
    }

    private void JumpTo(float position)
    {
        SetContainerPos(position);
        ShowContentAt(position);
    }
}
