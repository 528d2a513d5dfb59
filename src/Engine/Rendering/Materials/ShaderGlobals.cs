namespace Engine;

/// <summary>Values and keywords that every shader sees where neither its material nor a property block has its own.</summary>
public static class ShaderGlobals
{
    private static readonly HashSet<string> s_keywords = [];

    static ShaderGlobals() => GameLoop.Resetting += Clear;

    public static PropertyBlock Values { get; } = new();

    public static void SetKeyword(string keyword, bool enabled) => _ = enabled ? s_keywords.Add(keyword) : s_keywords.Remove(keyword);

    public static bool IsKeywordEnabled(string keyword) => s_keywords.Contains(keyword);

    public static void Clear()
    {
        Values.Clear();
        s_keywords.Clear();
    }
}
