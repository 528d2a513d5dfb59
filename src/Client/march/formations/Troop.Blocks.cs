/*
 * Builds, refreshes and tears down the blocks of figures that make up a formation, from the text
 * that SquareHelper writes. InitFormation clears the old blocks through Begin, shares out the rows
 * with AllotRows and asks LoadRow for one block per section; PlaceRows runs once the last has
 * answered. Barbarians take another path and use the rows that stand in their Monster template.
 * SetFormationInfo only updates counts in blocks that exist, while ReInitRowFormation and
 * SwitchShowMode can build them anew. Blocks arrive through callbacks, so m_load tells a current
 * request from an outdated one.
 */
namespace Client;

// Which blocks a formation has, and where they stand.
public sealed partial class Troop
{
    private const string RowTemplate = "row";

    /// <summary>By category, from front to back. Those of barbarians go by their numbers in the template.</summary>
    private readonly OrderedDictionary<int, MatrixRow> m_row_dict = [];
    /// <summary>
    /// Shared by the loaded blocks, so it is reset both when they are destroyed and before their
    /// counts are updated.
    /// </summary>
    private readonly MatrixPositionProvider m_square_position_provider = new();
    /// <summary>
    /// Stands for the current round of loading. DestroyRows marks it and puts a new one in its
    /// place, so a callback must keep the object it started with instead of reading this field.
    /// </summary>
    private AddressAssetInstance m_load = new();

    public IEnumerable<MatrixRow> Rows => m_row_dict.Values;

    /// <summary>
    /// The front block whatever its category, so a formation without heroes gives an arm here; null
    /// while no block has arrived.
    /// </summary>
    private MatrixRow? HeroBlock => m_row_dict.Count > 0 ? m_row_dict.GetAt(0).Value : null;

    private bool IsBarbarian => m_formation_type == ENMU_FORMATION_TYPE.BARBARIAN;

    public override void InitFormation(string des, Color color)
    {
        var text = Begin(des, color);
        if (IsBarbarian)
        {
            InitFormationBarbarian(des);
            return;
        }

        var budget = text.Type == ENMU_FORMATION_TYPE.RALLY ? TroopData.Instance.maxRallyTroopRow : TroopData.Instance.maxCommonTroopRow;
        // Begin has already removed the old blocks, so a text with too many sections leaves
        // nothing drawn. Until TroopData has been given its limits both are 0, and a single
        // section is too many.
        if (text.Sections.Length > budget)
        {
            Log.Error("Formation : max_row_number must be greater than unit type");
            return;
        }

        // The countdown starts at the full number before the first request, so an answer that
        // comes at once cannot end it early.
        var (rows, left) = (AllotRows(text, budget), text.Sections.Length);
        foreach (var (index, (category, units)) in text.Sections.Index())
        {
            LoadRow(category, units, rows[index], () =>
            {
                if (--left > 0)
                    return;

                // A block's depth depends on its row count, so the places can be worked out only
                // when the last block has answered.
                PlaceRows(m_formation_type);
                ForEachRow(static row => row.ForceUpdateLod());
            });
        }
    }

    public override void SetFormationInfo(string des)
    {
        if (IsBarbarian)
            Get<Monster>()?.SetFormationData(des);
        if (IsBarbarian || IsSimpleMode)
            return;

        m_square_position_provider.Reset();
        var hasLostRows = false;
        foreach (var (category, units) in FormationText.Read(des).Sections)
        {
            // A section whose block is absent, for example still loading, is passed over.
            if (m_row_dict.GetValueOrDefault(category) is not { squareRowInfo: { } counts } row)
                continue;

            // From afar nobody has asked for the figures yet, and a block without any would count as wiped out.
            counts.GetDisplayUnitNum();
            hasLostRows |= counts.UpdateUnitNumber(units, keepLastUnitMap: true);
            row.UpdateUnitNumber();
        }

        if (!hasLostRows)
            return;

        ForEachRow(static row => row.ChangeUnitMoveState(TroopNode.MOVE_STATE.CHASE, isMoveAtk: false));
        // After a loss the blocks close up with the spacings of a common formation, even in a
        // rally; m_formation_type stays as it was.
        PlaceRows(ENMU_FORMATION_TYPE.COMMON);
    }

    /// <summary>For a formation that has gained soldiers.</summary>
    public void ReInitRowFormation(string des)
    {
        if (!IsBarbarian && !IsSimpleMode)
            InitFormation(des, FormationColor);
    }

    /// <summary>In the simple mode only the first block is drawn, without effects.</summary>
    /// <param name="des">As <see cref="SquareHelper"/> writes it.</param>
    /// <param name="color">Its owner's.</param>
    /// <param name="isSampleMode">Whether the mode is on.</param>
    /// <param name="isSampleModeMissRally">Whether a rally is drawn in full all the same.</param>
    public void SwitchShowMode(string des, Color color, bool isSampleMode, bool isSampleModeMissRally)
    {
        // Asking for the simple mode twice does nothing, but a call with the mode off goes on and
        // rebuilds the blocks each time.
        if (IsBarbarian || (IsSimpleMode && isSampleMode))
            return;

        IsSimpleMode = isSampleMode && !(isSampleModeMissRally && FormationText.Read(des).Type == ENMU_FORMATION_TYPE.RALLY);
        // Must follow the change of IsSimpleMode, on which ShowsDust depends.
        UpdateDust();
        // In the simple mode the first section is filed under the heroes' category whatever its
        // own. It gets one row and stays at the formation's middle, as PlaceRows is not called.
        if (!IsSimpleMode)
            InitFormation(des, color);
        else if (Begin(des, color).Sections is [var first, ..])
            LoadRow(MatrixRow.Heroes, first.Row, rows: 1, () => HeroBlock?.ForceUpdateLod());
    }

    /// <summary>Each block has a row; those to spare go one by one to the block with the most figures that have no room yet.</summary>
    private static int[] AllotRows(FormationText text, int budget)
    {
        var rows = Array.ConvertAll(text.Sections, _ => 1);
        var perRow = Array.ConvertAll(text.Sections, block => MatrixRowInfo.FiguresInRow(block.Category, text.Type));
        var left = text.Sections
            .Select((block, i) => MatrixRowInfo.GetDisplayUnitNumberByString(block.Row, block.Category, text.Type) - perRow[i])
            .ToArray();
        // With a budget of 5, figures 2, 12, 8 and room per row 2, 5, 5, the blocks lack room for
        // 0, 7, 3. The two spare rows go to the second block (0, 2, 3) and then the third (0, 2,
        // -2), giving 1, 2, 2 rows. A tie goes to the block nearer the front.
        for (var spare = budget - rows.Length; spare > 0 && left.Any(figures => figures > 0); spare--)
        {
            var most = Array.IndexOf(left, left.Max());
            (rows[most], left[most]) = (rows[most] + 1, left[most] - perRow[most]);
        }

        return rows;
    }

    private FormationText Begin(string des, Color color)
    {
        // Must come before the new type is set: DestroyRows reads IsBarbarian to decide how the
        // old blocks are removed.
        DestroyRows();
        var text = FormationText.Read(des);
        (FormationColor, m_formation_type, m_square_position_provider.m_square_type) = (color, text.Type, text.Type);
        return text;
    }

    private void InitFormationBarbarian(string des)
    {
        if (Get<Monster>() is not { } monster)
            return;

        monster.InitFormationData(des);
        foreach (var (number, slots) in monster.m_squareRows.Index())
        {
            // These rows belong to the template and are keyed by their index from 0, not by
            // category.
            var row = m_row_dict[number] = slots.Get<MatrixRow>()!;
            row.Enabled = true;
            row.InitRowBarbarian("", 1, Math.Sign(slots.RowNum), FormationColor, this, isSampleMode: false);
            row.ForceUpdateLod();
        }
    }

    private void LoadRow(int category, string units, int rows, Action answered)
    {
        // Kept in a local, because the field may hold a newer round by the time the block arrives.
        var load = m_load;
        CoreUtils.assetService.Instantiate(RowTemplate, block =>
        {
            // A second block of one category is refused and destroyed, yet still counts as
            // answered, so the countdown in InitFormation reaches zero.
            if (!load.IsDeprecated && !IsDestroyed && block.Get<MatrixRow>() is { } row && m_row_dict.TryAdd(category, row))
            {
                block.SetParent(Object);
                (block.LocalPosition, block.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
                row.SetPositionProvider(m_square_position_provider);
                row.InitRow(units, rows, category, FormationColor, this, IsSimpleMode);
            }
            else
            {
                CoreUtils.assetService.Destroy(block);
            }

            if (!load.IsDeprecated && !IsDestroyed)
                answered();
        });
    }

    /// <summary>One behind another, about the formation's middle.</summary>
    private void PlaceRows(ENMU_FORMATION_TYPE spacings)
    {
        var (config, total, z, roomBehind) = (TroopConfig.GetInstance(), 0f, 0f, 0f);
        foreach (var (category, row) in m_row_dict)
        {
            var behind = config.ReadUnitRowBackwardSpacingByCategory(category, spacings);
            // Puts each block's origin at its rear edge plus its backward spacing. With both
            // spacings 1 and blocks of one and two rows, the depths are 2 and 4 and z is -1 and
            // -5; the shift by half of 6 below makes that 2 and -2. The right side still sees the
            // roomBehind of the block in front.
            var depth = (config.ReadUnitRowForwardSpacingByCategory(category, spacings) + behind) * row.squareRowInfo!.curRowNumber;
            (total, z, roomBehind) = (total + depth, z - (depth - behind + roomBehind), behind);
            row.Object.LocalPosition = new Vector3(0, 0, z);
        }

        ForEachRow(row => row.Object.LocalPosition += new Vector3(0, 0, total / 2));
    }

    /// <summary>Also outdates the blocks that are still to come.</summary>
    private void DestroyRows()
    {
        m_load.IsDeprecated = true;
        foreach (var row in m_row_dict.Values)
        {
            // Barbarian rows are part of the monster's template and are only wound down, while
            // loaded blocks go back to the asset service.
            if (IsBarbarian)
                row.DestroyManual();
            else
                CoreUtils.assetService?.Destroy(row.Object);
        }

        m_row_dict.Clear();
        m_square_position_provider.Reset();
        (m_load, m_atkStep) = (new(), AtkStep.None);
    }

    private void ForEachRow(Action<MatrixRow> action)
    {
        // The action must not add or remove blocks, which would break the enumeration.
        foreach (var row in m_row_dict.Values)
            action(row);
    }
}
