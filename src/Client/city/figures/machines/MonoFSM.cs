using System.Collections;

namespace Client;

/// <summary>A state machine as a component: it begins when the component starts, and ticks itself.</summary>
public abstract class MonoFSM : Component, IFSM
{
    private Routine? m_manualRoutine;

    public BFSM Fsm { get; } = new();

    public abstract void AddStates();

    public void Initialize()
    {
        if (!Fsm.Prepare(this, this))
        {
            Log.Info(BFSM.NoInitialState(this));
            return;
        }

        Fsm.CurrentState!.Enter();
        StartManualExecute();
    }

    /// <summary>A routine that is running takes it up at its next wait.</summary>
    public void SetUpdateFrequency(float seconds)
    {
        Fsm.ManualUpdateFrequency = seconds;
        StartManualExecute();
    }

    public void StartManualExecute()
    {
        if (Fsm.ManualUpdateFrequency > 0 && m_manualRoutine == null)
            m_manualRoutine = StartRoutine(ManualSteps());
    }

    public void StopManualExecute()
    {
        m_manualRoutine?.Stop();
        m_manualRoutine = null;
    }

    /// <summary>Before it has started there is nothing to change: its initial state will take up what it was told.</summary>
    protected void ChangeState<T>()
    {
        if (Fsm.CurrentState != null)
            Fsm.ChangeState<T>();
    }

    protected override void OnStart() => Initialize();

    protected override void OnUpdate() => Fsm.OnExecute();

    protected override void OnFixedUpdate() => Fsm.OnPhysicsExecute();

    private IEnumerator ManualSteps()
    {
        while (true)
        {
            Fsm.OnManualExecute();
            yield return Wait.Seconds(Fsm.ManualUpdateFrequency);
        }
    }
}
