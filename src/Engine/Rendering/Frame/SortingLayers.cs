namespace Engine;

/// <summary>The sorting layers, from the back. The game hands in its own; "Default" is always among them.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    internal const int MaxCount = 64;

    private static string[] s_names = [Default];

    static SortingLayers() => GameLoop.Resetting += () => Define();

    public static IReadOnlyList<string> Names => s_names;

    /// <summary>Counts the definitions, so that what was worked out from an earlier one is noticed.</summary>
    internal static int Version { get; private set; } = 1;

    /// <summary>Sets the layers, the one at the back first. Unless it is named, "Default" is in front of them.</summary>
    public static void Define(params ReadOnlySpan<string> names)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(names.Length, MaxCount);
        s_names = names.Contains(Default) ? [.. names] : [.. names, Default];
        Version++;
    }

    /// <summary>The place of a layer from the back. An unknown name counts as "Default".</summary>
    public static int IndexOf(string name)
    {
        var index = Array.IndexOf(s_names, name);
        return index >= 0 ? index : Array.IndexOf(s_names, Default);
    }
}
