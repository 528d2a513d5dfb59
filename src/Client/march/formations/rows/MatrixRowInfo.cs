namespace Client;

/// <summary>
/// The soldiers of one block, and the figures that stand for them: how many of each kind, in which rows and in which order.
/// </summary>
public sealed class MatrixRowInfo
{
    private readonly OrderedDictionary<int, (int Count, int Priority)> m_kinds = [];
    private readonly ENMU_FORMATION_TYPE m_formation_type;

    /// <summary>A kind for each figure of each row. Once it is drawn up it only shrinks, so that no survivor changes its place.</summary>
    private List<List<int>> m_last_unit_map = [];

    public MatrixRowInfo(string units, int rows, int category, ENMU_FORMATION_TYPE type)
    {
        (orgRowNumber, curRowNumber, rowCategory, m_formation_type) = (rows, rows, category, type);
        if (type != ENMU_FORMATION_TYPE.BARBARIAN)
            UpdateUnitNumber(units, keepLastUnitMap: false);
    }

    public int rowCategory { get; }

    /// <summary>The rows that the formation has allotted to it.</summary>
    public int orgRowNumber { get; set; }

    public int curRowNumber { get; set; }

    private long Soldiers => m_kinds.Values.Sum(kind => (long)kind.Count);

    private int Figures => GetDisplayUnitNumberByUnitCount(Soldiers, rowCategory, m_formation_type);

    private int Budget => Math.Min(FiguresInRow(rowCategory, m_formation_type) * curRowNumber, Figures);

    public static int FiguresInRow(int category, ENMU_FORMATION_TYPE type) =>
        Math.Max(1, TroopConfig.GetInstance().ReadUnitDisplayNumberInRow(category, type));

    public static int GetDisplayUnitNumberByUnitCount(long soldiers, int category, ENMU_FORMATION_TYPE type) =>
        TroopConfig.GetInstance().ReadUnitDisplayNumberByUnitSum(category, soldiers, type);

    public static int GetDisplayUnitNumberByString(string units, int category, ENMU_FORMATION_TYPE type) =>
        GetDisplayUnitNumberByUnitCount(FormationText.Entries(units).Sum(kind => (long)kind.Count), category, type);

    public static int GetRawRowNumberByUnitNumber(int figures, int category, ENMU_FORMATION_TYPE type) =>
        (int)MathF.Ceiling((float)figures / FiguresInRow(category, type));

    public static int GetLodXRowNumber(int lod, int farRows) => (Troop.HiddenLevel - lod) * farRows;

    public static int GetLodXUnitNumber(int lod, int farFigures) => lod == 2 ? farFigures : GetLodXRowNumber(lod, farFigures) + 1;

    /// <param name="units">The row text.</param>
    /// <param name="keepLastUnitMap">Whether figures are only taken away, from the last, or all are drawn up anew.</param>
    /// <returns>Whether the number of its rows has changed.</returns>
    public bool UpdateUnitNumber(string units, bool keepLastUnitMap)
    {
        m_kinds.Clear();
        foreach (var kind in FormationText.Entries(units))
            m_kinds[kind.Type] = (kind.Count, kind.Priority);
        if (keepLastUnitMap)
            DropSurplus();
        else
            m_last_unit_map.Clear();

        var before = curRowNumber;
        var needed = keepLastUnitMap ? m_last_unit_map.Count : GetRawRowNumberByUnitNumber(Figures, rowCategory, m_formation_type);
        return (curRowNumber = Math.Min(orgRowNumber, needed)) != before;
    }

    /// <summary>A copy, which the caller may change.</summary>
    public List<List<int>> GetDisplayUnitMap()
    {
        if (m_last_unit_map.Count == 0)
            m_last_unit_map = DrawUp();
        return m_last_unit_map.ConvertAll(row => new List<int>(row));
    }

    public int GetDisplayUnitNum() => GetDisplayUnitMap().Sum(row => row.Count);

    public int GetUnitPriority(int type) => m_kinds.TryGetValue(type, out var kind) ? kind.Priority : 1;

    private int TargetOf(int type) =>
        Soldiers > 0 && m_kinds.TryGetValue(type, out var kind) ? Mathf.RoundToInt(kind.Count / (float)Soldiers * Budget) : 0;

    private void DropSurplus()
    {
        var room = m_kinds.Keys.ToDictionary(type => type, TargetOf);
        foreach (var row in m_last_unit_map)
            row.RemoveAll(type => !room.ContainsKey(type) || --room[type] < 0);
        m_last_unit_map.RemoveAll(row => row.Count == 0);
    }

    private List<List<int>> DrawUp()
    {
        List<int> figures = [.. Shares().SelectMany(kind => Enumerable.Repeat(kind.Key, kind.Value)).OrderBy(_ => Dice.Value)];
        var rows = GetRawRowNumberByUnitNumber(figures.Count, rowCategory, m_formation_type);
        var size = rows == 0 ? 0 : Mathf.RoundToInt((float)figures.Count / rows);
        return [.. Enumerable.Range(0, rows).Select(row => figures.Skip(row * size).Take(row < rows - 1 ? size : figures.Count).ToList())];
    }

    /// <summary>The figures of each kind. The best kind, which has the highest id, is always seen.</summary>
    private OrderedDictionary<int, int> Shares()
    {
        var (shares, left) = (new OrderedDictionary<int, int>(), Budget);
        foreach (var type in m_kinds.Keys.OrderByDescending(TargetOf))
            left -= shares[type] = left <= 0 ? 0 : TargetOf(type) is >= 1 and var target && target <= left ? target : 1;
        if (shares.Count > 0 && shares[shares.Keys.Max()] == 0 && shares.GetAt(0) is { Value: > 0 } largest)
            (shares[largest.Key], shares[shares.Keys.Max()]) = (largest.Value - 1, 1);
        return shares;
    }
}
