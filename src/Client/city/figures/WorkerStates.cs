/*
 * Drives a worker's rhythm of walking, working and resting, while PeopleFMS decides where to go.
 * NpcPatrolState follows the path and calls Arrive at its end, which picks the next state; the two
 * pauses count down and then have a new leg planned.
 */
namespace Client;

/// <summary>Waits for two to three seconds.</summary>
public abstract class NpcPauseState : BState
{
    private float m_sleepTime;

    public override void Initialize() => StateName = "Sleep";

    public override void Enter() => m_sleepTime = Dice.Range(2f, 3f);

    public override void Execute()
    {
        // The countdown is not reset here, so Wake has to leave this state or it would run again
        // on the next tick.
        if ((m_sleepTime -= Time.Delta) <= 0)
            Wake();
    }

    protected abstract void Wake();
}

/// <summary>A worker walks its path.</summary>
public sealed class NpcPatrolState : BState
{
    private PeopleFMS Worker => GetSuperMachine<PeopleFMS>();

    public override void Enter() => Worker.MoveNextPos();

    public override void Execute()
    {
        if (Worker.FollowPath())
            Worker.Arrive();
    }
}

/// <summary>It works at a building, or waits for its load.</summary>
public sealed class NpcBuildingState : NpcPauseState
{
    protected override void Wake()
    {
        // Plans first, because entering NpcPatrolState sets off on the path at once.
        GetSuperMachine<PeopleFMS>().GoOn();
        SuperMachine!.Fsm.ChangeState<NpcPatrolState>();
    }
}

/// <summary>It rests between two strolls.</summary>
public sealed class NpcIdleState : BHState
{
    public override void AddStates()
    {
        Fsm.AddState<NpcChooseToPatrolState>();
        Fsm.AddState<NpcSleepState>();
        Fsm.SetInitialState<NpcSleepState>();
    }
}

public sealed class NpcSleepState : NpcPauseState
{
    protected override void Wake()
    {
        GetSuperMachine<PeopleFMS>().WalkAround();
        // Machine is the inner machine of the rest; the state entered there passes control to the
        // outer one.
        Machine!.Fsm.ChangeState<NpcChooseToPatrolState>();
    }
}

public sealed class NpcChooseToPatrolState : BState
{
    public override void Enter() => SuperMachine!.Fsm.ChangeState<NpcPatrolState>();
}
