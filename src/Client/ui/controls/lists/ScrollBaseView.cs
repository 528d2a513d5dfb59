using Engine.UI;

namespace Client;

/// <summary>Base of the scrollers to which a list inside them can hand its drags.</summary>
public class ScrollBaseView : Component, IBeginDragTarget, IDragTarget, IEndDragTarget
{
    public delegate void DragHandler(PointerEvent e);

    public DragHandler? onBeginDrag;
    public DragHandler? onDrag;
    public DragHandler? onEndDrag;

    public void OnBeginDrag(PointerEvent e) => onBeginDrag?.Invoke(e);

    public void OnDrag(PointerEvent e) => onDrag?.Invoke(e);

    public void OnEndDrag(PointerEvent e) => onEndDrag?.Invoke(e);
}
