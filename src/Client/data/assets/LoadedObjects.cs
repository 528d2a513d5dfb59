namespace Client;

/// <summary>Scene objects by key, each asked for once. One whose key has gone by the time it arrives is given back.</summary>
/// <param name="instantiate">One of the asset service's queues; its ordinary one if null.</param>
public sealed class LoadedObjects<TKey>(Action<string, Action<SceneObject>>? instantiate = null)
    where TKey : notnull
{
    private readonly Dictionary<TKey, Slot> m_slots = [];

    /// <summary>Also of those that are still loading. Keys may be removed while this is gone through.</summary>
    public Dictionary<TKey, Slot>.KeyCollection Keys => m_slots.Keys;

    /// <summary>Whether anything that is asked for has not arrived.</summary>
    public bool IsLoading => m_slots.Values.Any(slot => slot.Object is null);

    /// <summary>Null while it is loading.</summary>
    public SceneObject? this[TKey key] => m_slots.GetValueOrDefault(key)?.Object.OrNull();

    public bool Contains(TKey key) => m_slots.ContainsKey(key);

    /// <summary>Does nothing for a key that is there already.</summary>
    public void Load(TKey key, string template, Action<SceneObject> setUp)
    {
        var slot = new Slot();
        if (!m_slots.TryAdd(key, slot))
            return;

        (instantiate ?? CoreUtils.assetService.Instantiate)(template, made =>
        {
            if (m_slots.GetValueOrDefault(key) == slot)
                setUp(slot.Object = made);
            else
                CoreUtils.assetService.Destroy(made);
        });
    }

    public void Remove(TKey key)
    {
        if (m_slots.Remove(key, out var slot) && slot.Object.Exists())
            CoreUtils.assetService?.Destroy(slot.Object);
    }

    /// <summary>Removes a key and leaves its object to the caller; null if that has not arrived.</summary>
    public SceneObject? Take(TKey key) => m_slots.Remove(key, out var slot) ? slot.Object.OrNull() : null;

    public void RemoveWhere(Func<TKey, bool> isGone)
    {
        foreach (var key in Keys)
        {
            if (isGone(key))
                Remove(key);
        }
    }

    public void Clear() => RemoveWhere(static _ => true);

    public sealed class Slot
    {
        internal SceneObject? Object;
    }
}
