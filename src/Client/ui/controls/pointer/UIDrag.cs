/*
 * Forwards the start, movement and end of a drag to three optional callbacks, typed with the
 * delegate that UIClickListener declares; an unset one is skipped.
 */
using Engine.UI;

namespace Client;

/// <summary>Turns drags of its widget into callbacks.</summary>
public class UIDrag : Component, IBeginDragTarget, IEndDragTarget, IDragTarget
{
    public UIClickListener.EventTrtessiverCB1? onBeginDrag;
    public UIClickListener.EventTrtessiverCB1? onEndDrag;
    public UIClickListener.EventTrtessiverCB1? onDrag;

    public void OnBeginDrag(PointerEvent e) => onBeginDrag?.Invoke(e);

    public void OnEndDrag(PointerEvent e) => onEndDrag?.Invoke(e);

    public void OnDrag(PointerEvent e) => onDrag?.Invoke(e);
}
