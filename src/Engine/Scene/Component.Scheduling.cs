using System.Collections;

namespace Engine;

public abstract partial class Component
{
    private List<(Action Action, Timer Timer)>? _repeats;

    /// <summary>Runs an iterator at once up to its first wait. Unless the component is active and enabled it gives null.</summary>
    public Routine? StartRoutine(IEnumerator steps) => MayRun ? Routine.Start(this, steps) : null;

    /// <summary>Calls an action after a delay and then at an interval, in game time, until the component is missing.</summary>
    public void Repeat(Action action, double delay, double interval)
    {
        Timer timer = null!;
        timer = Timer.Start(delay, Call, looped: true, owner: this).ForEngine();
        _repeats ??= [];
        _repeats.RemoveAll(repeat => repeat.Timer.IsDone);
        _repeats.Add((action, timer));

        void Call()
        {
            timer.Duration = interval;
            action();
        }
    }

    /// <summary>Ends the repeated calls of one action, or all.</summary>
    public void CancelRepeat(Action? action = null)
    {
        foreach (var repeat in _repeats ?? [])
        {
            if (action == null || repeat.Action == action)
                repeat.Timer.Cancel();
        }
    }
}
