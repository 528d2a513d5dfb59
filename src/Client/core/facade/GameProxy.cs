namespace Client;

/// <summary>Holds the state of one feature for one login, and sends its requests.</summary>
public abstract class GameProxy : Notifier
{
    /// <param name="proxyName">The name of the class without one.</param>
    protected GameProxy(string? proxyName = null) => ProxyName = proxyName ?? GetType().Name;

    public string ProxyName { get; }

    public virtual void OnRegister()
    {
    }

    /// <summary>The model reset calls it, for the proxies that it lists, once all are registered.</summary>
    public virtual void Init()
    {
    }

    public virtual void OnRemove()
    {
    }
}
