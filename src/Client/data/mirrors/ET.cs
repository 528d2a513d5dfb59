namespace Client;

/// <summary>The one set in which record mirrors report the fields that their latest update has copied.</summary>
public static class ET
{
    /// <summary>Valid until the next update that asks for a report: read it at once.</summary>
    public static readonly HashSet<string> ATTR = [];

    /// <summary>Writes the record's entries over those of the mirror's own map, whose other entries stay.</summary>
    internal static void Merge<TKey, TValue>(ref Dictionary<TKey, TValue>? own, Dictionary<TKey, TValue>? entries) where TKey : notnull
    {
        own ??= [];
        foreach (var (key, value) in entries ?? [])
            own[key] = value;
    }
}
