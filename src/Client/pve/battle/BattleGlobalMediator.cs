/*
 * Each round notice becomes calls on the map's battle display: first the skill results in their
 * order, then one sweep over the land objects for statuses that have arrived. The class keeps
 * nothing between rounds; new statuses wait in lists on the fighters and are emptied once shown.
 * Two other notices lead here as well, for a finished city and for a captain's level. The handlers
 * behind Map may be absent, and then the call does nothing.
 */
using Protomsg;
using static Client.BattleUIType;

namespace Client;

/// <summary>Turns the rounds of a fight into what is shown of them: who casts, who is struck, the numbers, and the statuses.</summary>
public sealed class BattleGlobalMediator : GameMediator
{
    private const long Fighting = (long)ArmyStatus.BATTLEING;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public static void OnBattleRoundPlay(MsgGS2CLBattleRoundDataNotice round)
    {
        // A round seen from further out is dropped before the sweep, so the statuses stay in their
        // lists until a round that is shown.
        if (Global<GlobalViewLevelMediator>().GetViewLevel() > MapViewLevel.Tactical)
            return;

        foreach (var result in round.SkillResults)
            UpdateSkillDamageHeal(result);
        UpdateSkillStatusEffect();
    }

    public static bool CheckTargetIsMapObj(long id) => TroopHelp.GetLandObjData(id) is IArmyData army
        && TroopHelp.IsHaveAnyState(army.EnumArmyStatus, ArmyStatus.COLLECTING | ArmyStatus.GARRISONING);

    protected override void Listen()
    {
        On(CmdConstant.CreateCityDone, SetBuildIngState);
        On(CmdConstant.FightUpdateHeroLevel, UpdateHeroLevel);
        On<MsgGS2CLBattleRoundDataNotice>(OnBattleRoundPlay);
    }

    private static void Show(long id, BattleUIType type, long parm1, long parm2 = 0) =>
        Map.BattleUIHandler?.SetBattleUIData(id, type, parm1, parm2);

    private static void UpdateSkillDamageHeal(SkillResult result)
    {
        var (caster, skill) = ((long)result.SrcEntityId, (int)result.SkillId);
        var isAnnounced = SkillEffects.IsAnnounced(skill);
        // A skill without impacts is not announced. With several, only the first target goes
        // along.
        if (isAnnounced && result.SkillImpacts is [var first, ..])
            Announce(caster, skill, (long)first.TarEntityId);
        foreach (var impact in result.SkillImpacts)
        {
            var target = (long)impact.TarEntityId;
            // A caster who strikes himself gets no struck mark, but his number is still shown. A
            // target that collects or garrisons is marked on its building instead.
            if (isAnnounced && target != caster)
                Show(CheckTargetIsMapObj(target) ? FightAnchor.GetBuildingID(target) : target, BattleUI_ShowBeAttack, skill);
            // A change of 300 shows as healing, -300 as a loss with its skill, and 0 shows no
            // number.
            if (impact.TarTroopMod > 0)
                Show(target, BattleUI_AddBlood, impact.TarTroopMod);
            else if (impact.TarTroopMod < 0)
                Show(target, BattleUI_HP, impact.TarTroopMod, skill);
        }
    }

    private static void Announce(long caster, int skill, long target)
    {
        if (Map.TroopMgr?.isHeroPlaySkill(caster, skill) == true)
        {
            Show(caster, BattleUI_MainPlaySkill, skill);
        }
        else if (Map.TroopMgr?.isVicePlaySkill(caster, skill) == true)
        {
            Show(caster, BattleUI_ViceSkill, skill);
            Show(FightAnchor.ShownId(caster), BattleUI_ShowViceHead, skill);
        }

        Show(caster, BattleUI_Skills, skill, target);
    }

    /// <summary>Each status that has come since the last round is named once. The newest also gets its effect.</summary>
    private static void UpdateSkillStatusEffect()
    {
        foreach (var node in Proxy<LandObjNodeProxy>().GetAllLandObjNode().Values)
        {
            // An army must also have its update flag raised; for other armed fighters a list that
            // is not empty is enough.
            if (node.NodeData is not ArmedLandObjData { LstSkillStatusDatas: [var newest, ..] statuses } fighter
                || fighter is ArmyLandObjData { IsSkillStatusUpdated: false })
                continue;

            Show(fighter.objectId, BattleUI_BuffSkill, newest.StatusID);
            foreach (var status in statuses)
                Map.BattleUIHandler?.PushBattleBuff(fighter.objectId, status.StatusID);
            // Without emptying the list, the next round would name the same statuses again.
            statuses.Clear();
            fighter.IsSkillStatusUpdated = false;
        }
    }

    /// <summary>A city that is built in the middle of its fight shows that fight.</summary>
    private static void SetBuildIngState(long ownerId)
    {
        // The fighting bit is added to the status, so that the city's other states are kept.
        if (Proxy<CityBuildingProxy>().GetCastleDataByRid(ownerId) is { IsBattle: true } besieged)
            Map.BehaviorHandler?.ChageState(besieged.objectId, besieged.armyStatus | Fighting);
    }

    private static void UpdateHeroLevel(long heroId)
    {
        if (Proxy<TroopProxy>().GetPlayerArmys().Find(army => army.mainHeroId == heroId && army.gameobject.Exists()) is { } led)
            Show(led.objectId, BattleUIType.UpdateHeroLevel, heroId);
    }
}
