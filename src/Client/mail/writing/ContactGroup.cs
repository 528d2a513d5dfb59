namespace Client;

/// <summary>People under one heading, of whom some are chosen.</summary>
internal sealed class ContactGroup(string title, IEnumerable<WriteMailReceiverInfo> people)
{
    private readonly HashSet<WriteMailReceiverInfo> m_chosen = [];

    public string Title => title;

    public IReadOnlyList<WriteMailReceiverInfo> People { get; } = [.. people];

    /// <summary>The heading's own tick. It follows no changes to single people.</summary>
    public bool IsTicked { get; private set; }

    public IEnumerable<WriteMailReceiverInfo> Chosen => People.Where(m_chosen.Contains);

    public bool IsChosen(WriteMailReceiverInfo person) => m_chosen.Contains(person);

    public void Toggle(WriteMailReceiverInfo person)
    {
        if (!m_chosen.Remove(person))
            m_chosen.Add(person);
    }

    public void ToggleAll()
    {
        IsTicked = !IsTicked;
        m_chosen.Clear();
        if (IsTicked)
            m_chosen.UnionWith(People);
    }
}
