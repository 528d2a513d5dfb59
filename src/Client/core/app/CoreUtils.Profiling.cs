using System.Diagnostics;

namespace Client;

// Aids for finding out where time goes.
public static partial class CoreUtils
{
    public static bool EnableMonoStartDebug;
    public static bool EnableMonoAwakeDebug;
    public static bool EnableProfiler;

    private static readonly Stack<(string Name, long Start)> s_samples = new();

    /// <summary>Opens a named section. The calls are compiled only into builds that define PROFILE.</summary>
    [Conditional("PROFILE")]
    public static void BeginSample(string key, params object?[] values) =>
        s_samples.Push((values.Length == 0 ? key : string.Format(key, values), Stopwatch.GetTimestamp()));

    /// <summary>Closes the latest section and logs how long it took.</summary>
    [Conditional("PROFILE")]
    public static void EndSample()
    {
        if (s_samples.TryPop(out var sample))
            Log.Info($"{sample.Name}: {Stopwatch.GetElapsedTime(sample.Start).TotalMilliseconds:0.###} ms");
    }

    /// <summary>While <see cref="EnableProfiler"/> is set, calls each listener of a callback in a section of its own.</summary>
    public static void SampleAction(string key, Delegate? callback, params object?[] args)
    {
        if (!EnableProfiler || callback == null)
            return;

        foreach (var listener in callback.GetInvocationList())
        {
            BeginSample("{0} {1} {2}", key, listener.Target, listener.Method);
            listener.DynamicInvoke(args);
            EndSample();
        }
    }

    public static void MonoStartTimeDebug(double since, SceneObject sceneObject)
    {
        if (EnableMonoStartDebug)
            Log.Info($"{sceneObject.Name} start time {Time.RealNow - since}");
    }

    public static void MonoAwakeTimeDebug(double since, SceneObject sceneObject)
    {
        if (EnableMonoAwakeDebug)
            Log.Info($"{sceneObject.Name} awake time {Time.RealNow - since}");
    }
}
