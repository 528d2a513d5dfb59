/*
 * Sends a figure back and forth between the two points of its WorldPaths, which must be filled
 * before the first walk. The idle state is a small machine of its own: its sleep runs out, it
 * changes to SoldierFindPointToPatrol, and that at once moves the outer machine on to the patrol.
 */
using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client;

/// <summary>The mind of a patrol on the wall: it rests, walks to the other end of its beat, and so on for ever.</summary>
public sealed class CityNpcFSM : MonoFSM
{
    public CityNpc Owner => field ??= Get<CityNpc>()!;

    public override void AddStates()
    {
        Fsm.AddState<SoldierIdleState>();
        Fsm.AddState<SoldierPatrolState>();
        Fsm.SetInitialState<SoldierIdleState>();
    }
}

public sealed class SoldierIdleState : BHState
{
    public override void AddStates()
    {
        Fsm.AddState<SoldierFindPointToPatrol>();
        Fsm.AddState<SoldierSleepState>();
        Fsm.SetInitialState<SoldierSleepState>();
    }
}

public sealed class SoldierSleepState : NpcPauseState
{
    protected override void Wake() => Machine!.Fsm.ChangeState<SoldierFindPointToPatrol>();
}

public sealed class SoldierFindPointToPatrol : BState
{
    public override void Enter() => SuperMachine!.Fsm.ChangeState<SoldierPatrolState>();
}

public sealed class SoldierPatrolState : BState
{
    private const float Speed = 0.09f;

    private CityNpc Patrol => GetSuperMachine<CityNpcFSM>().Owner;

    public override void Enter() => CityNpc.SetNpcStatus(Patrol, Status.MOVE, Patrol.WorldPaths[0], Patrol.WorldPaths[1], Speed);

    public override void Execute()
    {
        if (!Patrol.IsStop())
            return;

        // The sleep begins here, but this method still runs on to its end.
        SuperMachine!.Fsm.ChangeState<SoldierIdleState>();
        CityNpc.SetNpcStatus(Patrol, Status.IDLE, Patrol.WorldPaths[1], Patrol.WorldPaths[1]);
        // Comes after the status above, which needs the point just reached; the next walk then
        // starts from there.
        Patrol.WorldPaths.Reverse();
    }
}
