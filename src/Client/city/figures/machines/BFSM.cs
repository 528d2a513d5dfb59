namespace Client;

/// <summary>A state machine that its owner ticks. A hook may change the state again: that change is done before the hook returns.</summary>
public class BFSM : IFSM
{
    /// <summary>The seconds between two manual steps.</summary>
    public float ManualUpdateFrequency { get; set; }

    public string MachineName { get; set; } = "";

    public OrderedDictionary<Type, IState> States { get; } = [];

    public IState? CurrentState { get; private set; }

    public IState? InitialState { get; private set; }

    /// <summary>Only while the current one exits.</summary>
    public IState? NextState { get; private set; }

    public IState? PreviousState { get; private set; }

    BFSM IFSM.Fsm => this;

    public virtual void AddStates()
    {
    }

    public void Initialize()
    {
        if (!Prepare(this, this))
            throw new InvalidOperationException(NoInitialState(this));
        CurrentState!.Enter();
    }

    /// <summary>One that is there already stays.</summary>
    public void AddState<T>() where T : IState, new()
    {
        if (!ContainsState<T>())
            States.Add(typeof(T), new T { SuperMachine = this });
    }

    public void RemoveState<T>() => States.Remove(typeof(T));

    public void RemoveAllStates() => States.Clear();

    public bool ContainsState<T>() => States.ContainsKey(typeof(T));

    public T GetState<T>() => (T)States[typeof(T)];

    public List<T> GetStates<T>() => [.. States.Values.Cast<T>()];

    public T? GetCurrentState<T>() => (T?)CurrentState;

    public T? GetInitialState<T>() => (T?)InitialState;

    public T? GetPreviousState<T>() => (T?)PreviousState;

    /// <summary>A derived class does not count.</summary>
    public bool IsCurrentState<T>() => CurrentState?.GetType() == typeof(T);

    public bool IsPreviousState<T>() => PreviousState?.GetType() == typeof(T);

    /// <summary>No hook runs.</summary>
    public void SetCurrentState<T>() => CurrentState = States[typeof(T)];

    public void SetInitialState<T>() => InitialState = States[typeof(T)];

    public void SetInitialStateToCurrentState() => CurrentState = InitialState;

    public void ChangeState<T>() => ChangeState(typeof(T));

    public void GoToPreviousState() => ChangeState(PreviousState!.GetType());

    /// <summary>The current state too exits and enters again.</summary>
    public void ChangeState(Type type)
    {
        if (!States.TryGetValue(type, out var next))
        {
            Log.Error($"{GetType().Name} could not be found in the state machine{type.FullName}");
            return;
        }

        (PreviousState, NextState) = (CurrentState, next);
        if (CurrentState == null)
            Log.Error(GetType().Name + " CurrentState is NULL");
        CurrentState?.Exit();
        (CurrentState, NextState) = (next, null);
        next.Enter();
    }

    public void OnExecute() => CurrentState?.Execute();

    public void OnManualExecute() => CurrentState?.ManualExecute();

    public void OnPhysicsExecute() => CurrentState?.PhysicsExecute();

    internal static string NoInitialState(IFSM machine) =>
        $"\n{machine.GetType().Name}Initial state not specified.\tSpecify the initial state inside the AddStates()!!!\n";

    /// <summary>Takes its owner's states and initializes them, entering none. False if the owner names no initial state.</summary>
    internal bool Prepare(IFSM owner, IFSM outermost)
    {
        if (MachineName.Length == 0)
            MachineName = owner.GetType().Name;
        owner.AddStates();
        if ((CurrentState = InitialState) == null)
            return false;

        foreach (var state in States.Values)
        {
            (state.Machine, state.SuperMachine) = (owner, outermost);
            state.Initialize();
        }

        return true;
    }
}
