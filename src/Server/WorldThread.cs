using System.Collections.Concurrent;

namespace Server;

/// <summary>The one thread that touches the world. Others hand it work, which it does in the order of arrival.</summary>
internal sealed class WorldThread : IDisposable
{
    private const int TickMilliseconds = 100;

    private readonly BlockingCollection<Action> _work = [];
    private readonly Thread _thread;
    private readonly Action _tick;
    private readonly Action<string> _log;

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
            return !_work.IsAddingCompleted && _work.TryAdd(work);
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
            _work.CompleteAdding();
        _thread.Join();
    }

    private void Loop()
    {
        while (!_work.IsCompleted)
        {
            if (_work.TryTake(out var work, TickMilliseconds))
                Guard(work);
            Guard(_tick);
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
