namespace Client;

/// <summary>
/// The places of figures within their block, x to the side and z ahead: on a grid for marches, or on the cells of an uneven area for
/// barbarians whose template gives them none.
/// </summary>
public sealed class MatrixPositionProvider
{
    /// <summary>Width for each unit of depth.</summary>
    private const float Aspect = 0.8f;
    private const int FarLevel = 2;

    public ENMU_FORMATION_TYPE m_square_type;

    private readonly List<RectPosition> m_unused = [];
    private List<RectPosition> m_cells = [];
    private float m_area, m_width, m_height, m_hero_height;
    private int m_rowNum, m_org_max_num, m_max_num, m_cur_lod_level = -1;
    private bool m_isAtk;

    private static TroopConfig Config => TroopConfig.GetInstance();

    /// <summary>Zero for heroes, whom their block places. A rally has the measures of a march.</summary>
    public Vector3 GetUnitPosition(int subRow, int innerRow, int innerRows, int column, int columns, int category)
    {
        const ENMU_FORMATION_TYPE March = ENMU_FORMATION_TYPE.COMMON;
        if (m_square_type is not (March or ENMU_FORMATION_TYPE.RALLY) || category == MatrixRow.Heroes)
            return Vector3.Zero;

        var (apart, depth) = (Config.ReadUnitRowWidthByCategory(category, March) / MatrixRowInfo.FiguresInRow(category, March),
            RowDepth(category, March));
        return new Vector3(Centred(column, columns) * apart, 0, depth * (subRow + (Centred(innerRow, innerRows) / innerRows)));

        static float Centred(int place, int count) => place - ((count - 1) / 2f);
    }

    public Vector3 GetUnitPosition(Vector3 near) => m_square_type == ENMU_FORMATION_TYPE.BARBARIAN ? FetchPos(near) : Vector3.Zero;

    public Vector3 GetUnitPosition(int category) => m_square_type == ENMU_FORMATION_TYPE.BARBARIAN ? FetchPos(category) : Vector3.Zero;

    public static float RowDepth(int category, ENMU_FORMATION_TYPE type) =>
        Config.ReadUnitRowForwardSpacingByCategory(category, type) + Config.ReadUnitRowBackwardSpacingByCategory(category, type);

    public float GetWidth() => m_width;

    public float GetHeight() => m_height;

    public void Reset()
    {
        m_unused.Clear();
        m_cells.Clear();
        (m_rowNum, m_org_max_num, m_max_num, m_area, m_width, m_height) = (0, 0, 0, 0, 0, 0);
    }

    public void AddArea(float area)
    {
        m_height = MathF.Sqrt((m_area += area) / Aspect);
        m_width = Aspect * m_height;
    }

    public void AddRowNum(int cells) => m_rowNum += cells;

    /// <summary>So many more cells from afar.</summary>
    public void AddNum(int cells)
    {
        m_org_max_num += cells;
        CalcLodMaxNum();
    }

    public void CalcLodMaxNum() =>
        m_max_num = m_cur_lod_level == FarLevel ? m_org_max_num : m_rowNum + MatrixRowInfo.GetLodXRowNumber(m_cur_lod_level, m_org_max_num);

    public void SetLodLevel(int level)
    {
        m_cur_lod_level = level;
        CalcLodMaxNum();
    }

    public void LodChanged(int level)
    {
        SetLodLevel(level);
        UpdateSquareMap();
    }

    /// <summary>Cuts the area anew; all cells are free again.</summary>
    public void UpdateSquareMap()
    {
        if (m_max_num < 1)
            return;

        var side = MathF.Sqrt(m_area / m_max_num / 2);
        m_cells = RectPosition.BlockRect(new Vector2(m_width, m_height), new Vector2(side, 2 * side), m_max_num);
        m_unused.Clear();
        m_unused.AddRange(m_cells);
    }

    /// <summary>Somewhere in the nearest free cell.</summary>
    public Vector3 FetchPos(Vector3 near) =>
        Take(m_unused.MinBy(cell => Vector3.Distance(cell.m_pos, near)), aside: 0.25f, Dice.Range(-0.1f, 0.1f));

    /// <summary>Somewhere in any free cell; riders get the largest.</summary>
    public Vector3 FetchPos(int category)
    {
        var rides = category == (int)ENUM_FORMATION_CATEGORY.Cavalry;
        var cell = m_unused.ElementAtOrDefault(rides ? 0 : Dice.Range(0, m_unused.Count));
        return Take(cell, aside: 0.15f, Dice.Range(0, 0.1f) * (rides ? -1 : 1));
    }

    /// <summary>In a fight the area reaches forward over the heroes' row.</summary>
    public void SetAtkState(bool isAtk)
    {
        var depth = isAtk ? RowDepth(MatrixRow.Heroes, m_square_type) : 0;
        if (isAtk != m_isAtk)
            m_height += depth - m_hero_height;
        (m_hero_height, m_isAtk) = (depth, isAtk);
    }

    /// <summary>With none left, the largest cell serves again.</summary>
    private Vector3 Take(RectPosition? free, float aside, float ahead)
    {
        if ((free ?? m_cells.FirstOrDefault()) is not { } cell)
            return Vector3.Zero;

        m_unused.Remove(cell);
        var x = m_isAtk && cell.m_fixX != 0 ? cell.m_fixX : Dice.Range(-aside, aside) * cell.Size.X;
        return cell.m_pos + new Vector3(x, 0, (ahead * cell.Size.Y) + m_hero_height);
    }
}
