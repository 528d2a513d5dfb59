namespace Client;

/// <summary>How many of each kind of free soldier go with a new march.</summary>
public sealed class SoldierChoice
{
    /// <summary>In the order in which they are listed and taken.</summary>
    public List<SoldiersData> Free { get; private set; } = [];

    /// <summary>By kind. An entry may be 0.</summary>
    public OrderedDictionary<int, int> Counts { get; } = [];

    public int Limit { get; set; }

    /// <summary>The weight of what lies at the resource point; 0 for any other target.</summary>
    public long LoadAtTarget { get; set; }

    /// <summary>The heroes' factor on what a soldier carries.</summary>
    public float LoadFactor { get; set; } = 1;

    public long Total => Counts.Values.Sum(count => (long)count);

    /// <summary>Whether no more can go.</summary>
    public bool IsFilledUp => Total >= Math.Min(Limit, Free.Sum(kind => (long)kind.Number));

    /// <summary>Whether no more would be of use: the march is full, has everybody, or just carries what lies there.</summary>
    public bool IsAtMaximum => Total >= Limit || (LoadAtTarget > 0 ? Carriers() : Everybody())
        .All(wanted => Counts.GetValueOrDefault(wanted.Id) == wanted.Count);

    /// <summary>
    /// Gatherers keep the order in which they are offered; all others stand by rank. Of a kind that shrinks, as under attack, what is left
    /// stays chosen.
    /// </summary>
    public void Offer(List<SoldiersData> free)
    {
        Free = LoadAtTarget > 0 ? free : ByRank(free);
        foreach (var (id, count) in Counts.ToList())
            Counts[id] = Math.Min(count, Find(id)?.Number ?? 0);
    }

    /// <summary>Just enough to empty the resource point, or else as many as can go.</summary>
    public void Suggest()
    {
        if (LoadAtTarget > 0)
            TakeUpToLimit(Carriers().TakeWhile(wanted => wanted.Count > 0));
        else
            FillUp();
    }

    /// <summary>As many as can go, the highest ranks first.</summary>
    public void FillUp()
    {
        Free = ByRank(Free);
        TakeUpToLimit(Everybody());
    }

    /// <summary>Chooses so many of a kind, as far as there is room for them, and tells that room.</summary>
    public int Set(int id, int count)
    {
        var room = (int)Math.Max(0, Limit + Counts.GetValueOrDefault(id) - Total);
        Counts[id] = Math.Clamp(count, 0, room);
        return room;
    }

    /// <summary>Takes a stored composition, whatever the limit, and tells the kinds of which too few are free.</summary>
    public List<SoldiersData> Take(IEnumerable<(int Id, long Count)> stored)
    {
        var scarce = new List<SoldiersData>();
        Counts.Clear();
        foreach (var (id, count) in stored)
        {
            if (Find(id) is not { } kind)
                continue;

            Counts[id] = (int)Math.Min(count, kind.Number);
            if (kind.Number < count)
                scarce.Add(kind);
        }

        return scarce;
    }

    public List<FormationUnit> Units() =>
    [
        .. Counts.Where(chosen => chosen.Value >= 1).Select(chosen => new FormationUnit
        {
            unitId = chosen.Key,
            unitserverId = chosen.Key,
            unitCount = chosen.Value,
            unitMaxCount = Find(chosen.Key)?.Number ?? 0,
            unitType = Find(chosen.Key)?.ArmysCfg?.type ?? 0,
            unitLevel = Find(chosen.Key)?.ArmysCfg?.rank ?? 0,
        }),
    ];

    private static List<SoldiersData> ByRank(List<SoldiersData> kinds) => [.. kinds.OrderByDescending(kind => kind.ArmysCfg?.rank)];

    private SoldiersData? Find(int id) => Free.Find(kind => kind.Id == id);

    private IEnumerable<(int Id, int Count)> Everybody() => Free.Select(kind => (kind.Id, kind.Number));

    private IEnumerable<(int Id, int Count)> Carriers()
    {
        var left = LoadAtTarget;
        foreach (var kind in Free)
        {
            var ofOne = LoadFactor * (kind.ArmysCfg?.capacity ?? 0);
            var count = left > 0 ? (int)Math.Min(MathF.Ceiling(left / ofOne), (double)kind.Number) : 0;
            left -= (long)MathF.Floor(ofOne * count);
            yield return (kind.Id, count);
        }
    }

    private void TakeUpToLimit(IEnumerable<(int Id, int Count)> wanted)
    {
        Counts.Clear();
        foreach (var (id, count) in wanted)
        {
            if (Set(id, count) < count)
                return;
        }
    }
}
