namespace Engine.UI;

/// <summary>A control that is on or off.</summary>
public class Toggle : Selectable, IClickTarget
{
    private bool _isOn;
    private ToggleGroup? _group;

    public Signal<bool> ValueChanged { get; } = new();

    public bool IsOn { get => _isOn; set => Set(value, notify: true); }

    /// <summary>The graphic that is drawn only while the toggle is on; with a <see cref="CanvasGroup"/>, its children too.</summary>
    public Graphic? Checkmark
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>A toggle that joins while it is on switches the group's others off.</summary>
    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Leave(this);
            _group = value;
            JoinGroup();
        }
    }

    public void SetIsOnWithoutNotify(bool isOn) => Set(isOn, notify: false);

    public virtual void OnPointerClick(PointerEvent e)
    {
        var mustStayOn = _isOn && ActiveGroup is { AllowSwitchOff: false };
        if (IsRunning && AcceptsInput && !mustStayOn)
            IsOn = !_isOn;
    }

    internal void Set(bool isOn, bool notify)
    {
        if (_isOn == isOn)
            return;
        _isOn = isOn;
        ShowValue();
        if (isOn)
        {
            // A hidden member that code switches on must displace the others too.
            ActiveGroup?.Join(this);
            ActiveGroup?.SwitchOff(except: this, notify);
        }
        // A listener of the displaced toggle may have set this one back, and that change has reported itself.
        if (notify && _isOn == isOn)
            ValueChanged.Invoke(isOn);
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        ShowValue();
        JoinGroup();
    }

    protected override void OnDestroy() => _group?.Leave(this);

    private ToggleGroup? ActiveGroup => !_group.IsMissing() && _group.Enabled ? _group : null;

    private void JoinGroup()
    {
        if (!IsRunning || _group.IsMissing())
            return;
        _group.Join(this);
        if (_isOn)
            ActiveGroup?.SwitchOff(except: this, notify: true);
    }

    private void ShowValue()
    {
        if (Checkmark.IsMissing())
            return;

        Checkmark.Tint = new Color(1, 1, 1, _isOn ? 1 : 0);
        Checkmark.Get<CanvasGroup>()?.Alpha = _isOn ? 1 : 0;
    }
}
