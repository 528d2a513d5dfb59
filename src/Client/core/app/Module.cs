namespace Client;

/// <summary>The base of every framework service. Unless it overrides <see cref="Init"/>, it is ready as soon as that runs.</summary>
public abstract class Module : IModule
{
    protected readonly IPluginManager mPluginManager = PluginManager.Instance;

    private bool m_isInitialized;
    private Action? m_completeAction;

    public virtual bool Initialized() => m_isInitialized;

    public virtual void BeforeInit()
    {
    }

    public virtual void Init() => OnInitialized();

    public virtual void WaitInitAsync(Action callback)
    {
        m_completeAction += callback;
        if (m_isInitialized)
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
    public virtual void Shut() => m_isInitialized = false;

    /// <summary>Reports readiness to all who wait for it.</summary>
    protected void OnInitialized()
    {
        m_isInitialized = true;
        m_completeAction?.Invoke();
    }
}
