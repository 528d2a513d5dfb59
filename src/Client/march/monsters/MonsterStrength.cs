namespace Client;

/// <summary>The heroes of a monster, and what is left of each of its arms.</summary>
internal sealed class MonsterStrength
{
    private readonly OrderedDictionary<(int Category, int Type), (int Count, int Full)> m_squareInfo = [];

    public List<int> Heroes { get; } = [];

    public IEnumerable<int> Arms =>
        m_squareInfo.Keys.Select(kind => kind.Category).Where(category => category != MatrixRow.Heroes).Distinct();

    public void Clear()
    {
        m_squareInfo.Clear();
        Heroes.Clear();
    }

    /// <summary>
    /// A round of battle names only the survivors, as if that were all: the full strength is the most that was ever told.
    /// </summary>
    public void Read(string des)
    {
        foreach (var (category, row) in FormationText.Read(des).Sections)
        {
            foreach (var (type, count, full, _) in FormationText.Entries(row))
            {
                m_squareInfo[(category, type)] = (count, Math.Max(full, m_squareInfo.GetValueOrDefault((category, type)).Full));
                if (category == MatrixRow.Heroes && !Heroes.Contains(type))
                    Heroes.Add(type);
            }
        }
    }

    /// <summary>How many of an arm's places are still taken.</summary>
    public int Standing(int category, int places)
    {
        var kinds = m_squareInfo.Where(kind => kind.Key.Category == category).Select(kind => kind.Value).ToList();
        var full = kinds.Sum(kind => (long)kind.Full);
        return full == 0 ? 0 : (int)MathF.Ceiling(kinds.Sum(kind => (long)kind.Count) / (float)full * places);
    }
}
