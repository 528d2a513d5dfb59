/*
 * Pointer and selection events set flags here, State ranks those flags into one look, and Show
 * paints that look on a graphic as a tint or a sprite. Settings that affect the look go through
 * SetLookValue, which repaints when the value has changed. Painting waits until the control runs;
 * when it stops, the flags are cleared and the normal look is put back.
 */
namespace Engine.UI;

/// <summary>The look that a control shows.</summary>
public enum ControlState
{
    Normal,
    Hovered,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>Base of the controls: takes presses and the selection, and shows its state by a tint and, if given, a sprite.</summary>
public class Selectable : UIComponent, IPressTarget, IReleaseTarget, IEnterTarget, IExitTarget, ISelectTarget, IDeselectTarget
{
    /// <summary>
    /// Matters only during a press: sliding off the control drops the pressed look and sliding back
    /// restores it, while IsPressed stays true throughout.
    /// </summary>
    private bool _isPointerInside;

    public bool Interactable { get; set => SetLookValue(ref field, value); } = true;

    /// <summary>The graphic that shows the state; if none is set, the one on the control's own object.</summary>
    public Graphic? TargetGraphic
    {
        get;
        set
        {
            // Show paints whatever TargetGraphic holds, so the old graphic must be reset before
            // the field changes, or it would keep its last tint, such as the grey of a disabled
            // control.
            if (IsRunning)
                Show(ControlState.Normal);
            field = value;
            RefreshLook();
        }
    }

    /// <summary>False for a control whose owner shows its states by other means.</summary>
    public bool ShowsState { get; set => SetLookValue(ref field, value); } = true;

    public Color NormalTint { get; set => SetLookValue(ref field, value); } = Color.White;
    public Color HoveredTint { get; set => SetLookValue(ref field, value); } = new(0.93f, 0.93f, 0.93f, 1);
    public Color PressedTint { get; set => SetLookValue(ref field, value); } = new(0.78f, 0.78f, 0.78f, 1);
    public Color SelectedTint { get; set => SetLookValue(ref field, value); } = Color.White;
    public Color DisabledTint { get; set => SetLookValue(ref field, value); } = new(0.6f, 0.6f, 0.6f, 0.7f);
    public Sprite? HoveredSprite { get; set => SetLookValue(ref field, value); }
    public Sprite? PressedSprite { get; set => SetLookValue(ref field, value); }
    public Sprite? SelectedSprite { get; set => SetLookValue(ref field, value); }
    public Sprite? DisabledSprite { get; set => SetLookValue(ref field, value); }

    /// <summary>Whether the control and the opacity groups above it all allow input.</summary>
    public bool AcceptsInput => Interactable && CanvasGroup.AllowsInput(Object);

    /// <summary>True from a press on the control to its release.</summary>
    public bool IsPressed { get; private set; }

    public bool IsSelected { get; private set; }

    /// <summary>
    /// The first match wins, so the order is the ranking. A selected control that is pressed shows
    /// Pressed; once the pointer slides off and IsHovered is false, it shows Selected.
    /// </summary>
    public ControlState State => this switch
    {
        { AcceptsInput: false } => ControlState.Disabled,
        { IsPressed: true, _isPointerInside: true } => ControlState.Pressed,
        { IsHovered: true } => ControlState.Hovered,
        { IsSelected: true } => ControlState.Selected,
        _ => ControlState.Normal,
    };

    internal bool IsHovered { get; set => SetLookValue(ref field, value); }

    public void Select() => EventDispatcher.Select(Object);

    public virtual void OnPointerDown(PointerEvent e)
    {
        IsPressed = true;
        // A press counts as inside even if no enter event came first; otherwise State would skip
        // Pressed.
        _isPointerInside = true;
        RefreshLook();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        IsPressed = false;
        RefreshLook();
    }

    public virtual void OnPointerEnter(PointerEvent e) => SetLookValue(ref _isPointerInside, true);

    public virtual void OnPointerExit(PointerEvent e) => SetLookValue(ref _isPointerInside, false);

    public virtual void OnSelect(UIEvent e)
    {
        IsSelected = true;
        RefreshLook();
    }

    public virtual void OnDeselect(UIEvent e)
    {
        IsSelected = false;
        RefreshLook();
    }

    /// <summary>
    /// Changes made while the control is not running are only stored; OnRunningChanged paints them
    /// at the start.
    /// </summary>
    internal void RefreshLook()
    {
        if (IsRunning)
            Show(State);
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        if (IsRunning)
        {
            RefreshLook();
            return;
        }
        EventDispatcher.Deselect(Object);
        IsSelected = false;
        IsPressed = IsHovered = _isPointerInside = false;
        // RefreshLook does nothing once the control has stopped, so the normal look is painted
        // directly.
        Show(ControlState.Normal);
    }

    /// <summary>
    /// A new parent can bring other opacity groups, and with them a different AcceptsInput.
    /// </summary>
    protected internal override void OnAncestryChanged() => RefreshLook();

    protected virtual void Show(ControlState state)
    {
        var graphic = TargetGraphic.IsMissing() ? Object?.Get<Graphic>() : TargetGraphic;
        if (graphic == null)
            return;
        var (tint, sprite) = state switch
        {
            _ when !ShowsState => (Color.White, null),
            ControlState.Hovered => (HoveredTint, HoveredSprite),
            ControlState.Pressed => (PressedTint, PressedSprite),
            ControlState.Selected => (SelectedTint, SelectedSprite),
            ControlState.Disabled => (DisabledTint, DisabledSprite),
            _ => (NormalTint, null),
        };
        // A state sprite replaces the state's tint: with a PressedSprite set, a press draws in
        // NormalTint, not in the 0.78 grey.
        graphic.Tint = sprite == null ? tint : NormalTint;
        // Null is assigned too, which removes the sprite of the previous state.
        if (graphic is Image image)
            image.StateSprite = sprite;
    }

    private void SetLookValue<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            RefreshLook();
    }
}
