namespace Engine;

/// <summary>The file names and short texts of the template format that both the loader and the view generator read.</summary>
internal static class TemplateFiles
{
    public static bool IsStyleSheet(string fileName) => HasKind(fileName, "styles.xml");

    public static bool IsLibrary(string fileName) => HasKind(fileName, "templates.xml");

    public static string[] Words(string text) => text.Split([' ', '\t', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Enters a style or template; one name can be defined only once.</summary>
    public static void Define(Dictionary<string, MarkupElement> definitions, string name, MarkupElement definition)
    {
        if (definitions.TryGetValue(name, out var other))
            throw definition.Error($"\"{name}\" is already defined at {other.File}({other.Line}).");

        definitions.Add(name, definition);
    }

    private static bool HasKind(string fileName, string kind) =>
        fileName == kind || fileName.EndsWith("." + kind, StringComparison.Ordinal);
}
