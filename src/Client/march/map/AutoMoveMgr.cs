namespace Client;

/// <summary>The watchers of all formations that have a path, by their entities' ids.</summary>
public sealed class AutoMoveMgr : TSingleton<AutoMoveMgr>
{
    private readonly Dictionary<long, AutoMove> m_watchers = [];

    public void Insert(long id) => Insert(TroopHelp.GetLandObjData(id) as MovingLandObjData);

    /// <summary>Watches it anew; or no longer, if it has no path or is not drawn.</summary>
    public void Insert(MovingLandObjData? data)
    {
        if (data == null)
            return;

        var isWalking = data.movePath.Count > 0 && data.gameobject.Exists();
        AutoMove.Trace(data, () =>
            $"AutoMoveMgr.Insert {data.objectId} , movePath:{string.Join(' ', data.movePath)} gameobject:{data.gameobject.Exists()}");
        AutoMove.Trace(data, () => $"AutoMoveMgr.Insert {data.objectId} {(isWalking ? 111 : 222)}");
        if (isWalking)
            m_watchers[data.objectId] = new AutoMove(data);
        else
            Remove(data.objectId);
    }

    public void Remove(long id) => m_watchers.Remove(id);

    public void Clear() => m_watchers.Clear();

    public void Update()
    {
        foreach (var (id, watcher) in m_watchers)
        {
            if (watcher.IsOver)
                Remove(id);
            else
                watcher.Update();
        }
    }
}
