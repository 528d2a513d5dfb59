/*
 * Rounds are written into the map's data as they arrive: for each skill result first the actor,
 * then the targets, then the actor's rage. Losses from the two plain skills also take a slower
 * path: Apply sums them by entity in m_troopModDic, and a repeating timer shows the sums and
 * clears them. InitData starts that timer and OnRemove stops it. A reconnect drops the sums but
 * leaves the timer running.
 */
using Google.Protobuf.Collections;
using Protomsg;

namespace Client;

/// <summary>Applies each round of a fight to those in it: soldiers, rage and deaths. Their plain losses are shown once a second.</summary>
public sealed class PveMsgGlobalMediator : GameMediator
{
    private const uint Attack = 1, Counterattack = 2;
    private const float RoutDistance = 4;
    private const float RoutSpeed = 1.7f;

    /// <summary>The soldiers that each entity has lost since the last text, as negative numbers.</summary>
    private readonly OrderedDictionary<long, long> m_troopModDic = [];
    private Timer? m_playTroopModTimer;

    public override void OnRemove()
    {
        ClearPlayTroopModTimer();
        base.OnRemove();
    }

    public void ClearPlayTroopModTimer()
    {
        m_playTroopModTimer?.Cancel();
        m_playTroopModTimer = null;
    }

    protected override void Listen()
    {
        On<MsgGS2CLBattleRoundDataNotice>(OnBattleRoundDataNotice);
        On(CmdConstant.NetWorkReconnecting, m_troopModDic.Clear);
    }

    protected override void InitData() => m_playTroopModTimer = Timer.Start(1, PlayTroopModDic, looped: true);

    private static void UpdateSoldiers(LandObjDataBase? data, RepeatedField<Protomsg.TroopData> remaining)
    {
        if (data is ArmyLandObjData army)
        {
            army.SetSoldiers(remaining);
            TroopHelp.UpdateTroopSoldiers(army);
            Notify(CmdConstant.OnUpdateTroopSelectEffect);
        }
        else if (data is BarbarianLandObjData monster)
        {
            // The formation text is built from the monster's soldiers, so these must be set first.
            monster.SetSoldiers(remaining);
            WorldMapLogicMgr.Instance.TroopMgr?.SetFormationInfo(
                monster.objectId, Proxy<TroopProxy>().GetMonsterSoldiersDes(monster.mainHeroId, 0, monster.soldiers));
        }
    }

    /// <summary>A beaten monster backs away.</summary>
    private static void UpdateDeadState(LandObjDataBase? data)
    {
        if (data is not BarbarianLandObjData monster)
            return;

        monster.IsBattle = false;
        monster.ClearMovePath();
        // Without a figure there is no place to back away from; the monster then only stops
        // fighting and has its display refreshed.
        if (monster.gameobject.OrNull() is { } figure)
        {
            // The path runs from where the figure stands to a point behind it. Facing along Z at
            // (10, 20), it goes to (10, 16).
            monster.SetMovePath(figure.Position.XZ());
            monster.SetMovePath((figure.Position - (figure.Forward * RoutDistance)).XZ());
            monster.moveSpeed = RoutSpeed;
            monster.UpdateArmyStatus(true);
            WorldMapLogicMgr.Instance.BehaviorHandler?.ChageState(monster.objectId, monster.armyStatus);
        }

        Notify(CmdConstant.LandObjHUDUpdate, new HashSet<long> { monster.objectId });
    }

    /// <summary>Full rage is announced once. It is often spent in the same round.</summary>
    private static void UpdateAnger(LandObjDataBase? data, int rage)
    {
        if (data is not IArmyData fighter)
            return;

        // Read before the new rage overwrites the old. With a maximum of 1000, going from 900 to
        // 1000 is announced, staying at 1000 is not.
        var wasFull = fighter.Anger >= fighter.AngerMax;
        fighter.Anger = rage;
        if (!wasFull && rage >= fighter.AngerMax && data is ArmyLandObjData march)
            Notify(CmdConstant.MapObjectCheckAnger, march);
    }

    private void OnBattleRoundDataNotice(MsgGS2CLBattleRoundDataNotice notice)
    {
        foreach (var result in notice.SkillResults)
        {
            var actor = (long)result.SrcEntityId;
            // The actor's own change is what the counterattack did to him, booked under the same
            // skill as the blows he dealt.
            Apply(actor, result.SkillId, result.CounterattackTroopMod, result.SrcRemainTroop, result.SrcDead);
            var isOwn = Proxy<TroopProxy>().IsPlayOwnTroop(actor);
            foreach (var impact in result.SkillImpacts)
            {
                Apply((long)impact.TarEntityId, result.SkillId, impact.TarTroopMod, impact.TarRemainTroop, impact.TarDead);
                if (impact.TarDead && isOwn)
                    AudioManager.Instance.PlaySound(AudioEvent.UIBattleWin);
            }

            // Rage comes after all impacts, so whoever hears that it is full finds the soldiers of
            // this result already updated.
            UpdateAnger(TroopHelp.GetLandObjData(actor), result.RemainRage);
        }
    }

    private void Apply(long entityId, uint skillId, int change, RepeatedField<Protomsg.TroopData> remaining, bool isDead)
    {
        // Losses of 120 and 80 within one second show as -200. Gains and other skills are not
        // summed, but the soldiers below are set in any case.
        if (change < 0 && skillId is Attack or Counterattack)
            m_troopModDic[entityId] = m_troopModDic.GetValueOrDefault(entityId) + change;

        var data = TroopHelp.GetLandObjData(entityId);
        UpdateSoldiers(data, remaining);
        if (isDead)
            UpdateDeadState(data);
    }

    private void PlayTroopModDic()
    {
        foreach (var (entityId, losses) in m_troopModDic)
            WorldMapLogicMgr.Instance.BattleUIHandler?.SetBattleUIData(entityId, BattleUIType.BattleUI_GeneralAttack, losses, 0);
        // Cleared after showing, or the next tick would show the same losses again.
        m_troopModDic.Clear();
    }
}
