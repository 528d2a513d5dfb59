/*
 * ChageState picks the behaviour for the object's kind, stores the old and new status in it, and
 * lets Act bind it and make the call. A behaviour is shared by the objects of its kind, so what
 * Init binds holds good only until the next object is bound. Init of this class has to fill the
 * table first, since a kind without an entry is ignored.
 */
using static Client.ArmyStatus;

namespace Client;

/// <summary>
/// Turns an object's status into one call of the behaviour of its kind. The same status again starts the next leg of a path.
/// </summary>
public sealed class BehaviorMgr : IBehaviorHandler
{
    private readonly Dictionary<BehaviorType, Behavior> m_behaviors = [];

    public void Init()
    {
        m_behaviors[BehaviorType.PlayTroop] = new PlayBehavior();
        m_behaviors[BehaviorType.Monster] = new MonsterBehavior();
        m_behaviors[BehaviorType.Scout] = new ScoutBehavior();
        m_behaviors[BehaviorType.BuildingFight] = new BuildingFightBehavior();
        // A second instance, so marches and rallies keep separate State and LastState.
        m_behaviors[BehaviorType.PlayRallyBehavior] = new PlayBehavior();
        m_behaviors[BehaviorType.TransportBehavior] = new TransportBehavior();
    }

    public void Clear()
    {
    }

    public void Add(BehaviorType type, Behavior behavior) => m_behaviors[type] = behavior;

    /// <summary>
    /// Init registers nothing for None or GuardianBehavior, so these give null unless Add has
    /// supplied a behaviour.
    /// </summary>
    public Behavior? GetIBehavior(BehaviorType type) => m_behaviors.GetValueOrDefault(type);

    /// <summary>What is not drawn has none, but for a march that gathers inside a resource point.</summary>
    public Behavior? CreateBehaviorFactory(long id) => GetIBehavior(TroopHelp.GetLandObjData(id) switch
    {
        null => BehaviorType.None,
        var data when data.gameobject.IsMissing() =>
            data is ArmyLandObjData { collectEntityId: not 0 } ? BehaviorType.BuildingFight : BehaviorType.None,
        { objectType: RssType.Scouts } => BehaviorType.Scout,
        { objectType: RssType.Transport } => BehaviorType.TransportBehavior,
        { objectType: RssType.Troop } => BehaviorType.PlayTroop,
        ArmyLandObjData { isRally: true } => BehaviorType.PlayRallyBehavior,
        { objectType: RssType.Guardian } => BehaviorType.GuardianBehavior,
        var data => TroopHelp.IsMonsterType(data.objectType) ? BehaviorType.Monster : BehaviorType.BuildingFight,
    });

    public void ChageState(long id, long armyStatus)
    {
        if (CreateBehaviorFactory(id) is not { } behavior)
            return;

        // This notice does not depend on Act, so a failed monster gets it even when its status is
        // not one of fighting.
        if (TroopHelp.IsHaveState(armyStatus, MONSTER_FAILED))
            Notify(CmdConstant.MapCreateShottTextHud, id);
        (behavior.LastState, behavior.State) = (behavior.State, armyStatus);
        if (Act(behavior, id, (ArmyStatus)armyStatus))
            Notify(CmdConstant.MapCreateShottTextHud, id);
    }

    /// <returns>Whether the object fights.</returns>
    private static bool Act(Behavior behavior, long id, ArmyStatus status)
    {
        // Without a binding no On method runs, but the status still decides the result, so
        // ChageState can notify of a fight that nothing shows.
        var isBound = behavior.Init(id);
        // The order of the cases matters: a status with both FOLLOWUP and MOVE counts as pursuit.
        // A fight without a target falls through to idle, unless IsAttackBuilding accepts the kind
        // of object.
        switch (TroopHelp.GetTroopState((long)status))
        {
            case ENMU_FORMATION_STATE.MOVE when status.HasFlag(FOLLOWUP):
                Call(static bound => bound.OnFIGHTANDFOLLOWUP());
                return true;
            case ENMU_FORMATION_STATE.MOVE when status.HasFlag(MOVE):
                Call(static bound => bound.OnFIGHTMOVE());
                return true;
            case ENMU_FORMATION_STATE.MOVE:
                Call(static bound => bound.OnMOVE());
                return status.HasFlag(BATTLEING);
            case ENMU_FORMATION_STATE.FIGHT when TroopHelp.GetLandObjData(id) is { } data
                && (data is FightingLandObjData { targetId: not 0 } || TroopHelp.IsAttackBuilding(data.objectType)):
                Call(static bound => bound.OnFIGHT());
                return true;
            default:
                Call(static bound => bound.OnIDLE());
                return false;
        }

        void Call(Action<Behavior> operation)
        {
            if (isBound)
                operation(behavior);
        }
    }
}
