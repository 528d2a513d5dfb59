using Engine.UI;

namespace Client;

public partial class PageView
{
    /// <summary>The glide to a page lasts 1 / this many seconds.</summary>
    public float smooting = 4;

    /// <summary>The share of a page that a drag must cover to turn it.</summary>
    public float sensitivity = 0.2f;

    // The normalised scroll position of each page.
    private readonly List<float> posList = [];
    private readonly AutoScroller _autoScroller = new();
    private ScrollRect? parentScrollRect;
    private bool parentScrollEnable;
    private bool m_isInitDragHandle;
    private bool isDrag;
    private bool stopMove = true;
    private float startTime;
    private float startDragHorizontal;
    private float targethorizontal;

    private ScrollRect? DragReceiver => parentScrollEnable ? parentScrollRect.OrNull() : null;

    private float NormalizedPosition
    {
        get => _axis.Along(rect?.NormalizedPosition ?? Vector2.Zero);
        set => rect?.NormalizedPosition = rect.NormalizedPosition.WithElement((int)_axis.Axis, value);
    }

    /// <summary>Names the scroll area that gets the drags that run across the pages.</summary>
    public void SetParent(ScrollRect? scrollRect) => parentScrollRect = scrollRect;

    public void ScrollToPos(float dest)
    {
        // A glide that went on afterwards would take the content back to its own page.
        stopMove = true;
        _autoScroller.Start(GetContainerPos(), dest, autoScrollTime);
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

        stopMove = true;
        JumpTo(-_axis.Sign * Math.Clamp(_axis.Sign * item.startPos, 0, MathF.Max(0, totalSize - viewSize)));
    }

    public void BeginDrag(PointerEvent e)
    {
        _autoScroller.Stop();
        parentScrollEnable = _axis.IsAcross(e.Delta);
        if (DragReceiver is { } outer)
        {
            outer.OnBeginDrag(e);
            _axis.AllowScrolling(rect, allowed: false);
        }

        isDrag = true;
        startDragHorizontal = NormalizedPosition;
    }

    public void Draging(PointerEvent e) => DragReceiver?.OnDrag(e);

    public void EndDrag(PointerEvent e)
    {
        if (DragReceiver is { } outer)
        {
            outer.OnEndDrag(e);
            _axis.AllowScrolling(rect);
        }

        isDrag = false;
        if (posList.Count == 0)
            return;

        targethorizontal = posList[GetDragIndex()];
        startTime = 0;
        stopMove = false;
    }

    /// <summary>The place at which the current drag would come to rest: never more than one page from where it began.</summary>
    public int GetDragIndex()
    {
        if (posList.Count == 0)
            return 0;

        var (position, step, last) = (NormalizedPosition, posList[1] - posList[0], posList.Count - 1);
        var page = Math.Clamp((int)MathF.Floor(position / step), 0, last);
        var past = position - posList[page];
        if (position >= startDragHorizontal ? past >= step * sensitivity : past > step - step * sensitivity)
            page++;

        var startPage = (int)MathF.Round(startDragHorizontal / step);
        return Math.Clamp(Math.Clamp(page, startPage - 1, startPage + 1), 0, last);
    }

    protected override void OnUpdate()
    {
        if (_autoScroller.IsRunning)
        {
            JumpTo(_autoScroller.Advance(GetContainerPos(), Time.Delta));
            return;
        }

        if (isDrag || stopMove)
            return;

        startTime += Time.Delta;
        var progress = MathF.Min(1, startTime * smooting);
        NormalizedPosition = float.Lerp(NormalizedPosition, targethorizontal, progress);
        stopMove = progress >= 1;
    }

    private void ListenToDrags()
    {
        if (m_isInitDragHandle)
            return;

        m_isInitDragHandle = true;
        onBeginDrag += BeginDrag;
        onDrag += Draging;
        onEndDrag += EndDrag;
    }

    private void SetHorzontalPosition(int listLength)
    {
        var range = GetContainerSize() - viewSize;
        posList.Clear();
        posList.Add(0);
        for (var i = 1; i < listLength - 1 && range > 0; i++)
            posList.Add(viewSize * i / range);
        posList.Add(1);
    }

    private void JumpTo(float position)
    {
        SetContainerPos(position);
        ShowContentAt(position);
    }
}
