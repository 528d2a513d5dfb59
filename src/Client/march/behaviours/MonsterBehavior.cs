/*
 * Init binds the monster's data, formation and sounds, and the On methods then command the
 * formation and start or end the signs of a fight. A command starts from the place where the
 * formation is drawn, except in OnFIGHTMOVE, which gives the end of the leg instead. Fight and
 * NoFight are the closing steps, and NoFight also shows a rout.
 */
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Shows barbarians and summoned monsters. They go on from where they are drawn, whatever the server's clock says.</summary>
public sealed class MonsterBehavior : Behavior
{
    private BarbarianLandObjData m_monster = null!;
    private SceneObject m_formation = null!;
    private TroopAudio? m_sounds;

    private long Id => m_monster.objectId;

    private Vector2 Drawn => m_formation.Position.XZ();

    /// <summary>
    /// In a path of three points, index 1 leads to the last one, and index 2 gives null.
    /// </summary>
    private Vector2? Next => NextPoint(m_monster.movePath, m_monster.autoMoveIndex);

    private Vector2 Enemy => GetAttackPos(m_monster.targetId, m_monster.attackAngle, m_formation);

    public override bool Init(long id)
    {
        // On failure the fields still hold the monster bound before, so no On method may follow.
        if (TroopHelp.GetBarbarianLandObjData(id) is not { } monster || Formations.GetFormationBarbarian(id) is not { } formation)
            return false;

        (m_monster, m_formation, m_sounds) = (monster, formation.Object, SoundsOf(monster));
        if (DebugLogSetting.MonsterDebug)
            Log.Error($"{id} Monster TroopState:{StateText}");
        return true;
    }

    public override void OnIDLE()
    {
        Command(IDLE, Drawn, Ahead(m_formation), Pace);
        NoFight();
        Trace("Idle");
    }

    public override void OnMOVE()
    {
        if (Next is not { } next)
        {
            WarnOfPath("野蛮人", Id);
            return;
        }

        Command(MOVE, Drawn, next, m_monster.moveSpeed);
        NoFight();
        Trace($"OnMOVE moveIndex:{m_monster.autoMoveIndex} moveSpeed:{m_monster.moveSpeed}");
    }

    public override void OnFIGHT()
    {
        Command(FIGHT, Drawn, Enemy, Pace, times: 2);
        Fight();
        Trace("OnFIGHT");
    }

    public override void OnFIGHTMOVE()
    {
        if (m_monster.movePath.Count == 0)
            return;

        // At the last point of its path the monster gets no command, but the signs of the fight
        // still start.
        if (Next is { } next)
            Command(FIGHT, next, Enemy, Pace, times: 3);
        Fight();
        Trace($"OnFIGHTMOVE moveIndex:{m_monster.autoMoveIndex}");
    }

    public override void OnFIGHTANDFOLLOWUP()
    {
        // Called directly, because Command passes false for the last argument, and a pursuit
        // passes whether it is in battle.
        if (Next is { } next)
            Formations.ChangeFormationState(
                ENMU_FORMATION_TYPE.BARBARIAN, Id, MOVE, Drawn, next, m_monster.moveSpeed, Has(ArmyStatus.BATTLEING));
        Fight();
        Trace($"OnFIGHTANDFOLLOWUP moveIndex:{m_monster.autoMoveIndex} start:{Drawn} end:{Next}");
    }

    /// <summary>
    /// The places are worked out once, by the caller, so each repetition gets the same ones even if
    /// an earlier one moved the formation.
    /// </summary>
    private void Command(ENMU_FORMATION_STATE state, Vector2 from, Vector2 to, float speed, int times = 1)
    {
        for (var i = 0; i < times; i++)
            Formations.ChangeFormationState(ENMU_FORMATION_TYPE.BARBARIAN, Id, state, from, to, speed, false);
    }

    private void Fight()
    {
        m_sounds?.PlayFightAudio();
        SendFightEvent(Id);
    }

    private void NoFight()
    {
        if (Id < 1)
            return;

        m_sounds?.PlayStopAudio();
        m_sounds?.PlayBattleEndAudio();
        // A monster that merely stops or walks on is done here; only a failed one is routed.
        if (!TroopHelp.IsHaveState(m_monster.armyStatus, ArmyStatus.MONSTER_FAILED))
            return;

        Map.BattleUIHandler?.SetBattleUIData(Id, BattleUIType.BattleUI_Rout, 0, 0);
        Formations.ChangeFormationRout(ENMU_FORMATION_TYPE.BARBARIAN, Id);
    }

    private void Trace(string step)
    {
        if (DebugLogSetting.MonsterDebug)
            Log.Error($"{Id}\t Monster {step}");
    }
}
