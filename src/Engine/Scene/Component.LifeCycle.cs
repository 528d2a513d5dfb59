namespace Engine;

public abstract partial class Component
{
    internal void Create()
    {
        if (_created || IsDestroyed || !Object.ActiveInHierarchy)
            return;
        _created = true;
        Guard.Run(static component => component.OnCreate(), this);
    }

    /// <summary>Tells the component what has changed about its state. Hooks may change it again, so each step reads it anew.</summary>
    internal void Refresh()
    {
        if (!_created)
            return;

        var running = _enabled && Object.ActiveInHierarchy && !IsGone;
        if (running != IsRunning)
        {
            IsRunning = running;
            if (running)
                SignIn();
            Guard.Run(static component => component.OnRunningChanged(), this);
        }

        if (!IsDestroyed)
            TellEnabled(_enabled && Object.ActiveInHierarchy);
    }

    internal void Start()
    {
        if (_started || !IsRunning)
            return;
        _started = true;
        Guard.Run(static component => component.OnStart(), this);
        Hooks.Add(this);
    }

    /// <summary>Marks it destroyed together with its object, which tells it afterwards.</summary>
    internal void MarkDestroyedWithObject() => IsDestroyed = true;

    internal override void MarkDestroyed()
    {
        IsDestroyed = true;
        Object.Detach(this);
        Refresh();
    }

    private protected override void Release()
    {
        TellEnabled(false);
        if (_created)
            Guard.Run(static component => component.OnDestroy(), this);
    }

    private void SignIn()
    {
        if (_started)
            Hooks.Add(this);
        else
            Hooks.QueueStart(this);
    }

    private void TellEnabled(bool enabled)
    {
        if (enabled == _toldEnabled)
            return;
        _toldEnabled = enabled;
        if (enabled)
            Guard.Run(static component => component.OnEnable(), this);
        else
            Guard.Run(static component => component.OnDisable(), this);
    }
}
