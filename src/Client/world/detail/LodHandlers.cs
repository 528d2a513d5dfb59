namespace Client;

/// <summary>A set of handlers, some tied to objects. Handlers may come and go while it runs.</summary>
internal sealed class LodHandlers
{
    private readonly Dictionary<Action, Entry> m_byHandler = [];
    private readonly List<Entry> m_entries = [];
    private int m_depth;

    public void Add(Action handler, SceneObject? tiedTo)
    {
        if (m_byHandler.ContainsKey(handler))
            return;

        DropRemoved();
        m_entries.Add(m_byHandler[handler] = new Entry(handler, tiedTo));
    }

    public void Remove(Action handler)
    {
        if (m_byHandler.Remove(handler, out var entry))
            entry.IsRemoved = true;
    }

    /// <param name="view">The ground in view, as x and z.</param>
    /// <param name="onlyReturned">Runs only those whose object has just come back into view.</param>
    public void Run(Rect view, bool onlyReturned)
    {
        DropRemoved();
        m_depth++;
        try
        {
            for (int i = 0, count = m_entries.Count; i < count; i++)
            {
                var entry = m_entries[i];
                if (entry.IsRemoved)
                    continue;

                var wasAway = entry.IsAway;
                entry.IsAway = entry.TiedTo != null && !Holds(view, entry.TiedTo.Position);
                if (!entry.IsAway && (wasAway || !onlyReturned))
                    entry.Handler();
            }
        }
        finally
        {
            m_depth--;
        }
    }

    private static bool Holds(Rect view, Vector3 at) =>
        at.X > view.X && at.X < view.X + view.Width && at.Z > view.Y && at.Z < view.Y + view.Height;

    /// <summary>In batches, so that thousands can leave in one frame.</summary>
    private void DropRemoved()
    {
        if (m_depth == 0 && m_entries.Count > 2 * m_byHandler.Count)
            m_entries.RemoveAll(static entry => entry.IsRemoved);
    }

    private sealed class Entry(Action handler, SceneObject? tiedTo)
    {
        public readonly Action Handler = handler;
        public readonly SceneObject? TiedTo = tiedTo;
        public bool IsAway, IsRemoved;
    }
}
