namespace Content;

/// <summary>A fault in a source file, worded so that build tools and editors link to its place.</summary>
public sealed class ContentException(string file, int line, string problem, Exception? cause = null)
    : Exception($"{file}({line}): error CONTENT: {problem}", cause)
{
    /// <summary>Writes why the content cannot be built; with a trace where it may be the compiler's fault, and not that of a source or the disk.</summary>
    public static void Tell(Exception fault)
    {
        foreach (var one in fault is AggregateException many ? many.Flatten().InnerExceptions.DistinctBy(one => one.Message) : [fault])
        {
            Console.Error.WriteLine(one switch
            {
                ContentException { InnerException: { } cause } => $"{one.Message}\n{cause.StackTrace}",
                ContentException => one.Message,
                IOException => $"error CONTENT: {one.Message}",
                _ => $"error CONTENT: {one}",
            });
        }
    }
}
