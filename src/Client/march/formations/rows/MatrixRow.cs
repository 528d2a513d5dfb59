using static Client.SpriteAniBase;

namespace Client;

/// <summary>
/// One block of a formation: its heroes, one arm, or a row of a monster's template. Here it builds its figures. From afar each of its
/// rows is one line; from near by it is two or three lines, the inner rows, which are numbered from the back.
/// </summary>
public sealed partial class MatrixRow : ObjectPoolItemLogic
{
    public const int Heroes = (int)ENUM_FORMATION_CATEGORY.Hero;

    private const int FarLevel = 2;
    private const int FirstHeroId = 1000, LastHeroId = 9999;
    private const int CaptainSlot = 1, EscortSlot = 2, DeputySlot = 3;
    private const string EscortTemplate = "NPC_08";

    /// <summary>Heroes and their standards are drawn over all soldiers, whichever way they walk.</summary>
    private const int HeroOrder = 2000;

    /// <summary>From near by, how far the figures of a monster's row step out of line.</summary>
    public float m_expansivity = 0.18f;

    private readonly List<TroopNodeDummy> m_dummy_array = [];

    /// <summary>While it is rebuilt, the figures that have no new place yet.</summary>
    private readonly List<TroopNodeDummy> m_former = [];

    /// <summary>From left to right. The place of a figure that has fallen stays empty.</summary>
    private readonly SortedDictionary<int, List<TroopNodeDummy?>> m_dummy_array_byrow = [];
    private readonly List<float> m_sub_row_zoffset = [];
    private MatrixPositionProvider? m_posProvider;
    private Troop m_formation = null!;
    private Color m_unit_color = Color.White;
    private bool m_isSampleMode;

    private float m_row_height;
    private int m_inerRowCount, m_remove_num, m_awaited;
    private long m_loadFrame = -1;
    private AddressAssetInstance m_assetInstance = new();

    [NotCopied]
    public MatrixRowInfo? squareRowInfo { get; private set; }

    public bool IsHeroRow => Category == Heroes;

    /// <summary>Some of its figures are still to come.</summary>
    public bool IsLoading => m_awaited > 0;

    public IEnumerable<TroopNode> Units => m_dummy_array.Select(dummy => dummy.UnitNode).OfType<TroopNode>();

    private static TroopConfig Config => TroopConfig.GetInstance();

    private int Category => squareRowInfo?.rowCategory ?? Heroes;

    public static ENMU_SPRITE_STATE GetUnitSpriteState(ENMU_FORMATION_STATE state) => state switch
    {
        ENMU_FORMATION_STATE.MOVE or ENMU_FORMATION_STATE.AROUND => ENMU_SPRITE_STATE.MOVE,
        ENMU_FORMATION_STATE.FIGHT => ENMU_SPRITE_STATE.FIGHT,
        _ => ENMU_SPRITE_STATE.IDLE,
    };

    public void SetPositionProvider(MatrixPositionProvider provider) => m_posProvider = provider;

    public void InitRow(string units, int rows, int category, Color color, Troop formation, bool isSampleMode)
    {
        InitRowBarbarian(units, rows, category, color, formation, isSampleMode);
        m_row_height = MatrixPositionProvider.RowDepth(category, formation.m_formation_type);
    }

    public void InitRowBarbarian(string units, int rows, int category, Color color, Troop formation, bool isSampleMode)
    {
        squareRowInfo = new MatrixRowInfo(units, rows, category, formation.m_formation_type);
        (m_unit_color, m_formation, m_isSampleMode) = (color, formation, isSampleMode);
    }

    public void ForceUpdateLod()
    {
        TransformAtkFormation(apply: false, 0, 0, isImmediate: true);
        ResetUnit();
    }

    public void DoUpdateLod() => ResetUnit();

    /// <summary>Draws up its figures anew, once a frame at most. Those that are there take the new places; who walks goes on.</summary>
    public void ResetUnit()
    {
        if (m_loadFrame == Time.Frame || squareRowInfo == null)
            return;

        m_loadFrame = Time.Frame;
        var lod = m_formation.GetCurrentLodLevel();
        if (lod >= Troop.HiddenLevel || m_formation.IsHidden)
        {
            DestroyUnit();
            return;
        }

        if (Get<MonsterConfig>() is { } slots)
        {
            Dissolve();
            UpdateUnitPositionBarabarian(slots, lod);
            return;
        }

        m_former.AddRange(m_dummy_array);
        Dissolve();
        m_awaited++;
        UpdateUnitPosition(GraphicManager.QualitySetData.DisplayUnitFixedNumber ? FarLevel : lod);
        m_awaited--;
        m_former.ForEach(static dummy => dummy.DestroyWithUnit());
        m_former.Clear();
    }

    /// <summary>The same, also if it has been done in this frame.</summary>
    public void RebuildNow()
    {
        m_loadFrame = -1;
        ResetUnit();
    }

    /// <summary>The figures that are still to come go too.</summary>
    public void DestroyUnit()
    {
        if (Get<MonsterConfig>() is { } slots)
            slots.DestroyUnits();
        else
            m_dummy_array.ForEach(static dummy => dummy.DestroyWithUnit());
        Dissolve();
    }

    /// <summary>Takes away the figures that its counts no longer give, the last of each kind first.</summary>
    public void UpdateUnitNumber()
    {
        if (IsHeroRow || squareRowInfo == null)
            return;

        var room = FiguresAt(m_formation.GetCurrentLodLevel()).SelectMany(row => row).CountBy(type => type).ToDictionary();
        TroopNodeDummy[] fallen =
            [.. GetUnitDummyDict().SelectMany(kind => kind.Value.OrderBy(dummy => dummy.Index).Skip(room.GetValueOrDefault(kind.Key)))];
        m_remove_num = fallen.Length;
        foreach (var dummy in fallen)
        {
            dummy.UnitNode!.PlayDeadParticle();
            m_dummy_array.Remove(dummy);
            foreach (var line in m_dummy_array_byrow.Values.Where(line => line.Contains(dummy)))
                line[line.IndexOf(dummy)] = null;
            dummy.DestroyWithUnit();
        }
    }

    public int GetRemoveUnitNum() => m_remove_num;

    /// <summary>The anchors by the kind of their figures.</summary>
    public Dictionary<int, List<TroopNodeDummy>> GetUnitDummyDict() => m_dummy_array
        .Where(dummy => dummy.UnitNode != null)
        .GroupBy(dummy => dummy.UnitNode!.NodeType)
        .ToDictionary(kind => kind.Key, kind => kind.ToList());

    public Vector3 ProvidePosition(int subRow, int innerRow, int innerRows, int column, int columns, int category)
    {
        var place = (m_posProvider ??= new()).GetUnitPosition(subRow, innerRow, innerRows, column, columns, category);
        if (!m_sub_row_zoffset.Contains(place.Z))
            m_sub_row_zoffset.Insert(m_sub_row_zoffset.FindLastIndex(z => z > place.Z) + 1, place.Z);
        return place;
    }

    /// <summary>Kinds load in any order, so the line is kept in that of the anchors' numbers.</summary>
    public void AddUnitDummyToInerRowDict(TroopNodeDummy dummy, int innerRow)
    {
        if (!m_dummy_array_byrow.TryGetValue(innerRow, out var line))
            m_dummy_array_byrow[innerRow] = line = [];
        line.Insert(line.FindLastIndex(other => other == null || other.Index <= dummy.Index) + 1, dummy);
    }

    /// <summary>Empties a block that is part of its formation's template, as the pool does with the others.</summary>
    public void DestroyManual()
    {
        DestroyUnit();
        ResetAtkFormationParam();
        (m_lastMoveAtk, m_isFirstRow, m_isLastRow, m_curState, m_move_speed) = (false, false, false, ENMU_FORMATION_STATE.IDLE, 1);
        (squareRowInfo, m_loadFrame, Enabled) = (null, -1, false);
    }

    internal static void Paint(TroopNode node, Color color, bool isHero)
    {
        if (node.Get<SpriteAniBase>() is { } sprite)
            sprite.UpdateUnitColor(color, Troop.GetLayerOrder(sprite.Config?.m_mask?.Name ?? "", color, isHero ? HeroOrder : 0));
    }

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Spwan, () => Enabled = true);
        AddAction(ObjectPoolItemActionType.DeSpwan, DestroyManual);
    }

    protected override void OnDestroy() => m_assetInstance.IsDeprecated = true;

    /// <summary>Its figures stay where they are, but no longer belong to it. Those that are still to come don't.</summary>
    private void Dissolve()
    {
        m_assetInstance.IsDeprecated = true;
        (m_assetInstance, m_awaited) = (new(), 0);
        m_dummy_array.Clear();
        m_dummy_array_byrow.Clear();
        m_sub_row_zoffset.Clear();
    }

    /// <summary>From near by, a row of n soldiers has 2n + 1 or 3n + 1 figures.</summary>
    private List<List<int>> FiguresAt(int lod)
    {
        var rows = squareRowInfo!.GetDisplayUnitMap();
        var (copies, more) = (Config.ReadUnitLodMultiplier(Category, lod), Config.ReadUnitLodAddend(Category, lod));
        return lod >= FarLevel
            ? rows
            : rows.ConvertAll(row => Enumerable.Repeat(row, copies).SelectMany(copy => copy).Concat(row.Take(more)).ToList());
    }

    private void UpdateUnitPosition(int lod)
    {
        var (lines, number) = (IsHeroRow ? 1 : Troop.HiddenLevel - lod, 0);
        var share = GraphicManager.QualitySetData.DisplayUnitMultiplier;
        m_inerRowCount = 0;
        foreach (var (subRow, kinds) in FiguresAt(lod).Index())
        {
            var width = IsHeroRow ? kinds.Count : (int)MathF.Ceiling(share * (kinds.Count / lines));
            for (int line = 0, first = 0; line < lines; line++, m_inerRowCount++)
            {
                var columns = Math.Min(width + (line % 2), kinds.Count - first);
                for (var column = 0; column < columns; column++)
                {
                    var place = ProvidePosition(subRow, line, lines, column, columns, Category);
                    LoadUnit(kinds[first++], place, ++number, m_inerRowCount, lod);
                }
            }
        }
    }

    private void LoadUnit(int type, Vector3 place, int number, int innerRow, int lod)
    {
        var rank = IsHeroRow && type is >= FirstHeroId and <= LastHeroId ? squareRowInfo!.GetUnitPriority(type) : (int?)null;
        var offset = rank == null ? Vector3.Zero : OffsetOf(rank == 2 ? DeputySlot : CaptainSlot);
        var template = Config.ReadUnitPrefabPathByType(type);
        m_awaited += (template.Length > 0 ? 1 : 0) + (rank == 1 ? 1 : 0);
        Fetch(type, template, place + offset, dummy => SetUp(dummy, type, number, lod, innerRow));
        if (rank == 1)
            Fetch(TroopNode.Escort, EscortTemplate, place + OffsetOf(EscortSlot), dummy => SetUp(dummy, TroopNode.Escort, number, lod));

        Vector3 OffsetOf(int slot) =>
            new(Config.ReadHeroXOffset(slot, m_formation.m_formation_type), 0, Config.ReadHeroZOffset(slot, m_formation.m_formation_type));
    }

    /// <summary>One of the kind that is there already, or else a new one.</summary>
    private void Fetch(int type, string template, Vector3 place, Action<TroopNodeDummy> fetched)
    {
        var known = m_former.FindIndex(dummy => dummy.UnitNode?.NodeType == type);
        if (known < 0)
        {
            FigureLoader.OnAnchor(template, m_assetInstance, Object, place, fetched);
            return;
        }

        var dummy = m_former[known];
        m_former.RemoveAt(known);
        dummy.PutAt(place);
        fetched(dummy);
    }

    private void UpdateUnitPositionBarabarian(MonsterConfig slots, int lod)
    {
        var isDoubled = lod < FarLevel && !IsHeroRow;
        m_inerRowCount = isDoubled ? 2 : 1;
        m_awaited = slots.m_UnitDummys.Count(slot => !slot.IsLost && slot.unitPrefab.Length > 0) * (isDoubled ? 3 : 1);
        foreach (var (number, slot) in slots.m_UnitDummys.Index())
        {
            slot.unitDummy.ResumeInitPos();
            if (!isDoubled)
                slot.DestroyDoubles();
            slot.Load(m_assetInstance, () =>
            {
                SetUp(slot.unitDummy, slot.unitType, number, lod, innerRow: 0);
                if (isDoubled)
                    UpdateUnitPositionBarabarianLod(slot, number, lod);
            });
        }
    }

    /// <summary>The figure steps forward or back, by turns, and gets two doubles on the other side.</summary>
    private void UpdateUnitPositionBarabarianLod(UnitDummyConfig slot, int number, int lod)
    {
        var (home, step) = (slot.unitDummy.Object.LocalPosition, number % 2 == 0 ? m_expansivity : -m_expansivity);
        slot.unitDummy.Object.LocalPosition = home + new Vector3(0, 0, step);
        foreach (var (which, side) in ((int[])[-1, 1]).Index())
        {
            slot.LoadDouble(which, m_assetInstance, home + (new Vector3(side * m_expansivity, 0, -step) * MathF.Sqrt(2)), dummy =>
                SetUp(dummy, slot.unitType, (2 * number) + which, lod, innerRow: 1));
        }
    }

    /// <param name="dummy">The anchor.</param>
    /// <param name="type">The kind of figure.</param>
    /// <param name="number">Its own in the row.</param>
    /// <param name="lod">For how near a view it is.</param>
    /// <param name="innerRow">Its line; null for a standard-bearer, who belongs to none.</param>
    private void SetUp(TroopNodeDummy dummy, int type, int number, int lod, int? innerRow = null)
    {
        var node = dummy.UnitNode!;
        (dummy.Index, node.NodeType) = (number, type);
        (node as SpriteNode)?.Carrier = m_formation.Object;
        m_dummy_array.Add(dummy);
        if (innerRow is { } line)
            AddUnitDummyToInerRowDict(dummy, line);
        node.SetSpriteLoigicalState(GetUnitSpriteState(m_formation.State));
        if (node.MoveState != TroopNode.MOVE_STATE.CHASE)
            node.ChangeMoveState(TroopNode.MOVE_STATE.STATIC);
        if (node.Get<SpriteAniBase>() is { } sprite)
        {
            sprite.SetCurLodForParticle(lod);
            sprite.SetSampleMode(m_isSampleMode);
        }

        Paint(node, m_unit_color, IsHeroRow);
        if (--m_awaited == 0)
            m_formation.CloseUpAgain();
    }
}
