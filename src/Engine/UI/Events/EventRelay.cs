/*
 * Lets other code listen to an object's UI events without a component of its own. Each handler
 * passes its event to Raise, which invokes the signal that On made for that kind. Listeners get a
 * plain UIEvent and must cast it to PointerEvent or MoveEvent for details.
 */
namespace Engine.UI;

/// <summary>Takes every UI event of its object and passes it to the listeners of that kind.</summary>
public class EventRelay : Component,
    IEnterTarget, IExitTarget, IPressTarget, IReleaseTarget, IClickTarget, IDragSetupTarget,
    IBeginDragTarget, IDragTarget, IEndDragTarget, IDropTarget, IScrollTarget, ISelectTarget,
    IDeselectTarget, IUpdateSelectedTarget, ISubmitTarget, ICancelTarget, IMoveTarget
{
    /// <summary>
    /// Filled by On at the first request for a kind, so later callers share that signal.
    /// </summary>
    private readonly Dictionary<UIEventKind, Signal<UIEvent>> _signals = [];

    /// <summary>The listeners of one kind of event.</summary>
    public Signal<UIEvent> On(UIEventKind kind) => _signals.TryGetValue(kind, out var signal) ? signal : _signals[kind] = new();

    public virtual void OnPointerEnter(PointerEvent e) => Raise(UIEventKind.Enter, e);

    public virtual void OnPointerExit(PointerEvent e) => Raise(UIEventKind.Exit, e);

    public virtual void OnPointerDown(PointerEvent e) => Raise(UIEventKind.Press, e);

    public virtual void OnPointerUp(PointerEvent e) => Raise(UIEventKind.Release, e);

    public virtual void OnPointerClick(PointerEvent e) => Raise(UIEventKind.Click, e);

    /// <summary>
    /// The tracker reads Dragged back afterwards, so a listener can hand the drag to another
    /// element.
    /// </summary>
    public virtual void OnDragSetup(PointerEvent e) => Raise(UIEventKind.DragSetup, e);

    public virtual void OnBeginDrag(PointerEvent e) => Raise(UIEventKind.BeginDrag, e);

    public virtual void OnDrag(PointerEvent e) => Raise(UIEventKind.Drag, e);

    public virtual void OnEndDrag(PointerEvent e) => Raise(UIEventKind.EndDrag, e);

    public virtual void OnDrop(PointerEvent e) => Raise(UIEventKind.Drop, e);

    /// <summary>
    /// WouldScroll keeps its default of true, so a running relay ends the dispatcher's outward
    /// search even without listeners.
    /// </summary>
    public virtual void OnScroll(PointerEvent e) => Raise(UIEventKind.Scroll, e);

    public virtual void OnSelect(UIEvent e) => Raise(UIEventKind.Select, e);

    public virtual void OnDeselect(UIEvent e) => Raise(UIEventKind.Deselect, e);

    /// <summary>
    /// A listener that sets Used keeps this frame's keys from becoming Move, Submit or Cancel.
    /// </summary>
    public virtual void OnUpdateSelected(UIEvent e) => Raise(UIEventKind.UpdateSelected, e);

    public virtual void OnSubmit(UIEvent e) => Raise(UIEventKind.Submit, e);

    public virtual void OnCancel(UIEvent e) => Raise(UIEventKind.Cancel, e);

    public virtual void OnMove(MoveEvent e) => Raise(UIEventKind.Move, e);

    /// <summary>
    /// A kind that On was never asked for has no entry, and its event is dropped.
    /// </summary>
    private void Raise(UIEventKind kind, UIEvent e) => _signals.GetValueOrDefault(kind)?.Invoke(e);
}
