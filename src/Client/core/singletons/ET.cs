namespace Client;

/// <summary>The one set in which record mirrors report the fields that their latest update has copied.</summary>
public static class ET
{
    /// <summary>Valid until the next update that asks for a report: read it at once.</summary>
    public static readonly HashSet<string> ATTR = [];
}
