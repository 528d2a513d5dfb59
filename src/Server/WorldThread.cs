namespace Server;

/// <summary>The one thread that touches the world. Others hand it work, which it does in the order of arrival.</summary>
internal sealed class WorldThread : IDisposable
{
    private const int TickMilliseconds = 100;

    private readonly Queue<Action> _work = [];
    private readonly Thread _thread;
    private readonly Action _tick;
    private readonly Action<string> _log;
    private bool _isStopping;

    /// <param name="tick">Runs after each piece of work, and ten times a second while there is none.</param>
    /// <param name="log">Hears of work that has thrown.</param>
    public WorldThread(Action tick, Action<string> log)
    {
        _tick = tick;
        _log = log;
        _thread = new Thread(Loop) { IsBackground = true, Name = "Server world" };
        _thread.Start();
    }

    /// <returns>False if the thread has stopped.</returns>
    public bool Post(Action work)
    {
        lock (_work)
        {
            if (_isStopping)
                return false;

            _work.Enqueue(work);
            Monitor.Pulse(_work);
            return true;
        }
    }

    /// <summary>Posts the work and waits until it is done.</summary>
    public void Run(Action work)
    {
        var done = new TaskCompletionSource();
        var posted = Post(() =>
        {
            Guard(work);
            done.SetResult();
        });
        if (posted)
            done.Task.Wait();
    }

    /// <summary>Finishes what has been posted, then stops.</summary>
    public void Dispose()
    {
        lock (_work)
        {
            _isStopping = true;
            Monitor.Pulse(_work);
        }

        _thread.Join();
    }

    private void Loop()
    {
        while (AwaitWork(out var work))
        {
            if (work != null)
                Guard(work);
            Guard(_tick);
        }
    }

    /// <summary>A monitor waits without keeping the processor awake, as the framework's blocking collections do at first.</summary>
    /// <returns>False once all is done and no more will come.</returns>
    private bool AwaitWork(out Action? work)
    {
        lock (_work)
        {
            if (_work.Count == 0 && !_isStopping)
                Monitor.Wait(_work, TickMilliseconds);
            return _work.TryDequeue(out work) || !_isStopping;
        }
    }

    private void Guard(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            _log(error.ToString());
        }
    }
}
