namespace Client;

/// <summary>Lets widget groups hear notifications without a mediator of their own, for as long as their object lives.</summary>
public sealed class SubViewManager : TSingleton<SubViewManager>
{
    // An array is replaced, never changed, so an observer added during a delivery is first called in the next.
    private readonly Dictionary<string, SubViewObserver[]> m_observers_map = [];

    public void AddListener(string[]? notification, SceneObject go, Action<Notification> callback)
    {
        foreach (var name in notification ?? [])
            m_observers_map[name] = [.. Living(name), new SubViewObserver(go, callback)];
    }

    public void AddListener(string name, SceneObject go, Action handler) => AddListener([name], go, _ => handler());

    public void AddListener<TBody>(Note<TBody> name, SceneObject go, Action<TBody> handler) =>
        AddListener([name], go, notification => handler(name.BodyOf(notification)));

    /// <summary>Calls the observers from the newest to the oldest. One that rests in a pool stays listed and is passed over.</summary>
    public void NotifyObervers(Notification notification)
    {
        if (!m_observers_map.TryGetValue(notification.Name, out var observers))
            return;

        if (Array.Exists(observers, observer => observer.go.IsDestroyed))
            m_observers_map[notification.Name] = Living(notification.Name);
        for (var i = observers.Length - 1; i >= 0; i--)
        {
            if (observers[i].go.Exists())
                observers[i].callback(notification);
        }
    }

    private SubViewObserver[] Living(string name) =>
        Array.FindAll(m_observers_map.GetValueOrDefault(name, []), observer => !observer.go.IsDestroyed);

    private sealed record SubViewObserver(SceneObject go, Action<Notification> callback);
}
