namespace Client;

/// <summary>A state that is a machine itself. Each time that it is entered, that machine begins anew.</summary>
public abstract class BHState : BState, IFSM
{
    public BFSM Fsm { get; } = new();

    public abstract void AddStates();

    public override void Initialize()
    {
        base.Initialize();
        if (!Fsm.Prepare(this, SuperMachine ?? this))
            throw new InvalidOperationException(BFSM.NoInitialState(this));
    }

    public override void Enter()
    {
        Fsm.SetInitialStateToCurrentState();
        Fsm.CurrentState?.Enter();
    }

    public override void Execute() => Fsm.OnExecute();

    public override void Exit() => Fsm.CurrentState?.Exit();

    public override void ManualExecute() => Fsm.OnManualExecute();

    public override void PhysicsExecute() => Fsm.OnPhysicsExecute();
}
