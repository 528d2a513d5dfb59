/*
 * New ids wait in a list of their own until the next walk, so a visit may add ids without
 * disturbing the list being walked.
 */
namespace Client;

/// <summary>Visits ids in turn, round and round, a few in each frame.</summary>
internal sealed class RefreshQueue
{
    public const int DoCountPerUpdate = 40;

    private readonly List<long> m_waiting = [], m_ids = [];
    private readonly HashSet<long> m_known = [];
    private int m_next;

    public void Add(long id)
    {
        if (m_known.Add(id))
            m_waiting.Add(id);
    }

    /// <param name="visit">False drops the id.</param>
    public void Walk(Func<long, bool> visit)
    {
        m_ids.AddRange(m_waiting);
        m_waiting.Clear();
        var index = m_next < m_ids.Count ? m_next : 0;
        m_next = Math.Min(m_ids.Count, index + DoCountPerUpdate);
        // A dropped id lets its successor slide into the same index. With 100 ids and 3 dropped,
        // 43 are visited and the next walk starts at 40.
        while (index < Math.Min(m_next, m_ids.Count))
        {
            if (visit(m_ids[index]))
            {
                index++;
                continue;
            }

            m_known.Remove(m_ids[index]);
            m_ids.RemoveAt(index);
        }
    }
}
