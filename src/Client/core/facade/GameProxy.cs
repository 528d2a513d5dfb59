namespace Client;

/// <summary>Holds the state of one feature for one login, and sends its requests.</summary>
public abstract class GameProxy(string proxyName) : Notifier
{
    public string ProxyName { get; } = proxyName;

    public object? Data { get; set; }

    public virtual void OnRegister()
    {
    }

    /// <summary>Looks up other proxies. The model reset calls it, for the proxies that it lists, once all are registered.</summary>
    public virtual void Init()
    {
    }

    public virtual void OnRemove()
    {
    }
}
