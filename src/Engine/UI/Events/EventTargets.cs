namespace Engine.UI;

/// <summary>Told when the held pointer comes onto the element, which includes the press.</summary>
public interface IEnterTarget
{
    void OnPointerEnter(PointerEvent e);
}

/// <summary>Told when the held pointer leaves the element, and after every release.</summary>
public interface IExitTarget
{
    void OnPointerExit(PointerEvent e);
}

/// <summary>Takes presses.</summary>
public interface IPressTarget
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>Told when the press that it took ends, wherever the pointer is by then.</summary>
public interface IReleaseTarget
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Told of a press and release that both happened on the element.</summary>
public interface IClickTarget
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>Told of a press that may become a drag of the element.</summary>
public interface IDragSetupTarget
{
    void OnDragSetup(PointerEvent e);
}

/// <summary>Told when its drag starts; the object needs a drag target too.</summary>
public interface IBeginDragTarget
{
    void OnBeginDrag(PointerEvent e);
}

/// <summary>Takes drags and is told of each movement.</summary>
public interface IDragTarget
{
    void OnDrag(PointerEvent e);
}

/// <summary>Told when its drag ends.</summary>
public interface IEndDragTarget
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>Told when a drag ends over the element.</summary>
public interface IDropTarget
{
    void OnDrop(PointerEvent e);
}

/// <summary>Takes the wheel, which elsewhere is a pinch.</summary>
public interface IScrollTarget
{
    /// <summary>False hands the turn on to the next target above, as when the content is at its end.</summary>
    bool WouldScroll(PointerEvent e) => true;

    void OnScroll(PointerEvent e);
}

/// <summary>Makes its element selectable by a press.</summary>
public interface ISelectTarget
{
    void OnSelect(UIEvent e);
}

/// <summary>Told when the element loses the selection.</summary>
public interface IDeselectTarget
{
    void OnDeselect(UIEvent e);
}

/// <summary>Told every frame while the element is selected.</summary>
public interface IUpdateSelectedTarget
{
    void OnUpdateSelected(UIEvent e);
}

/// <summary>Told of Return while the element is selected.</summary>
public interface ISubmitTarget
{
    void OnSubmit(UIEvent e);
}

/// <summary>Told of Escape while the element is selected.</summary>
public interface ICancelTarget
{
    void OnCancel(UIEvent e);
}

/// <summary>Told of the arrow keys while the element is selected.</summary>
public interface IMoveTarget
{
    void OnMove(MoveEvent e);
}
