namespace Engine;

/// <summary>Work on other threads: short parallel loops, and jobs whose end a clock that is stepped by hand can wait for.</summary>
public static class Workers
{
    private static readonly ParallelOptions s_options = new() { MaxDegreeOfParallelism = 4 };
    private static readonly List<(Task Job, long Start)> s_jobs = [];

    static Workers() => GameLoop.Resetting += () => Forget(static _ => true);

    /// <summary>The loop has ended when the call returns, also when a step has thrown.</summary>
    /// <exception cref="AggregateException">What the steps threw.</exception>
    public static void For(int count, Action<int> step) => Parallel.For(0, count, s_options, step);

    /// <summary>Names a job whose result a later frame expects, so that in a script it takes no game time.</summary>
    public static T Watch<T>(T job) where T : Task
    {
        Forget(static entry => entry.Job.IsCompleted);
        lock (s_jobs)
            s_jobs.Add((job, TimeProvider.System.GetTimestamp()));
        return job;
    }

    /// <summary>
    /// Waits for the watched jobs. One that is older than the limit may itself wait for the game, and gets only a moment.
    /// </summary>
    internal static void AwaitJobs(TimeSpan limit)
    {
        Forget(static entry => entry.Job.IsCompleted);
        (Task Job, long Start)[] running;
        lock (s_jobs)
            running = s_jobs.Count == 0 ? [] : [.. s_jobs];

        foreach (var (job, start) in running)
            Task.WaitAny([job], (int)Math.Max(2, (limit - TimeProvider.System.GetElapsedTime(start)).TotalMilliseconds));
    }

    private static void Forget(Predicate<(Task Job, long Start)> which)
    {
        lock (s_jobs)
            s_jobs.RemoveAll(which);
    }
}
