/*
 * Drives the figures of a guardian through its states, losses and fading. SetState is the centre:
 * it adjusts the figures through ChangeState, moves the formation, restores the anchors, switches
 * the hit timer and hands the state to Enter last. The steps before Enter rely on State still
 * holding the former state. Strength strings are read into m_strength, from which InitFormation
 * takes the heroes and SetFormationInfo the losses.
 */
using static Client.ENMU_FORMATION_STATE;
using static Client.TroopNode;

namespace Client;

/// <summary>The guardian of a holy place with its retinue. When it turns they keep their ground, and only face another way.</summary>
public sealed class Guardian : MapFormation
{
    /// <summary>A fighting guardian that is put farther off than this walks there.</summary>
    private const float StepInFight = 0.07f;

    public float m_set_around_speed_factor = 0.9f;

    private readonly MonsterStrength m_strength = new();
    /// <summary>
    /// Whether the latest fight call included a step; it delays the standing pose by one call.
    /// </summary>
    private bool m_lastMoveAtk;

    private protected override bool ShowsHits => true;

    private protected override bool ShowsDust => State == MOVE;

    public GuardianConfig GetGFM() => Get<GuardianConfig>()!;

    public override void InitFormation(string des, Color color)
    {
        // Cleared because a formation may be set up again; SetFormationInfo reads without
        // clearing.
        m_strength.Clear();
        m_strength.Read(des);
        GetGFM().SetUnitColor(color);
        GetGFM().LoadUnit();
        GetGFM().SetHeroUnit(m_strength.Heroes);
        TroopLodMgr.Instance?.AddUpdateFormationRequest(this);
    }

    public override void SetFormationInfo(string des)
    {
        m_strength.Read(des);
        var figures = GetGFM();
        // The number to fall is what is shown less what should stand: with 10 figures shown and 7
        // standing, 3 die.
        foreach (var arm in m_strength.Arms)
            figures.DieUnits(arm, figures.UnitNumByCategory(arm) - m_strength.Standing(arm, figures.UnitTotalNumByCategory(arm)));
    }

    public override void SetState(ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed)
    {
        // Other states keep the last walking speed, which ChangeState and Enter go on using.
        if (state == MOVE)
            m_move_speed = ValidSpeed(speed);
        // Must run before the position is set below, since the step is measured from the old
        // place; afterwards the distance would be nearly 0.
        ChangeState(state, state == FIGHT && Vector2.Distance(Object.Position.XZ(), current) > StepInFight);

        Object.Position = PosHelper.UnitV2ToClientUnitV3(current);
        // ToList takes the positions now. A lazy query would read them after the turn and restore
        // nothing.
        var places = GetGFM().Anchors.Select(anchor => (anchor.Object, anchor.Object.Position)).ToList();
        InitPoisition(current, target);
        foreach (var (anchor, place) in places)
            anchor.Position = place;
        GetGFM().Hero?.ChangeMoveState(MOVE_STATE.STATIC);
        GetGFM().m_unitNoTex?.PutOnAnchor();

        // Starts the timer on entering a fight; a repeated fight call leaves it running, so the
        // rounds are not restarted.
        if (state == FIGHT && State != FIGHT)
            m_hits.Start(m_atk_effect_param.roundInterval);
        else if (state != FIGHT)
            m_hits.Stop();
        Enter(state, current, target, m_move_speed);
    }

    public override void TriggerSkill(string heroId, bool isChase = false)
    {
        GetGFM().m_unitNoTex?.PlaySkillAni();
        GetGFM().Hero?.Get<SpriteAniHero>()?.StartSkillAni();
    }

    public override Vector3 GetShowPosition() => Object.Position;

    public override void FadeIn()
    {
        foreach (var node in GetGFM().Soldiers)
            node.FadeIn();
    }

    /// <summary>The soldiers fade and the model falls. The hero stays to the end.</summary>
    public override void FadeOut()
    {
        foreach (var node in GetGFM().Soldiers)
            node.FadeOut();
        if (GetGFM().m_unitNoTex is not { } model)
            return;

        model.SetSpriteLoigicalState(SpriteAniBase.ENMU_SPRITE_STATE.IDLE);
        model.ChangeMoveState(MOVE_STATE.UNBOUND);
        model.PutOnAnchor();
        model.PlayDeadParticle();
    }

    public void RemapingUnit() => GetGFM().Remap();

    public override void UpdateLod()
    {
        if (IsLodChanged())
            TroopLodMgr.Instance?.AddUpdateFormationRequest(this);
    }

    public override void UpdateLodNow()
    {
        // The units of a dead formation have been destroyed, so there is nothing to refresh.
        if (State != DEAD)
            GetGFM().UpdateLod(GetCurrentLodLevel());
    }

    protected override void OnDespawnAction()
    {
        GetGFM().Reset();
        m_lastMoveAtk = false;
        base.OnDespawnAction();
    }

    private void ChangeState(ENMU_FORMATION_STATE state, bool isMoveAtk)
    {
        var figures = GetGFM();
        if (state == DEAD)
        {
            // Played before DestroyUnit, while the soldiers are still there to play it.
            foreach (var node in figures.Soldiers)
                node.PlayDeadParticle();
            figures.DestroyUnit();
        }

        // Standing takes two fight calls in a row without a step. After a step, the next call
        // without one still gives CHASE, and the one after that gives NUMBER. The old flag must be
        // read before the next line changes it.
        var isStanding = state == FIGHT && State == FIGHT && !isMoveAtk && !m_lastMoveAtk;
        m_lastMoveAtk = state == FIGHT ? isMoveAtk : m_lastMoveAtk;
        // OfType also drops a null hero or model, so the loop needs no null checks.
        foreach (var node in figures.Soldiers.Append(figures.Hero).Append(figures.m_unitNoTex).OfType<TroopNode>())
        {
            // Circling is slower than walking: with a move speed of 2 and the factor 0.9 it is
            // 1.8.
            if (state is IDLE or MOVE or AROUND)
                node.SetMoveSpeed(m_move_speed * (state == AROUND ? m_set_around_speed_factor : 1));
            node.SetSpriteLoigicalState(MatrixRow.GetUnitSpriteState(state));
            node.ChangeMoveState(state == DEAD ? MOVE_STATE.UNBOUND : isStanding ? MOVE_STATE.NUMBER : MOVE_STATE.CHASE, isMoveAtk);
        }

        if (State == DEAD)
            figures.m_unitNoTex?.PlayDeadParticle();
    }
}
