/*
 * Collects the rows of the formation tables as they are read, one list per group, for TroopConfig
 * to copy into its arrays. The Init methods append through Add, and the Get methods hand the lists
 * out. To reload, call Clear, add the rows again and then run TroopConfig.InitSquareData_S, since
 * its measures do not follow changes made here. The two row limits are different: Troop reads them
 * directly when it builds a formation.
 */
namespace Client;

/// <summary>The rows of the formation tables, by group and in client units.</summary>
public sealed class TroopData : TSingleton<TroopData>
{
    /// <summary>
    /// The group is the formation type, from 0.
    /// </summary>
    private readonly Dictionary<int, List<FormationData>> m_rowData = [];
    private readonly Dictionary<int, List<FormationData>> m_rowWidthData = [];
    private readonly Dictionary<int, List<FormationData>> m_forwardSpacingData = [];
    private readonly Dictionary<int, List<FormationData>> m_backwardSpacingData = [];
    private readonly Dictionary<int, List<DatabyNumberbySum>> m_numberBySumData = [];
    /// <summary>
    /// Groups count from 1 here, so formation type 0 finds its offsets in group 1.
    /// </summary>
    private readonly Dictionary<int, List<SquareOffset>> m_squareOffsets = [];
    private readonly Dictionary<int, Square_Prefab> m_prefabs = [];

    /// <summary>
    /// The most rows that a formation other than a rally may have, shared among its blocks. Clear
    /// leaves both limits as they are.
    /// </summary>
    public int maxCommonTroopRow { get; private set; }

    public int maxRallyTroopRow { get; private set; }

    public void InitCfgRowData(int group, int type, int num) => Add(m_rowData, group, new(type, num: num));

    /// <summary>
    /// Sets the limits and adds no row, unlike the overload with three numbers. The rally's limit
    /// comes first, and swapped arguments would still compile.
    /// </summary>
    public void InitCfgRowData(int rallyRows, int commonRows) => (maxRallyTroopRow, maxCommonTroopRow) = (rallyRows, commonRows);

    public void InitCfgRowWidthData(int group, int type, float width) => Add(m_rowWidthData, group, new(type, numRowWidth: width));

    public void InitCfgForwardSpacingData(int group, int type, float spacing) =>
        Add(m_forwardSpacingData, group, new(type, spacing: spacing));

    public void InitCfgBackwardSpacingData(int group, int type, float spacing) =>
        Add(m_backwardSpacingData, group, new(type, spacing: spacing));

    /// <summary>
    /// The type is the hero's slot, from 1, and not a block category.
    /// </summary>
    public void InitSquareOffset(int group, int type, float x, float z) => Add(m_squareOffsets, group, new(type, x, z));

    /// <summary>
    /// The low end belongs to the range and the upper end does not. TroopConfig reads a rangeMax
    /// below 1 as no upper end.
    /// </summary>
    public void InitNumberBySumData(int group, int type, int range, int rangeMax, int num) =>
        Add(m_numberBySumData, group, new(type, range, rangeMax, num));

    /// <summary>The first template of an id stays.</summary>
    public void InitPrefabs(Square_Prefab prefab) => m_prefabs.TryAdd(prefab.id, prefab);

    /// <summary>
    /// True once the group has a row, because Add creates a list only when it has something to put
    /// in it.
    /// </summary>
    public bool IsHaveListData(int group) => m_rowData.ContainsKey(group);

    public bool IsHaveListRow_Width(int group) => m_rowWidthData.ContainsKey(group);

    public bool IsHaveGetListForwardSpacingData(int group) => m_forwardSpacingData.ContainsKey(group);

    public bool IsHaveGetListBackward_spacingData(int group) => m_backwardSpacingData.ContainsKey(group);

    public bool IsHaveGetListDatabyNumberbyData(int group) => m_numberBySumData.ContainsKey(group);

    /// <summary>
    /// Null when the group has no rows. Otherwise this is the stored list itself, so later rows
    /// show up in it and a caller's changes would be kept.
    /// </summary>
    public List<FormationData>? GetListData(int group) => m_rowData.GetValueOrDefault(group);

    public List<FormationData>? GetListRow_Width(int group) => m_rowWidthData.GetValueOrDefault(group);

    public List<FormationData>? GetListForwardSpacingData(int group) => m_forwardSpacingData.GetValueOrDefault(group);

    public List<FormationData>? GetListBackward_spacingData(int group) => m_backwardSpacingData.GetValueOrDefault(group);

    public List<DatabyNumberbySum>? GetListDatabyNumberbyData(int group) => m_numberBySumData.GetValueOrDefault(group);

    /// <summary>
    /// Gives an empty list instead of null for a missing group; that list is not stored, so rows
    /// added to it are lost.
    /// </summary>
    public List<SquareOffset> GetSquareOffsets(int group) => m_squareOffsets.GetValueOrDefault(group) ?? [];

    public IReadOnlyDictionary<int, Square_Prefab> GetUnitPrefabName() => m_prefabs;

    /// <summary>The templates stay.</summary>
    public void Clear()
    {
        // Drops the lists without emptying them, so one that was handed out before keeps its rows.
        m_rowData.Clear();
        m_rowWidthData.Clear();
        m_forwardSpacingData.Clear();
        m_backwardSpacingData.Clear();
        m_numberBySumData.Clear();
        m_squareOffsets.Clear();
    }

    private static void Add<T>(Dictionary<int, List<T>> groups, int group, T row)
    {
        // Rows are not checked for duplicates. Both stay in the list, and TroopConfig decides
        // which counts.
        if (!groups.TryGetValue(group, out var rows))
            groups[group] = rows = [];
        rows.Add(row);
    }

    /// <summary>
    /// Serves four tables, each of which fills one measure and leaves the others at 0.
    /// </summary>
    public sealed record FormationData(int type, int num = 0, float numRowWidth = 0, float spacing = 0);

    public sealed record DatabyNumberbySum(int type, int range, int rangeMax, int num);

    public sealed record SquareOffset(int type, float x_offset, float z_offset);

    public sealed record Square_Prefab(int id, string name);
}
