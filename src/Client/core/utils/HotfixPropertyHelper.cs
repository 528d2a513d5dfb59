namespace Client;

/// <summary>A process-wide store of named objects, in which a hot patch can keep state that its class has no field for.</summary>
public static class HotfixPropertyHelper
{
    private static readonly Dictionary<string, object?> s_hotfixPropertyDict = [];

    public static object? GetProperty(string key) => s_hotfixPropertyDict.GetValueOrDefault(key);

    public static void SetProperty(string key, object? value) => s_hotfixPropertyDict[key] = value;

    public static void RemoveProty(string key) => s_hotfixPropertyDict.Remove(key);

    public static void Clear() => s_hotfixPropertyDict.Clear();
}
