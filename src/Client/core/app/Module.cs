namespace Client;

/// <summary>The base of every framework service. Unless it overrides <see cref="Init"/>, it is ready as soon as that runs.</summary>
public abstract class Module : IModule
{
    protected readonly IPluginManager mPluginManager = PluginManager.Instance;

    private bool mIsInitialized;
    private Action? mCompleteAction;

    public virtual bool Initialized() => mIsInitialized;

    public virtual void BeforeInit()
    {
    }

    public virtual void Init() => OnInitialized();

    public virtual void WaitInitAsync(Action callback)
    {
        mCompleteAction += callback;
        if (mIsInitialized)
            callback();
    }

    public virtual void AfterInit()
    {
    }

    public virtual void Update()
    {
    }

    public virtual void LateUpdate()
    {
    }

    public virtual void BeforeShut()
    {
    }

    /// <summary>Ends the ticking. Modules are shut in the order of registration, so a shut service must stay callable.</summary>
    public virtual void Shut() => mIsInitialized = false;

    /// <summary>Reports readiness to all who wait for it.</summary>
    protected void OnInitialized()
    {
        mIsInitialized = true;
        mCompleteAction?.Invoke();
    }
}
