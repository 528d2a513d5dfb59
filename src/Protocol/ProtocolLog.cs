namespace Protocol;

/// <summary>Where this assembly reports what it drops. The program points it at its log; until then it is the error stream.</summary>
public static class ProtocolLog
{
    /// <summary>Called on whichever thread met the fault.</summary>
    public static Action<string> Error { get; set; } = text => Console.Error.WriteLine(text);
}
