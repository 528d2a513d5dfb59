namespace Engine;

public abstract partial class Component
{
    /// <summary>What <see cref="IsRunning"/> is about to be: the created hooks come before that is set.</summary>
    private bool MayRun => _enabled && Object is { ActiveInHierarchy: true } && !IsGone;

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
        RefreshRunning();
        RefreshEnabled();
    }

    internal void RefreshRunning()
    {
        if (!_created || IsRunning == MayRun)
            return;

        IsRunning = !IsRunning;
        if (IsRunning)
            SignIn();
        Guard.Run(static component => component.OnRunningChanged(), this);
    }

    internal void RefreshEnabled()
    {
        if (_created && !IsDestroyed)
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
