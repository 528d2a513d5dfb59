using System.Collections;

namespace Client;

/// <summary>Runs a slow step on a thread of its own. A routine yields it to wait for its end.</summary>
public sealed class TessivWaitForThreadedTask : IEnumerator
{
    private volatile bool m_isRunning = true;

    public TessivWaitForThreadedTask(Action action) => Workers.Watch(Task.Factory.StartNew(
        () => Run(action), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default));

    public bool isRunning => m_isRunning;

    /// <summary>What ended the step early, or null.</summary>
    public Exception? Error { get; private set; }

    object? IEnumerator.Current => null;

    bool IEnumerator.MoveNext() => isRunning;

    void IEnumerator.Reset() => throw new NotSupportedException();

    private void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Error = error;
        }

        m_isRunning = false;
    }
}
