/*
 * Runs iterators piecewise, a stretch per frame, from one shared list. Start runs a routine at
 * once up to its first wait; TickAll later resumes it in a frame where that wait is over. Ended
 * routines are only marked, and leave the list at the start of the next TickAll.
 */
using System.Collections;

namespace Engine;

/// <summary>
/// An iterator run across frames for a component. It yields null to wait a frame, a <see cref="Wait"/>, another routine to wait for
/// its end, or another iterator to run that first. It ends for good when its object is deactivated, parked or destroyed.
/// </summary>
public sealed class Routine
{
    private static readonly List<Routine> s_running = [];

    private readonly Stack<IEnumerator> _steps = new();
    private readonly Component _host;
    private readonly Handle _life;
    /// <summary>
    /// A count, not a flag, so switching the object off and on again between two ticks still ends
    /// the routine.
    /// </summary>
    private readonly int _activation;
    private object? _awaited;
    private double _waitStart;
    private long _waitFrame;
    private bool _stopped;

    private Routine(Component host, IEnumerator steps)
    {
        _host = host;
        _life = new Handle(host);
        _activation = host.Object.Deactivations;
        _steps.Push(steps);
    }

    public bool IsDone => _stopped || _life.IsMissing || _host.Object.Deactivations != _activation;

    public void Stop() => _stopped = true;

    internal static Routine Start(Component host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        s_running.Add(routine);
        routine.Advance();
        return routine;
    }

    internal static void StopAll() => s_running.ForEach(routine => routine.Stop());

    internal static void TickAll()
    {
        s_running.RemoveAll(static routine => routine.IsDone);
        // The count is fixed beforehand: routines started during the pass are appended and have
        // already run this frame.
        for (int i = 0, count = s_running.Count; i < count; i++)
        {
            if (s_running[i]._waitFrame < Time.Frame)
                s_running[i].Advance();
        }
    }

    private void Advance()
    {
        try
        {
            if (!IsDone && WaitIsOver())
                RunToNextWait();
        }
        catch (Exception error)
        {
            Stop();
            Log.Exception(error);
        }
    }

    /// <summary>
    /// The condition is matched first, because Until has a duration of 0 and would otherwise be
    /// over at once.
    /// </summary>
    private bool WaitIsOver() => _awaited switch
    {
        Wait { Condition: { } condition } => condition(),
        Wait wait => Time.HasReached(wait.RealTime ? Time.UnscaledNow : Time.Now, _waitStart + wait.Duration),
        Routine other => other.IsDone,
        _ => true,
    };

    private void RunToNextWait()
    {
        // Asked again after each step, since a step may stop its own routine or deactivate the
        // host.
        while (!IsDone && _steps.TryPeek(out var steps))
        {
            if (!steps.MoveNext())
            {
                // The outer iterator goes on in the same frame.
                _steps.Pop();
            }
            else if (steps.Current is IEnumerator inner)
            {
                _steps.Push(inner);
            }
            else
            {
                _awaited = steps.Current;
                _waitStart = _awaited is Wait { RealTime: true } ? Time.UnscaledNow : Time.Now;
                _waitFrame = Time.Frame;
                return;
            }
        }

        // Also lets routines that wait for this one continue.
        Stop();
    }
}
