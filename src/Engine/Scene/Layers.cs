namespace Engine;

/// <summary>Gives the 32 render layers their numbers. A name takes the next free one when it is first used.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int UI = 1;

    /// <summary>The mask of all layers.</summary>
    public const int Everything = -1;

    private static readonly List<string> s_names = ["Default", "UI"];

    public static int Of(string name)
    {
        if (s_names.IndexOf(name) is >= 0 and var layer)
            return layer;
        if (s_names.Count == 32)
            throw new InvalidOperationException($"There is no layer left for \"{name}\".");
        s_names.Add(name);
        return s_names.Count - 1;
    }

    public static string NameOf(int layer) => s_names.ElementAtOrDefault(layer) ?? "";

    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            mask |= 1 << Of(name);
        return mask;
    }
}
