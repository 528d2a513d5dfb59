namespace Client;

/// <summary>A state of a machine, which holds one of each class.</summary>
public interface IState
{
    string StateName { get; set; }

    /// <summary>The machine that holds it.</summary>
    IFSM? Machine { get; set; }

    /// <summary>The outermost machine of its hierarchy.</summary>
    IFSM? SuperMachine { get; set; }

    void Initialize();

    void Enter();

    /// <summary>In every frame.</summary>
    void Execute();

    void Exit();

    /// <summary>At the machine's own frequency.</summary>
    void ManualExecute();

    void PhysicsExecute();
}
