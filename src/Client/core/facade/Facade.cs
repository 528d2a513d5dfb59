namespace Client;

/// <summary>The registries of proxies, commands and mediators, and the delivery of notifications among them.</summary>
public abstract class Facade
{
    private readonly Dictionary<string, GameProxy> _proxies = [];
    private readonly Dictionary<Type, Notifier> _byClass = [];
    private readonly Dictionary<string, Func<GameCmd>> _commands = [];
    private readonly Dictionary<string, (GameMediator Mediator, string[] Interests)> _mediators = [];

    // An array is replaced, never changed, so a delivery goes on over the mediators that were subscribed when it began.
    private readonly Dictionary<string, GameMediator[]> _observers = [];

    /// <summary>Replaces a proxy of the same name without telling it.</summary>
    public void RegisterProxy(GameProxy proxy)
    {
        if (_proxies.Remove(proxy.ProxyName, out var replaced))
            Forget(replaced);
        _proxies[proxy.ProxyName] = proxy;
        _byClass[proxy.GetType()] = proxy;
        proxy.OnRegister();
    }

    public GameProxy? RetrieveProxy(string proxyName) => _proxies.GetValueOrDefault(proxyName);

    public T? RetrieveProxy<T>() where T : GameProxy => (T?)_byClass.GetValueOrDefault(typeof(T));

    /// <summary>For the tables, which name classes: a few proxies are registered under another name.</summary>
    public GameProxy? RetrieveProxyOfClass(string className) => _proxies.Values.FirstOrDefault(proxy => proxy.GetType().Name == className);

    public GameProxy? RemoveProxy(string proxyName)
    {
        if (!_proxies.Remove(proxyName, out var proxy))
            return null;

        Forget(proxy);
        proxy.OnRemove();
        return proxy;
    }

    public bool HasProxy(string proxyName) => _proxies.ContainsKey(proxyName);

    public void RegisterCommand(string notificationName, Func<GameCmd> factory) => _commands[notificationName] = factory;

    public void RemoveCommand(string notificationName) => _commands.Remove(notificationName);

    public bool HasCommand(string notificationName) => _commands.ContainsKey(notificationName);

    /// <summary>Does nothing while another mediator holds the name.</summary>
    public virtual void RegisterMediator(GameMediator mediator)
    {
        if (HasMediator(mediator.MediatorName))
            return;

        var interests = mediator.ListNotificationInterests().Distinct().ToArray();
        _mediators.Add(mediator.MediatorName, (mediator, interests));
        _byClass[mediator.GetType()] = mediator;
        foreach (var name in interests)
            _observers[name] = [.. _observers.GetValueOrDefault(name, []), mediator];
        mediator.OnRegister();
    }

    public GameMediator? RetrieveMediator(string mediatorName) => _mediators.GetValueOrDefault(mediatorName).Mediator;

    public T? RetrieveMediator<T>() where T : GameMediator => (T?)_byClass.GetValueOrDefault(typeof(T));

    public GameMediator? RemoveMediator(string mediatorName)
    {
        if (!_mediators.Remove(mediatorName, out var entry))
            return null;

        foreach (var name in entry.Interests)
            _observers[name] = Array.FindAll(_observers[name], other => other != entry.Mediator);
        Forget(entry.Mediator);
        entry.Mediator.OnRemove();
        return entry.Mediator;
    }

    public bool HasMediator(string mediatorName) => _mediators.ContainsKey(mediatorName);

    public virtual void SendNotification(string notificationName, object? body = null, string? type = null) =>
        NotifyObservers(new Notification(notificationName, body, type));

    /// <summary>Runs the command of the name, then the mediators in the order of registration. An error reaches the sender.</summary>
    public void NotifyObservers(Notification notification)
    {
        var mediators = _observers.GetValueOrDefault(notification.Name, []);
        if (_commands.TryGetValue(notification.Name, out var factory))
            factory().Execute(notification);
        foreach (var mediator in mediators)
            mediator.HandleNotification(notification);
    }

    private void Forget(Notifier member)
    {
        if (_byClass.GetValueOrDefault(member.GetType()) == member)
            _byClass.Remove(member.GetType());
    }
}
