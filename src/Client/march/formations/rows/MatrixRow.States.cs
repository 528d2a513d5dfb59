using static Client.ENMU_FORMATION_STATE;
using static Client.TroopNode;

namespace Client;

// What a block passes on to its figures, and its share of the attack formation.
public sealed partial class MatrixRow
{
    private const float ClosingSpeed = 1.2f, OpeningSpeed = 1;

    /// <summary>How far each half of the first line steps aside, to leave the captain his room.</summary>
    private const float Parting = 0.75f;
    private const float SameLine = 0.05f;

    public float m_chase_speed_factor = 1, m_set_around_speed_factor = 0.9f;
    public bool m_isFirstRow, m_isLastRow;

    private float m_move_speed = 1;
    private ENMU_FORMATION_STATE m_curState;
    private bool m_lastMoveAtk, m_hasAtkFormation;

    /// <summary>Call it before the formation is moved or turned: the figures set out from where they stand now.</summary>
    public void SetState(ENMU_FORMATION_STATE state, float speed, bool isMoveAtk)
    {
        SetUnitLogicalState(state);
        switch (state)
        {
            case IDLE or MOVE or AROUND:
                m_move_speed = state == MOVE ? MapFormation.ValidSpeed(speed) : m_move_speed;
                ChangeUnitChaseSpeed(m_move_speed * (state == AROUND ? m_set_around_speed_factor : m_chase_speed_factor));
                ChangeUnitMoveState(MOVE_STATE.CHASE, isMoveAtk: false);
                break;
            case FIGHT when isMoveAtk || m_lastMoveAtk:
                (m_lastMoveAtk, m_move_speed) = (isMoveAtk, speed != 0 ? speed : m_move_speed);
                ChangeUnitChaseSpeedForce(m_move_speed);
                ChangeUnitMoveState(MOVE_STATE.CHASE, isMoveAtk);
                break;
            case FIGHT:
                ChangeUnitMoveState(m_curState == FIGHT ? MOVE_STATE.NUMBER : MOVE_STATE.CHASE, isMoveAtk: false);
                break;
        }

        m_curState = state;
    }

    /// <summary>The dead fall and are gone.</summary>
    public void SetUnitLogicalState(ENMU_FORMATION_STATE state)
    {
        foreach (var dummy in m_dummy_array)
            dummy.UnitNode?.SetSpriteLoigicalState(GetUnitSpriteState(state));
        if (state != DEAD)
            return;

        PlayDeadParticles();
        DestroyUnit();
    }

    public void ChangeUnitMoveState(MOVE_STATE state, bool isMoveAtk)
    {
        foreach (var dummy in m_dummy_array)
        {
            dummy.UnitNode?.SetChaseMode(isMoveAtk ? CHASE_MODE.ROTATE_SPRITE : CHASE_MODE.ORIGIN_SPRITE);
            dummy.UnitNode?.ChangeMoveState(state, isMoveAtk);
        }
    }

    /// <summary>Their anchors are about to be put elsewhere within the formation, or turned with it.</summary>
    public void WakeUnits() => m_dummy_array.ForEach(static dummy => (dummy.UnitNode as SpriteNode)?.Wake());

    public void ChangeUnitChaseSpeed(float speed)
    {
        foreach (var dummy in m_dummy_array)
            dummy.UnitNode?.SetMoveSpeed(speed);
    }

    public void ChangeUnitChaseSpeedForce(float speed)
    {
        foreach (var dummy in m_dummy_array)
            dummy.UnitNode?.SetMoveSpeedForce(speed);
    }

    /// <param name="apply">Whether it is taken or left.</param>
    /// <param name="offset">How far the block's first line comes forward.</param>
    /// <param name="step">How much less each line behind it does.</param>
    /// <param name="isImmediate">Whether the figures are put there, and do not walk.</param>
    public void TransformAtkFormation(bool apply, float offset, float step, bool isImmediate)
    {
        if (apply == m_hasAtkFormation)
            return;

        m_hasAtkFormation = apply;
        WakeUnits();
        if (!isImmediate)
        {
            ChangeUnitMoveState(MOVE_STATE.CHASE, isMoveAtk: false);
            ChangeUnitChaseSpeed(apply ? ClosingSpeed : OpeningSpeed);
        }

        foreach (var (number, line) in m_dummy_array_byrow)
        {
            var linesBefore = m_inerRowCount - number - 1;
            var aside = m_isFirstRow && linesBefore == 0 ? Parting : 0;
            for (var i = 0; i < line.Count; i++)
                line[i]?.AtkShift = apply ? new Vector3(2 * i < line.Count ? -aside : aside, 0, offset - (step * linesBefore)) : default;
        }
    }

    /// <summary>Lets the attack formation be taken anew. It moves nobody.</summary>
    public void ResetAtkFormationParam() => m_hasAtkFormation = false;

    public bool CheckSquareRowIsEmpty() => m_dummy_array.Count == 0;

    /// <summary>How far ahead of the formation's middle its first line stands.</summary>
    public float GetInnerFirstRowZ() => Object.LocalPosition.Z + (IsHeroRow
        ? m_dummy_array.Select(dummy => dummy.Object.LocalPosition.Z).Append(-999).Max()
        : m_dummy_array_byrow.Values.SelectMany(line => line.OfType<TroopNodeDummy>().Take(1)).LastOrDefault()
            ?.Object.LocalPosition.Z ?? 0);

    public int GetInnerRowNum() => m_dummy_array_byrow.Count;

    public IReadOnlyDictionary<int, List<TroopNodeDummy?>> GetDummyByInnerRow() => m_dummy_array_byrow;

    public void SetIsFirstRow(bool isFirst) => m_isFirstRow = isFirst;

    public void SetIsLastRow(bool isLast) => m_isLastRow = isLast;

    public void UpdateUnitColor(Color color)
    {
        m_unit_color = color;
        foreach (var node in Units)
            Paint(node, color, IsHeroRow);
    }

    public void FadeIn() => m_dummy_array.ForEach(static dummy => dummy.UnitNode?.FadeIn());

    public void FadeOut() => m_dummy_array.ForEach(static dummy => dummy.UnitNode?.FadeOut());

    public void PlayDeadParticles() => m_dummy_array.ForEach(static dummy => dummy.UnitNode?.PlayDeadParticle());

    public void HeroSkillAni(int heroId, bool isChase)
    {
        foreach (var node in Units.Where(node => IsHeroRow && node.NodeType == heroId))
            node.Get<SpriteAniHero>()?.StartSkillAni(isChase);
    }

    public void SetEffectOnUnit(string effect) => Units.FirstOrDefault()?.SetLevelupEffect(effect);

    /// <summary>Of its first figure; zero without one.</summary>
    public Vector3 GetShowPosition() => m_dummy_array is [{ UnitNode: { } node }, ..] ? node.Object.Position : Vector3.Zero;

    public List<Vector3> GetPositions() => [.. Units.Select(node => node.Object.Position)];

    /// <summary>The line of an anchor, from the front; 0 for a stranger.</summary>
    public int GetSubRowNum(TroopNodeDummy dummy)
    {
        var place = dummy.InitedOrgPos ? dummy.OrgPos : dummy.Object.LocalPosition;
        return Math.Max(0, m_sub_row_zoffset.FindIndex(z => MathF.Abs(z - place.Z) <= SameLine));
    }

    public float GetUnitHorizontalDistance(int figures) =>
        Config.ReadUnitRowWidthByCategory(Category, m_formation.m_formation_type) / figures;

    public float GetUnitVerticalDistance(int lines) => m_row_height / lines;
}
