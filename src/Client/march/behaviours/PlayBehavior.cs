/*
 * Init binds the march, its formation and its sounds; the On methods then command the formation,
 * draw or remove the line, and settle sounds and signs. Flags on the army remember which battle
 * music is owed an ending: OnMOVE and OnFIGHT set them, and EndMusic clears them. They are kept
 * there and not here, because this instance serves other marches too.
 */
using Protomsg;
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Shows a player's march or a rally: its formation, its line, its sounds and the music of its battles.</summary>
public sealed class PlayBehavior : Behavior
{
    private const string Who = "玩家部队";

    private ArmyLandObjData m_army = null!;
    private Troop m_formation = null!;
    private TroopAudio? m_sounds;

    private static bool IsExpedition => GameModeManager.Instance.CurGameMode == GameModeType.Expedition;

    private long Id => m_army.objectId;

    /// <summary>It has been sent against somebody who is no barbarian, and may be far out of view.</summary>
    private bool IsAtWar => m_army is { marchCommandTarget: MarchCommandTarget.KMarchCommandTargetBattle, Goal: { } goal }
        && !TroopHelp.IsMonsterType(goal.objectType);

    private Vector2 Drawn => m_formation.Object.Position.XZ();

    private Vector2? Next => NextPoint(m_army.movePath, m_army.autoMoveIndex);

    public override bool Init(long id)
    {
        if (TroopHelp.GetArmyLandObjData(id) is not { } army || Formations.GetTroop(id) is not { } formation)
            return false;

        (m_army, m_formation, m_sounds) = (army, formation, SoundsOf(army));
        // Passes false as well, so that a later status with another path reason switches it off
        // again.
        formation.SetSlotMove(army.pathReason == PathReason.BattleBegin2Slot);
        if (DebugLogSetting.TroopDebug)
            Log.Error($"{id}\tBattleData: ChangeState:{StateText}");
        return true;
    }

    public override void OnIDLE()
    {
        if (m_army.isPlayerHave)
        {
            EndMusic(ref m_army.isPlayBattleBgm);
        }
        else
        {
            EndMusic(ref m_army.isAtkMe);
            EndMusic(ref m_army.isAtkMyCity);
        }

        // Stands at the position in its data, not where it was drawn, and keeps facing the same
        // way.
        Command(IDLE, m_army.objectPos, m_army.objectPos + m_formation.Object.Forward.XZ(), Pace);
        if (TroopHelp.GetTroopState(LastState) is MOVE or FIGHT)
            m_sounds?.PlayStopAudio();
        Lines?.RemoveTroopLine(Id);
        SendTroopsNoFightEvent();
    }

    public override void OnMOVE()
    {
        // Decides both the leg and the start, which must agree. With index 1, a clock at 4 and
        // eight points, CatchUp gives 4, so the march starts at GetMovePos and heads for point 5;
        // heading for point 2 would turn it back.
        var goesOnFromHere = Has(ArmyStatus.BATTLEING) || m_army.IsBattle || m_army.isChangeSpeedInMoving;
        if (!goesOnFromHere)
            CatchUp(m_army);
        if (Next is not { } next)
        {
            if (m_army.movePath.Count > 0)
                WarnOfPath(Who, Id, $",curMoveIndex= {m_army.autoMoveIndex},Count = {m_army.movePath.Count}");
            return;
        }

        // Cleared only once there is a leg to walk, so a path without one leaves it for the next
        // call.
        m_army.isChangeSpeedInMoving = false;
        if (Lines is { } lines && !(IsExpedition && Has(ArmyStatus.FAILED_MARCH)))
            lines.AddTroopLine(
                Id, TroopHelp.GetMovePathWithOffset(m_army.movePath, TroopHelp.GetLineDestOffset(m_army)), lines.GetLineColor(Id));
        Command(MOVE, goesOnFromHere ? Drawn : m_army.GetMovePos(), next, m_army.moveSpeed);
        if (Has(ArmyStatus.FAILED_MARCH))
        {
            ShowDefeat();
        }
        else if (Has(ArmyStatus.BATTLEING))
        {
            SendTroopsFightEvent();
        }
        else
        {
            m_sounds?.PlayMoveAudio();
            SendTroopsNoFightEvent();
        }

        // Once true it stays so on later legs, until OnIDLE ends the music through it. OnFIGHT
        // treats isAtkMe in the same way.
        m_army.isAtkMyCity |= !m_army.isPlayerHave && Formations.CheckIsAtkMyCity(m_army.targetId);
        if (m_army.isPlayerHave && !IsExpedition)
            FollowOrderWithMusic();
    }

    /// <summary>The first command turns the formation, the second spreads it.</summary>
    public override void OnFIGHT()
    {
        Command(FIGHT, Drawn, GetAttackPos(m_formation, m_army), Pace, times: 2);
        m_sounds?.PlayFightAudio();
        m_army.isAtkMe |= Proxy<TroopProxy>().IsMyTroopId(m_army.targetId);
        Lines?.RemoveTroopLine(Id);
        SendTroopsFightEvent();

        // After a lost link it is met in the middle of its battle.
        if (m_army.isPlayerHave && !IsExpedition && IsAtWar)
            BeginMusic();
    }

    public override void OnFIGHTMOVE()
    {
        // The leg only proves that the path goes on; the command faces the enemy and not the next
        // point.
        if (Next == null)
            return;

        Command(FIGHT, m_army.GetMovePos(), GetAttackPos(m_formation, m_army), m_army.moveSpeed, times: 3);
        m_sounds?.PlayMoveAudio();
        m_sounds?.PlayFightAudio();
        Lines?.RemoveTroopLine(Id);
        SendTroopsFightEvent();
    }

    public override void OnFIGHTANDFOLLOWUP()
    {
        CatchUp(m_army);
        if (Next is not { } next)
        {
            if (m_army.movePath.Count > 0)
                WarnOfPath(Who, Id);
            return;
        }

        // The last argument is true here, while Command passes false.
        Formations.ChangeFormationState(m_formation.m_formation_type, Id, MOVE, m_army.GetMovePos(), next, m_army.moveSpeed, true);
        if (m_army.isPlayerHave)
        {
            m_sounds?.PlayMoveAudio();
            m_sounds?.PlayFightAudio();
        }

        Lines?.RemoveTroopLine(Id);
        SendTroopsFightEvent();
    }

    private void Command(ENMU_FORMATION_STATE state, Vector2 from, Vector2 to, float speed, int times = 1)
    {
        for (var i = 0; i < times; i++)
            Formations.ChangeFormationState(m_formation.m_formation_type, Id, state, from, to, speed, false);
    }

    /// <summary>
    /// The player's own march is defeated, and its tune plays as it turns; another's is routed. A rally that he has joined is both.
    /// </summary>
    private void ShowDefeat()
    {
        // A defeated march comes here again for each leg of its path; index 0 keeps the tune to
        // the first.
        if (m_army is { isPlayerHave: true, autoMoveIndex: 0 })
            m_sounds?.PlayFailAudio();
        m_sounds?.PlayMoveAudio();
        if (m_army.isPlayerHave)
            Mark(BattleUIType.BattleUI_Fail);
        if (m_army.playerRid != Proxy<PlayerProxy>().Rid)
            Mark(BattleUIType.BattleUI_Rout);
        SendTroopsNoFightEvent();

        void Mark(BattleUIType type)
        {
            Map.BattleUIHandler?.SetBattleUIData(Id, type, 0, 0);
            Formations.ChangeFormationRout(m_formation.m_formation_type, Id);
        }
    }

    /// <summary>The music of a battle begins once the server has accepted the order: no march would end that of a refused one.</summary>
    private void FollowOrderWithMusic()
    {
        if (IsAtWar)
        {
            BeginMusic();
            return;
        }

        // On the way to a barbarian the end sound plays only if battle music had begun. Without an
        // order to battle it plays in any case.
        EndMusic(ref m_army.isPlayBattleBgm);
        if (m_army.marchCommandTarget != MarchCommandTarget.KMarchCommandTargetBattle)
            m_sounds?.PlayBattleEndAudio();
    }

    private void BeginMusic()
    {
        // OnMOVE comes here on each leg, and without this test would start the music again each
        // time.
        if (m_army.isPlayBattleBgm)
            return;

        m_army.isPlayBattleBgm = true;
        AudioManager.Instance.PlaySound(AudioEvent.MusicPvpStart);
    }

    /// <summary>
    /// The flag is cleared at once, so a second call does nothing. The music's end is held back in
    /// an expedition or while CheckHaveTroopAtkMe holds, but the march's own end sound still plays.
    /// </summary>
    private void EndMusic(ref bool hasStartedIt)
    {
        if (!hasStartedIt)
            return;

        hasStartedIt = false;
        if (!IsExpedition && !Formations.CheckHaveTroopAtkMe())
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
        m_sounds?.PlayBattleEndAudio();
    }

    private void SendTroopsFightEvent()
    {
        // A pursuit without BATTLEING gets no fight display, but its scale is closed all the same.
        if (Has(ArmyStatus.BATTLEING))
            Notify(CmdConstant.MapCreateTroopFightHud, Id);
        Notify(CmdConstant.MapCloseTroopHudScale, Id);
    }

    private void SendTroopsNoFightEvent()
    {
        // A march can stand or move while its battle goes on, and then the signs of the fight
        // stay.
        if (Has(ArmyStatus.BATTLEING) || m_army.IsBattle)
            return;

        // Read once: a listener that changed another march's status could bind this instance to
        // that march between the notices.
        var id = Id;
        Notify(CmdConstant.MapRemoveTroopFightHud, id);
        Notify(CmdConstant.MapOpenTroopHudScale, id);
        Notify(CmdConstant.MapUpdateTroopHud, id);
    }
}
