namespace Engine;

/// <summary>Calls back after a time, once or in a loop. The first tick is in the next frame, whatever the duration.</summary>
public sealed class Timer
{
    private static readonly List<Timer> s_running = [];
    private static readonly Comparison<Timer> s_byDueTime = (a, b) =>
        a._overdue != b._overdue ? b._overdue.CompareTo(a._overdue) : a._number.CompareTo(b._number);

    private static long s_started;

    private readonly long _number = s_started++;
    private readonly long _firstFrame = Time.Frame + 1;
    private readonly Handle _owner;
    private Action? _onComplete;
    private Action<float>? _onUpdate;
    private double _periodStart;
    private double? _pausedAt;
    private double _overdue;
    private bool _servesEngine;

    private Timer(double seconds, bool looped, bool realTime, EngineObject? owner)
    {
        Duration = seconds;
        IsLooped = looped;
        UsesRealTime = realTime;
        _owner = new Handle(owner);
        _periodStart = Now;
    }

    /// <summary>How many have not ended yet.</summary>
    public static int Running => s_running.Count(timer => !timer.IsDone);

    /// <summary>The length of the current period; a change counts from this period's start.</summary>
    public double Duration { get; set; }

    public bool IsLooped { get; }

    public bool UsesRealTime { get; }

    /// <summary>A one-shot timer has fired.</summary>
    public bool IsCompleted { get; private set; }

    public bool IsCancelled { get; private set; }

    public bool IsPaused => _pausedAt != null;

    /// <summary>It will not call again: completed, cancelled, or its owner is gone.</summary>
    public bool IsDone => IsCompleted || IsCancelled || _owner.HasEnded;

    /// <summary>Seconds since the current period began, at most <see cref="Duration"/>.</summary>
    public double Elapsed => Math.Min((_pausedAt ?? Now) - _periodStart, Duration);

    private double Now => UsesRealTime ? Time.UnscaledNow : Time.Now;

    /// <param name="seconds">0 fires in the next frame; a loop of 0 fires in every frame.</param>
    /// <param name="onComplete">Runs at the end of each period, at most once a frame.</param>
    /// <param name="onUpdate">Runs in every frame before the completion, with the seconds since the period began.</param>
    /// <param name="looped">Whether the next period starts at each completion.</param>
    /// <param name="realTime">Whether the time scale is ignored.</param>
    /// <param name="owner">Ends the timer silently when it is destroyed or parked. Without one the timer outlives its window.</param>
    public static Timer Start(
        double seconds, Action? onComplete, Action<float>? onUpdate = null, bool looped = false, bool realTime = false,
        EngineObject? owner = null)
    {
        var timer = new Timer(seconds, looped, realTime, owner) { _onComplete = onComplete, _onUpdate = onUpdate };
        s_running.Add(timer);
        return timer;
    }

    /// <summary>Cancels what <see cref="Start"/> has started. Repeated calls and delayed destroys go on.</summary>
    public static void CancelAll()
    {
        foreach (var timer in s_running.FindAll(timer => !timer._servesEngine))
            timer.Cancel();
    }

    /// <summary>Harmless when repeated, and allowed inside the timer's own callbacks.</summary>
    public void Cancel()
    {
        IsCancelled = !IsCompleted;
        _onComplete = null;
        _onUpdate = null;
    }

    public void Pause() => _pausedAt ??= Now;

    public void Resume()
    {
        _periodStart += Now - (_pausedAt ?? Now);
        _pausedAt = null;
    }

    internal static void Reset() => s_running.ForEach(timer => timer.Cancel());

    /// <summary>Marks it as the clockwork of another facility, which <see cref="CancelAll"/> must not stop.</summary>
    internal Timer ForEngine()
    {
        _servesEngine = true;
        return this;
    }

    internal static void TickAll()
    {
        s_running.RemoveAll(static timer => timer.IsDone);
        using var _ = PooledList.Rent(out List<Timer> due);
        for (int i = 0, count = s_running.Count; i < count; i++)
        {
            if (s_running[i].Update())
                due.Add(s_running[i]);
        }

        if (due.Count > 1)
            due.Sort(s_byDueTime);
        foreach (var timer in due)
            timer.Complete();
    }

    /// <returns>Whether the period is over.</returns>
    private bool Update()
    {
        if (IsDone || IsPaused || Time.Frame < _firstFrame)
            return false;

        Guard.Run(_onUpdate, (float)Elapsed);
        _overdue = Math.Round(Now - (_periodStart + Duration), 7);
        return Time.HasReached(Now, _periodStart + Duration);
    }

    private void Complete()
    {
        if (IsDone || IsPaused)
            return;

        if (IsLooped)
            _periodStart = Now;
        else
            IsCompleted = true;
        Guard.Run(_onComplete);
    }
}
