namespace Client;

/// <summary>The entities that wait for a scene object. Those that cannot be seen come round again after the others.</summary>
/// <param name="settle">Starts an object's load if it is visible, and says whether it was.</param>
internal sealed class MapObjectQueue(Func<LandObjDataBase, bool> settle)
{
    public int m_addMapModelNumPerFrame = 2, m_checkMapModelVisibleNumberPerFrame = 50;

    /// <summary>By id. An entry of the queue or of the invisible that is not here is stale, also if its id has come back since.</summary>
    private readonly Dictionary<long, LandObjDataBase> m_wanted = [];
    private readonly Queue<LandObjDataBase> m_waiting = [];
    private readonly HashSet<LandObjDataBase> m_queued = [];
    private readonly List<LandObjDataBase> m_invisible = [];

    public void Add(LandObjDataBase data)
    {
        if (IsWanted(data))
            return;

        m_wanted[data.objectId] = data;
        Enqueue(data);
    }

    public void Remove(long objectId) => m_wanted.Remove(objectId);

    public void Work()
    {
        if (m_waiting.Count == 0)
            MergeInvisibleMapObjects();

        var (loads, checks) = (m_addMapModelNumPerFrame, m_checkMapModelVisibleNumberPerFrame);
        while (loads > 0 && checks > 0 && m_waiting.TryDequeue(out var data))
        {
            m_queued.Remove(data);
            if (!IsWanted(data))
                continue;

            // A lost link during the guide removes entities without a word.
            var isDone = data.LoadStatus is LandObjLoadStatus.Loaded or LandObjLoadStatus.Removed;
            checks -= isDone ? 0 : 1;
            if (isDone || settle(data))
            {
                m_wanted.Remove(data.objectId);
                loads--;
            }
            else
            {
                m_invisible.Add(data);
            }
        }
    }

    public void MergeInvisibleMapObjects()
    {
        foreach (var data in m_invisible)
        {
            if (IsWanted(data))
                Enqueue(data);
        }

        m_invisible.Clear();
    }

    public void ClearMapObjectData()
    {
        m_wanted.Clear();
        m_waiting.Clear();
        m_queued.Clear();
        m_invisible.Clear();
    }

    private bool IsWanted(LandObjDataBase data) => m_wanted.GetValueOrDefault(data.objectId) == data;

    private void Enqueue(LandObjDataBase data)
    {
        if (m_queued.Add(data))
            m_waiting.Enqueue(data);
    }
}
