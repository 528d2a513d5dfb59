namespace Client;

/// <summary>The entities that have some kinds of components and lack others.</summary>
public sealed class EcsFilter(EcsWorld world, ulong with, ulong without = 0)
{
    private int[] m_ids = [];

    /// <summary>
    /// Those that match now, by id. What a pass over them changes counts from the next pass on, and they stay readable until then.
    /// </summary>
    public ReadOnlySpan<int> Pass()
    {
        var kinds = world.Kinds;
        if (m_ids.Length < kinds.Length)
            Array.Resize(ref m_ids, kinds.Length * 2);

        var count = 0;
        for (var id = 0; id < kinds.Length; id++)
        {
            if ((kinds[id] & (with | without)) == with)
                m_ids[count++] = id;
        }

        return m_ids.AsSpan(0, count);
    }
}
