using System.Collections.Concurrent;

namespace Engine;

/// <summary>Hands work from any thread to the frame loop, first in, first out.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> s_work = new();
    private static readonly ConcurrentQueue<Action> s_paced = new();

    /// <summary>Makes <c>await</c> on the main thread resume there, with the timers. It is current throughout each frame.</summary>
    public static SynchronizationContext Context { get; } = new FrameContext();

    /// <summary>Runs the action when the loop next comes to its timers, never inside the call.</summary>
    public static void Post(Action action) => s_work.Enqueue(action);

    /// <summary>Like <see cref="Post"/>, but of these only one runs in a frame.</summary>
    public static void PostPaced(Action action) => s_paced.Enqueue(action);

    internal static void Drain()
    {
        // What is posted meanwhile waits for the next frame, or an action that posts itself would never let the frame end.
        for (var count = s_work.Count; count > 0 && s_work.TryDequeue(out var action); count--)
            Guard.Run(action);
        if (s_paced.TryDequeue(out var paced))
            Guard.Run(paced);
    }

    internal static void Clear()
    {
        s_work.Clear();
        s_paced.Clear();
    }

    private sealed class FrameContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) => MainThread.Post(() => d(state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
