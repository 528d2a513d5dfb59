/*
 * Lets code listen to a widget's UI events by setting fields instead of deriving a class. Each
 * override runs the EventRelay handling first and then the field for that event, so a callback
 * finds the base's work done. An unset field leaves just the base handling. The fields are plain
 * public delegates: "=" replaces whoever listened before, "+=" adds to them.
 */
using Engine.UI;

namespace Client;

/// <summary>Takes every UI event of its widget and calls the callback of that kind.</summary>
public class UIEventTrtessiver : EventRelay
{
    /// <summary>
    /// A type apart from the delegate of the same name in UIClickListener: a variable of one cannot
    /// be assigned to the other, though the same method fits both.
    /// </summary>
    public delegate void EventTrtessiverCB1(PointerEvent e);

    /// <summary>
    /// For the events that come without pointer data: cancel, deselect, select, submit and update
    /// of the selected widget.
    /// </summary>
    public delegate void EventTriggerCB2(UIEvent e);

    public delegate void EventTriggerCB3(MoveEvent e);

    public EventTrtessiverCB1? onBeginDrag;
    public EventTriggerCB2? onCancel;
    public EventTriggerCB2? onDeselect;
    public EventTrtessiverCB1? onDrag;
    public EventTrtessiverCB1? onDrop;
    public EventTrtessiverCB1? onEndDrag;
    public EventTrtessiverCB1? onInitializePotentialDrag;
    public EventTriggerCB3? onMove;
    public EventTrtessiverCB1? onPointerClick;
    public EventTrtessiverCB1? onPointerDown;
    public EventTrtessiverCB1? onPointerEnter;
    public EventTrtessiverCB1? onPointerExit;
    public EventTrtessiverCB1? onPointerUp;
    public EventTrtessiverCB1? onScroll;
    public EventTriggerCB2? onSelect;
    public EventTriggerCB2? onSubmit;
    public EventTriggerCB2? onUpdateSelected;

    /// <summary>
    /// Replaces all select listeners, also those added with "+="; null removes them.
    /// </summary>
    public void SetOnSelectCB(EventTriggerCB2? callback) => onSelect = callback;

    public override void OnBeginDrag(PointerEvent e)
    {
        base.OnBeginDrag(e);
        onBeginDrag?.Invoke(e);
    }

    public override void OnCancel(UIEvent e)
    {
        base.OnCancel(e);
        onCancel?.Invoke(e);
    }

    public override void OnDeselect(UIEvent e)
    {
        base.OnDeselect(e);
        onDeselect?.Invoke(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        base.OnDrag(e);
        onDrag?.Invoke(e);
    }

    public override void OnDrop(PointerEvent e)
    {
        base.OnDrop(e);
        onDrop?.Invoke(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        onEndDrag?.Invoke(e);
    }

    public override void OnDragSetup(PointerEvent e)
    {
        base.OnDragSetup(e);
        // The field's name differs from the event's: this one is raised by OnDragSetup, not by
        // OnBeginDrag.
        onInitializePotentialDrag?.Invoke(e);
    }

    public override void OnMove(MoveEvent e)
    {
        base.OnMove(e);
        onMove?.Invoke(e);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        onPointerClick?.Invoke(e);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        onPointerDown?.Invoke(e);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        onPointerEnter?.Invoke(e);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        onPointerExit?.Invoke(e);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        onPointerUp?.Invoke(e);
    }

    public override void OnScroll(PointerEvent e)
    {
        base.OnScroll(e);
        onScroll?.Invoke(e);
    }

    public override void OnSelect(UIEvent e)
    {
        base.OnSelect(e);
        onSelect?.Invoke(e);
    }

    public override void OnSubmit(UIEvent e)
    {
        base.OnSubmit(e);
        onSubmit?.Invoke(e);
    }

    public override void OnUpdateSelected(UIEvent e)
    {
        base.OnUpdateSelected(e);
        // The delegate is read once per event, so a callback that changes its own field affects
        // the next event, not this one.
        onUpdateSelected?.Invoke(e);
    }
}
