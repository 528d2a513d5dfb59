/*
 * Gives a state its name and typed access to its machines, which must be assigned before the
 * getters are of use.
 */
namespace Client;

/// <summary>A state that does nothing until its hooks are overridden.</summary>
public class BState : IState
{
    public string StateName { get; set; } = "";

    public IFSM? Machine { get; set; }

    public IFSM? SuperMachine { get; set; }

    /// <summary>
    /// Throws if the machine is not a T.
    /// </summary>
    public T GetMachine<T>() => (T)Machine!;

    public T GetSuperMachine<T>() => (T)SuperMachine!;

    public virtual void Initialize()
    {
        // A name set earlier stays; otherwise the runtime subclass supplies it, so overrides must
        // call the base.
        if (StateName.Length == 0)
            StateName = GetType().Name;
    }

    public virtual void Enter()
    {
    }

    public virtual void Execute()
    {
    }

    public virtual void Exit()
    {
    }

    public virtual void ManualExecute()
    {
    }

    public virtual void PhysicsExecute()
    {
    }
}
