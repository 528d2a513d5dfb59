namespace Engine.UI;

/// <summary>Delivers UI events to the components of an object. Game code uses it to hand an event on.</summary>
public static class UIEvents
{
    /// <summary>Sends the event to every enabled component of the object that takes it; false if there is none.</summary>
    public static bool Send(SceneObject? target, UIEventKind kind, UIEvent e) =>
        !target.IsMissing() && target.ActiveInHierarchy && SendEvenIfHidden(target, kind, e);

    /// <summary>Sends the event to the nearest object at or above <paramref name="start"/> that takes it, and returns that.</summary>
    public static SceneObject? SendUpwards(SceneObject? start, UIEventKind kind, UIEvent e)
    {
        var target = FindTarget(start, kind);
        Send(target, kind, e);
        return target;
    }

    /// <summary>The nearest object at or above <paramref name="start"/> with an enabled component that takes the event.</summary>
    public static SceneObject? FindTarget(SceneObject? start, UIEventKind kind)
    {
        if (start.IsMissing())
            return null;
        for (var current = start; current != null; current = current.Parent)
        {
            foreach (var component in current.Components)
            {
                if (component.IsRunning && Takes(component, kind) && (current == start || component is not IBackgroundCatcher))
                    return current;
            }
        }
        return null;
    }

    /// <summary>For events that close what an earlier one opened: an element hidden in between must still get them.</summary>
    internal static bool SendEvenIfHidden(SceneObject? target, UIEventKind kind, UIEvent e)
    {
        if (target.IsMissing())
            return false;
        using var lease = PooledList.Rent(out List<Component> receivers);
        foreach (var component in target.Components)
        {
            if (component.Enabled && Takes(component, kind))
                receivers.Add(component);
        }
        foreach (var receiver in receivers)
        {
            try
            {
                if (!receiver.IsMissing())
                    Call(receiver, kind, e);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        return receivers.Count > 0;
    }

    private static bool Takes(Component component, UIEventKind kind) => kind switch
    {
        UIEventKind.Enter => component is IEnterTarget,
        UIEventKind.Exit => component is IExitTarget,
        UIEventKind.Press => component is IPressTarget,
        UIEventKind.Release => component is IReleaseTarget,
        UIEventKind.Click => component is IClickTarget,
        UIEventKind.DragSetup => component is IDragSetupTarget,
        UIEventKind.BeginDrag => component is IBeginDragTarget,
        UIEventKind.Drag => component is IDragTarget,
        UIEventKind.EndDrag => component is IEndDragTarget,
        UIEventKind.Drop => component is IDropTarget,
        UIEventKind.Scroll => component is IScrollTarget,
        UIEventKind.Select => component is ISelectTarget,
        UIEventKind.Deselect => component is IDeselectTarget,
        UIEventKind.UpdateSelected => component is IUpdateSelectedTarget,
        UIEventKind.Submit => component is ISubmitTarget,
        UIEventKind.Cancel => component is ICancelTarget,
        UIEventKind.Move => component is IMoveTarget,
        _ => false,
    };

    private static void Call(Component component, UIEventKind kind, UIEvent e)
    {
        switch (kind)
        {
            case UIEventKind.Enter:
                ((IEnterTarget)component).OnPointerEnter((PointerEvent)e);
                break;
            case UIEventKind.Exit:
                ((IExitTarget)component).OnPointerExit((PointerEvent)e);
                break;
            case UIEventKind.Press:
                ((IPressTarget)component).OnPointerDown((PointerEvent)e);
                break;
            case UIEventKind.Release:
                ((IReleaseTarget)component).OnPointerUp((PointerEvent)e);
                break;
            case UIEventKind.Click:
                ((IClickTarget)component).OnPointerClick((PointerEvent)e);
                break;
            case UIEventKind.DragSetup:
                ((IDragSetupTarget)component).OnDragSetup((PointerEvent)e);
                break;
            case UIEventKind.BeginDrag:
                ((IBeginDragTarget)component).OnBeginDrag((PointerEvent)e);
                break;
            case UIEventKind.Drag:
                ((IDragTarget)component).OnDrag((PointerEvent)e);
                break;
            case UIEventKind.EndDrag:
                ((IEndDragTarget)component).OnEndDrag((PointerEvent)e);
                break;
            case UIEventKind.Drop:
                ((IDropTarget)component).OnDrop((PointerEvent)e);
                break;
            case UIEventKind.Scroll:
                ((IScrollTarget)component).OnScroll((PointerEvent)e);
                break;
            case UIEventKind.Select:
                ((ISelectTarget)component).OnSelect(e);
                break;
            case UIEventKind.Deselect:
                ((IDeselectTarget)component).OnDeselect(e);
                break;
            case UIEventKind.UpdateSelected:
                ((IUpdateSelectedTarget)component).OnUpdateSelected(e);
                break;
            case UIEventKind.Submit:
                ((ISubmitTarget)component).OnSubmit(e);
                break;
            case UIEventKind.Cancel:
                ((ICancelTarget)component).OnCancel(e);
                break;
            case UIEventKind.Move:
                ((IMoveTarget)component).OnMove((MoveEvent)e);
                break;
        }
    }
}
