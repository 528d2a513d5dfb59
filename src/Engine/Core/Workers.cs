namespace Engine;

/// <summary>Short parallel loops. They have ended when the call returns, also when a step has thrown.</summary>
public static class Workers
{
    private static readonly ParallelOptions s_options = new() { MaxDegreeOfParallelism = 4 };

    /// <exception cref="AggregateException">What the steps threw.</exception>
    public static void For(int count, Action<int> step) => Parallel.For(0, count, s_options, step);
}
