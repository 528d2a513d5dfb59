/*
 * Keeps proxies and mediators by name and by class, and delivers each notification to one command
 * and to the mediators subscribed to its name. Registering fills the tables before OnRegister
 * runs, so a member can already be found, and a mediator already hears notifications, from inside
 * that call. Removing clears the tables first and calls OnRemove last. Everything is synchronous:
 * a notification sent from a handler is fully delivered before that handler goes on.
 */
namespace Client;

/// <summary>The registries of proxies, commands and mediators, and the delivery of notifications among them.</summary>
public abstract class Facade
{
    private readonly Dictionary<string, GameProxy> m_proxies = [];
    /// <summary>
    /// Shared by proxies and mediators and keyed by the exact runtime class, so asking for a base
    /// class finds nothing. Of two members of one class, the later registered is found.
    /// </summary>
    private readonly Dictionary<Type, Notifier> m_byClass = [];
    private readonly Dictionary<string, Func<GameCmd>> m_commands = [];
    private readonly Dictionary<string, (GameMediator Mediator, string[] Interests)> m_mediators = [];

    // An array is replaced, never changed, so a delivery goes on over the mediators that were subscribed when it began.
    private readonly Dictionary<string, GameMediator[]> m_observers = [];

    /// <summary>Replaces a proxy of the same name without telling it.</summary>
    public void RegisterProxy(GameProxy proxy)
    {
        // The old proxy may be of another class, whose entry would otherwise go on pointing to it.
        if (m_proxies.Remove(proxy.ProxyName, out var replaced))
            Forget(replaced);
        m_proxies[proxy.ProxyName] = proxy;
        m_byClass[proxy.GetType()] = proxy;
        proxy.OnRegister();
    }

    public GameProxy? RetrieveProxy(string proxyName) => m_proxies.GetValueOrDefault(proxyName);

    public T? RetrieveProxy<T>() where T : GameProxy => (T?)RetrieveProxy(typeof(T));

    public GameProxy? RetrieveProxy(Type type) => (GameProxy?)m_byClass.GetValueOrDefault(type);

    public GameProxy? RemoveProxy(string proxyName)
    {
        if (!m_proxies.Remove(proxyName, out var proxy))
            return null;

        Forget(proxy);
        proxy.OnRemove();
        return proxy;
    }

    public bool HasProxy(string proxyName) => m_proxies.ContainsKey(proxyName);

    public void RegisterCommand(string notificationName, Func<GameCmd> factory) => m_commands[notificationName] = factory;

    public void RemoveCommand(string notificationName) => m_commands.Remove(notificationName);

    public bool HasCommand(string notificationName) => m_commands.ContainsKey(notificationName);

    /// <summary>Does nothing while another mediator holds the name.</summary>
    public virtual void RegisterMediator(GameMediator mediator)
    {
        if (HasMediator(mediator.MediatorName))
            return;

        // Without Distinct, a name listed twice would subscribe the mediator twice and have it
        // handle each notification twice.
        var interests = mediator.ListNotificationInterests().Distinct().ToArray();
        m_mediators.Add(mediator.MediatorName, (mediator, interests));
        m_byClass[mediator.GetType()] = mediator;
        foreach (var name in interests)
            m_observers[name] = [.. m_observers.GetValueOrDefault(name, []), mediator];
        mediator.OnRegister();
    }

    public GameMediator? RetrieveMediator(string mediatorName) => m_mediators.GetValueOrDefault(mediatorName).Mediator;

    public T? RetrieveMediator<T>() where T : GameMediator => (T?)m_byClass.GetValueOrDefault(typeof(T));

    public GameMediator? RemoveMediator(string mediatorName)
    {
        if (!m_mediators.Remove(mediatorName, out var entry))
            return null;

        // Uses the interests saved at registration, so the mediator leaves exactly the lists it
        // joined, whatever it would answer now.
        foreach (var name in entry.Interests)
            m_observers[name] = Array.FindAll(m_observers[name], other => other != entry.Mediator);
        Forget(entry.Mediator);
        entry.Mediator.OnRemove();
        return entry.Mediator;
    }

    public bool HasMediator(string mediatorName) => m_mediators.ContainsKey(mediatorName);

    public virtual void SendNotification(string notificationName, object? body = null, string? type = null) =>
        NotifyObservers(new Notification(notificationName, body, type));

    /// <summary>Runs the command of the name, then the mediators in the order of registration. An error reaches the sender.</summary>
    public void NotifyObservers(Notification notification)
    {
        // Read before the command runs: a mediator that the command registers misses this
        // notification, and one that it removes still gets it. Likewise, if the first of three
        // mediators removes the second, the second is still called.
        var mediators = m_observers.GetValueOrDefault(notification.Name, []);
        if (m_commands.TryGetValue(notification.Name, out var factory))
            factory().Execute(notification);
        foreach (var mediator in mediators)
            mediator.HandleNotification(notification);
    }

    private void Forget(Notifier member)
    {
        // The entry may by now belong to a later member of the same class, which must stay
        // findable.
        if (m_byClass.GetValueOrDefault(member.GetType()) == member)
            m_byClass.Remove(member.GetType());
    }
}
