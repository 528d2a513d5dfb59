using Engine.UI;

namespace Client;

public partial class ListView : IBeginDragTarget, IDragTarget, IEndDragTarget
{
    public Action? onDrag;
    public Action<PointerEvent>? onDragBegin;
    public Action<PointerEvent>? onDragEnd;

    /// <summary>Told the content position after each movement.</summary>
    public Action<float>? onValueChanged;

    /// <summary>An outer list that gets the drags that run across this one.</summary>
    public ListView? parentListView;

    /// <summary>The scroll area that gets such drags. <see cref="SetInitData"/> puts the list's own here.</summary>
    public ScrollRect? parentScrollRect;

    /// <summary>A page view that gets them too.</summary>
    public ScrollBaseView? parenScrollView;

    private readonly AutoScroller m_autoScroller = new();
    private bool m_parentScrollEnable;
    private float m_lastSoundDelta;

    private bool HandsDragOn => m_parentScrollEnable && parentScrollRect.Exists();

    public float GetContainerPos() => m_axis.PositionOf(listContainer);

    public void SetContainerPos(float position) => listContainer?.AnchoredPosition = m_axis.PointAt(position);

    /// <summary>Moves the content so far, and a drag that is under way with it.</summary>
    public void Shift(float way)
    {
        if (OwnScrollRect is { } area)
            area.Shift(m_axis.PointAt(way));
        else
            SetContainerPos(GetContainerPos() + way);
    }

    /// <summary>Scrolls there in <see cref="autoScrollTime"/>; a drag stops it.</summary>
    public void ScrollToPos(float dest) => m_autoScroller.Start(GetContainerPos(), dest, autoScrollTime);

    /// <summary>Scrolls an item to the start of the view.</summary>
    public void ScrollPanelToItemIndex(int index)
    {
        if (GetItemByIndex(index) is { } item)
            ScrollToPos(-item.startPos);
    }

    /// <summary>Puts an item at the start of the view at once.</summary>
    public void MovePanelToItemIndex(int index, bool needResetAnimator = false)
    {
        if (GetItemByIndex(index) is { } item)
            JumpTo(-item.startPos, needResetAnimator);
    }

    /// <summary>Brings an item to the middle of the view, or the list to the end that the item is near.</summary>
    public void ScrollList2IdxCenter(int index, bool autoScroll = true)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        var (start, half, content) = (item.startPos * m_axis.Sign, viewSize / 2, GetContainerSize());
        var distance = start < half ? 0 : start > content - half ? content - viewSize : start + GetItemSize(item) / 2 - half;
        if (autoScroll)
            ScrollToPos(-m_axis.Sign * distance);
        else
            JumpTo(-m_axis.Sign * distance);
    }

    /// <summary>Does nothing: <see cref="RefreshAndRestPos"/> returns a list to its start.</summary>
    public void ResetPosition()
    {
    }

    /// <summary>Names the scroll area that gets the drags that run across the list. Call it after <see cref="SetInitData"/>.</summary>
    public void SetParent(ScrollRect? scrollRect) => parentScrollRect = scrollRect;

    public void SetParentListView(ListView? listView) => parentListView = listView;

    public void SetParentView(ScrollBaseView? view) => parenScrollView = view;

    public void OnBeginDrag(PointerEvent e)
    {
        onDragBegin?.Invoke(e);
        m_autoScroller.Stop();
        m_parentScrollEnable = m_axis.IsAcross(e.Delta) || OwnScrollRect is { Enabled: false };
        if (!HandsDragOn)
            return;

        parentScrollRect!.OnBeginDrag(e);
        if (parenScrollView.Exists())
        {
            parenScrollView.OnBeginDrag(e);
            m_axis.AllowScrolling(OwnScrollRect, allowed: false);
        }

        UIEvents.Send(parentListView?.Object, UIEventKind.BeginDrag, e);
    }

    public void OnDrag(PointerEvent e)
    {
        onDrag?.Invoke();
        if (!HandsDragOn)
            return;

        parentScrollRect!.OnDrag(e);
        parenScrollView.OrNull()?.OnDrag(e);
        UIEvents.Send(parentListView?.Object, UIEventKind.Drag, e);
    }

    public void OnEndDrag(PointerEvent e)
    {
        onDragEnd?.Invoke(e);
        if (!HandsDragOn)
            return;

        parentScrollRect!.OnEndDrag(e);
        if (parenScrollView.Exists())
        {
            parenScrollView.OnEndDrag(e);
            m_axis.AllowScrolling(OwnScrollRect);
        }

        UIEvents.Send(parentListView?.Object, UIEventKind.EndDrag, e);
    }

    private void ListenTo(ScrollRect? area)
    {
        parentScrollRect = area;
        m_axis.AllowScrolling(area);
        area?.ValueChanged.RemoveAllListeners();
        area?.ValueChanged.AddListener(OnValueChanged);
        area?.ValueChanged.AddListener(OnSoundPlay);
    }

    private void OnValueChanged(Vector2 normalized)
    {
        // The scroll area reports a jump made by code too, and that report must not take back the jump's wish.
        var position = GetContainerPos();
        ShowContentAt(position, needResetAnimator && position == pos && m_unfinishedPasses.Count > 0);
        onValueChanged?.Invoke(GetContainerPos());
    }

    private void OnSoundPlay(Vector2 normalized)
    {
        var share = m_axis.Along(normalized);
        if (!autoPlaySound || share is <= 0 or >= 1 || MathF.Abs(share - m_lastSoundDelta) < soundInterval / m_items.Count)
            return;

        m_lastSoundDelta = share;
        ControlSounds.Play(soundAssetName);
    }

    private void AdvanceAutoScroll()
    {
        if (m_autoScroller.IsRunning)
            JumpTo(m_autoScroller.Advance(GetContainerPos(), Time.Delta));
    }

    private void JumpTo(float position, bool resetAnimators = false)
    {
        SetContainerPos(position);
        ShowContentAt(position, resetAnimators);
    }
}
