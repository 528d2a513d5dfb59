namespace Engine;

/// <summary>The kinds of console message. The numbers are stored in settings.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>The engine's console. Any thread may write to it.</summary>
public static class Log
{
    /// <summary>Raised on the writing thread for each message that passes the filter: message, stack trace (or empty), kind.</summary>
    public static event Action<string, string, LogKind>? Written;

    public static bool Enabled { get; set; } = true;

    /// <summary>Kinds up to this one pass; exceptions always do, and the filter <see cref="LogKind.Exception"/> passes only them.</summary>
    public static LogKind Filter { get; set; } = LogKind.Warning;

    /// <summary>Where messages are printed; null prints nothing.</summary>
    public static TextWriter? Output { get; set; } = Console.Error;

    /// <summary>Whether a stack trace is printed too. The listeners get it in any case.</summary>
    public static bool PrintsTraces { get; set; } = true;

    public static bool IsAllowed(LogKind kind) =>
        Enabled && (kind == LogKind.Exception || (Filter != LogKind.Exception && kind <= Filter));

    public static void Info(string message) => Write(LogKind.Log, message);

    /// <summary>A composed message costs nothing while the filter keeps it out, as it does in play.</summary>
    public static void Info(ref InfoText message)
    {
        if (message.IsWanted)
            Write(LogKind.Log, message.ToString());
    }

    public static void Warning(string message) => Write(LogKind.Warning, message);

    public static void Error(string message) => Write(LogKind.Error, message);

    public static void Exception(Exception error) => Write(LogKind.Exception, $"{error.GetType().Name}: {error.Message}", error.ToString());

    public static void Write(LogKind kind, string message, string stackTrace = "")
    {
        if (!IsAllowed(kind))
            return;
        Print($"[{kind}] {(stackTrace.Length > 0 && PrintsTraces ? stackTrace : message)}");
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(message, stackTrace, kind);
            }
            catch (Exception error)
            {
                // Every guard ends here, so nothing may be thrown on; and telling the listeners would go round in circles.
                Print($"[{LogKind.Exception}] {(PrintsTraces ? error : error.Message)}");
            }
        }
    }

    // The terminal can have been closed, or the disk behind it be full.
    internal static void Print(string line)
    {
        try
        {
            Output?.WriteLine(line);
        }
        catch (IOException)
        {
            Output = null;
        }
    }
}
