using System.Runtime.ExceptionServices;

namespace Content;

/// <summary>Spreads drawing over the processor's cores.</summary>
public static class Work
{
    /// <summary>Like <see cref="Parallel"/>, but a fault in a recipe comes out as itself, with its file and line.</summary>
    public static void Each<T>(IEnumerable<T> items, Action<T> action)
    {
        try
        {
            Parallel.ForEach(items, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, action);
        }
        catch (AggregateException errors)
        {
            ExceptionDispatchInfo.Throw(errors.Flatten().InnerExceptions[0]);
        }
    }
}
