/*
 * Holds the measures by which formations are laid out, in arrays indexed by formation type and
 * block category, and the template name of each unit id. InitSquareData_S copies the rows of
 * TroopData into the arrays, so it has to run after those tables are filled and again whenever
 * they change. InitUnitPrefabDict_S fills the names separately, from the text that SquareHelper
 * joins. The Read methods then look values up in the one shared instance; a type or category
 * outside the arrays throws.
 */
using static Client.ENUM_FORMATION_CATEGORY;

namespace Client;

/// <summary>The measures of formations, by type and block. What no table row fills is 0.</summary>
public sealed class TroopConfig
{
    /// <summary>
    /// Types 0 to 3, which are also the group numbers asked of TroopData.
    /// </summary>
    private const int FormationTypes = 4;
    private const int HeroSlots = 3;

    private static readonly TroopConfig s_instance = new();

    private readonly NodeData[,] m_blocks = new NodeData[FormationTypes, (int)NUMBER];
    /// <summary>
    /// X is the sideways offset and Y holds the offset along z.
    /// </summary>
    private readonly Vector2[,] m_heroOffsets = new Vector2[FormationTypes, HeroSlots];
    private readonly Dictionary<int, string> m_unit_prefab_dict = [];

    public static TroopConfig GetInstance() => s_instance;

    /// <summary>Takes the measures from <see cref="TroopData"/>. Of two rows for one block the later holds.</summary>
    public static void InitSquareData_S() => s_instance.InitSquareData(TroopData.Instance);

    /// <param name="models">Entries of an id and a template name. The first of an id holds.</param>
    public static void InitUnitPrefabDict_S(string models)
    {
        s_instance.m_unit_prefab_dict.Clear();
        foreach (var entry in models.Split(Common.DATA_DELIMITER_LEVEL_1, StringSplitOptions.RemoveEmptyEntries))
        {
            // An entry needs exactly two non-empty parts and a whole number as its id; others are
            // skipped without a message.
            if (entry.Split(Common.DATA_DELIMITER_LEVEL_0, StringSplitOptions.RemoveEmptyEntries) is [var key, var name]
                && int.TryParse(key, out var id))
                s_instance.m_unit_prefab_dict.TryAdd(id, name);
        }
    }

    /// <summary>
    /// An unknown id gives an empty name, not null.
    /// </summary>
    public string ReadUnitPrefabPathByType(int unitType) => m_unit_prefab_dict.GetValueOrDefault(unitType, "");

    public float ReadUnitRowForwardSpacingByCategory(int category, ENMU_FORMATION_TYPE type) =>
        m_blocks[(int)type, category].m_foward_spacing;

    public float ReadUnitRowBackwardSpacingByCategory(int category, ENMU_FORMATION_TYPE type) =>
        m_blocks[(int)type, category].m_backward_spacing;

    public float ReadUnitRowWidthByCategory(int category, ENMU_FORMATION_TYPE type) => m_blocks[(int)type, category].m_row_width;

    /// <summary>
    /// Takes a unit type, unlike its neighbours, and finds the category through CategoryOf.
    /// </summary>
    public int ReadUnitDisplayNumberInRow(int unitType, ENMU_FORMATION_TYPE type) =>
        m_blocks[(int)type, (int)CategoryOf(unitType)].m_max_number_in_row;

    /// <summary>How many figures stand for so many soldiers.</summary>
    public int ReadUnitDisplayNumberByUnitSum(int category, long soldiers, ENMU_FORMATION_TYPE type)
    {
        // The first matching range wins, with its low end included and its upper end not: given 0
        // to 100 and 100 to 500, 100 soldiers fall in the second. A block without ranges, or a
        // number outside them, gives 0 figures.
        foreach (var range in m_blocks[(int)type, category].m_number_by_sum_array ?? [])
        {
            if (range.m_low_end <= soldiers && soldiers < range.m_up_end)
                return range.number;
        }

        return 0;
    }

    /// <summary>
    /// Heroes keep 1 at each band, while arms get 3 at band 0, 2 at band 1 and 1 at band 2.
    /// </summary>
    public int ReadUnitLodMultiplier(int category, int band) => category == (int)ENUM_FORMATION_CATEGORY.Hero ? 1 : 3 - band;

    public int ReadUnitLodAddend(int category, int band) => category == (int)ENUM_FORMATION_CATEGORY.Hero ? 0 : 1;

    /// <param name="slot">From 1.</param>
    /// <param name="type">The formation's.</param>
    public float ReadHeroXOffset(int slot, ENMU_FORMATION_TYPE type) => m_heroOffsets[(int)type, slot - 1].X;

    /// <inheritdoc cref="ReadHeroXOffset"/>
    public float ReadHeroZOffset(int slot, ENMU_FORMATION_TYPE type) => m_heroOffsets[(int)type, slot - 1].Y;

    /// <summary>
    /// Types 1 to 20 go round the four categories that start at Infantry, so 1 and 5 are both
    /// Infantry and 7 is Infantry + 2. This relies on those enum values being consecutive. Types
    /// not listed count as Hero.
    /// </summary>
    private static ENUM_FORMATION_CATEGORY CategoryOf(int unitType) => unitType switch
    {
        0 or 101 or 102 or 105 or 106 or 113 or 114 => Infantry,
        >= 1 and <= 20 => Infantry + ((unitType - 1) % 4),
        103 or 104 or 111 or 112 or 115 or 116 => Archery,
        >= 107 and <= 110 => Cavalry,
        _ => ENUM_FORMATION_CATEGORY.Hero,
    };

    private void InitSquareData(TroopData tables)
    {
        // Cleared first, so that a measure whose row has gone reads as 0 and not as its former
        // value.
        Array.Clear(m_blocks);
        Array.Clear(m_heroOffsets);
        for (var type = 0; type < FormationTypes; type++)
        {
            foreach (var row in tables.GetListData(type) ?? [])
                m_blocks[type, row.type].m_max_number_in_row = row.num;
            foreach (var row in tables.GetListRow_Width(type) ?? [])
                m_blocks[type, row.type].m_row_width = row.numRowWidth;
            foreach (var row in tables.GetListForwardSpacingData(type) ?? [])
                m_blocks[type, row.type].m_foward_spacing = row.spacing;
            foreach (var row in tables.GetListBackward_spacingData(type) ?? [])
                m_blocks[type, row.type].m_backward_spacing = row.spacing;
            // Here the rows of one block add up to a list instead of replacing each other, and
            // they keep table order, which decides between overlapping ranges.
            foreach (var rows in (tables.GetListDatabyNumberbyData(type) ?? []).GroupBy(row => row.type))
            {
                // An upper end below 1 means that the range is open, so it becomes the largest
                // int.
                m_blocks[type, rows.Key].m_number_by_sum_array =
                    [.. rows.Select(row => new NodeNumberData(row.range, row.rangeMax < 1 ? int.MaxValue : row.rangeMax, row.num))];
            }

            // This one table counts its groups from 1.
            foreach (var row in tables.GetSquareOffsets(type + 1))
                m_heroOffsets[type, row.type - 1] = new Vector2(row.x_offset, row.z_offset);
        }
    }

    private readonly record struct NodeNumberData(int m_low_end, int m_up_end, int number);

    /// <summary>
    /// A struct, so that each array element exists with zeros from the start and its fields can be
    /// set in place.
    /// </summary>
    private struct NodeData
    {
        public int m_max_number_in_row;
        public float m_foward_spacing;
        public float m_backward_spacing;
        public float m_row_width;
        public NodeNumberData[]? m_number_by_sum_array;
    }
}
