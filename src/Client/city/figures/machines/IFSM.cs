namespace Client;

/// <summary>Whatever is a state machine: a plain one, a component, or a state with states of its own.</summary>
public interface IFSM
{
    /// <summary>Holds its states and changes between them.</summary>
    BFSM Fsm { get; }

    /// <summary>Registers its states and names the initial one.</summary>
    void AddStates();
}
