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

    /// <summary>Reads all recipes before the first is drawn, so that a fault in the last one is told as soon.</summary>
    public static List<TResult> Of<T, TResult>(IReadOnlyList<T> items, Func<T, TResult> read)
    {
        var results = new TResult[items.Count];
        Each(Enumerable.Range(0, items.Count), index => results[index] = read(items[index]));
        return [.. results];
    }
}
