namespace Engine;

/// <summary>
/// One behaviour of a <see cref="SceneObject"/>. Override the hooks that it needs: only those are called. An exception in a hook is
/// logged and stops nothing else.
/// </summary>
public abstract partial class Component : EngineObject
{
    private bool _enabled = true;
    private bool _created;
    private bool _toldEnabled;
    private bool _started;

    [Copied]
    private int _order;

    /// <summary>The object that carries it. Not set yet while the constructor runs: use <see cref="OnCreate"/>.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The component's own switch.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (Object != null)
                Refresh();
        }
    }

    /// <summary>Enabled, on an object that is active with all its parents, and not missing: it is updated, drawn and hit.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Lower orders get their fixed steps, updates and late updates first; equal ones in the order of their start.</summary>
    public int UpdateOrder
    {
        get => _order;
        set
        {
            _order = value;
            if (_started)
                Hooks.Reorder();
        }
    }

    internal override int SpawnNumber => Object?.SpawnNumber ?? 0;

    internal override bool IsGone => IsDestroyed || Object is { IsGone: true };

    /// <summary>The hook lists that hold it, a bit each.</summary>
    internal Hook Listed { get; set; }

    /// <summary>Another component of the same object.</summary>
    public T? Get<T>() where T : class => Object.Get<T>();

    public override string ToString() => $"{GetType().Name} on {Object?.Path}";

    /// <summary>It has been put on its object, which may be hidden or dormant.</summary>
    internal virtual void OnAttached() { }

    /// <summary>Once, when the object is first active with all its parents and its whole tree stands; also if disabled.</summary>
    protected virtual void OnCreate() { }

    /// <summary>The component and all its parents together have become active. Parking and spawning do not call it.</summary>
    protected virtual void OnEnable() { }

    /// <summary>They have ceased to be. For a destroyed component it comes at the end of the frame.</summary>
    protected virtual void OnDisable() { }

    /// <summary>Once, before the first update, never inside the call that adds the component.</summary>
    protected virtual void OnStart() { }

    /// <summary>Fifty times a second of game time, before the updates.</summary>
    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    /// <summary>After each pass of layout and mesh rebuild; what it dirties is done in the next pass of the same frame.</summary>
    protected internal virtual void OnBeforeDraw() { }

    /// <summary>At the end of the frame of its destruction, after <see cref="OnDisable"/>; only if <see cref="OnCreate"/> ran.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>The window has gained or lost the focus. It loses it before the program quits.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnQuit() { }

    /// <summary>
    /// <see cref="IsRunning"/> has flipped, for whatever reason, parking and destroying included. It comes inside the call that caused
    /// it, so this is where whatever draws, lays out or is hit signs in and out.
    /// </summary>
    protected virtual void OnRunningChanged() { }

    /// <summary>The object has a new parent. Its descendants are not told.</summary>
    protected internal virtual void OnParentChanged() { }

    /// <summary>The object, or one above it, has a new parent. It only drops what it has worked out from its ancestors.</summary>
    internal virtual void ForgetAncestors() { }

    /// <summary>A child has come, gone, been parked, changed its place among its siblings or its own active flag.</summary>
    protected internal virtual void OnChildrenChanged() { }
}
