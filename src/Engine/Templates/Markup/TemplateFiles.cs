namespace Engine;

/// <summary>The file names and short texts of the template format that both the loader and the view generator read.</summary>
internal static class TemplateFiles
{
    public const string Planned = "planned.txt";

    public static bool IsStyleSheet(string fileName) => HasKind(fileName, "styles.xml");

    public static bool IsLibrary(string fileName) => HasKind(fileName, "templates.xml");

    public static string[] Words(string text) => text.Split([' ', '\t', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Each planned name as the empty template that stands in for it.</summary>
    public static IEnumerable<MarkupElement> ReadPlanned(string text, string file)
    {
        var lines = text.Split('\n');
        for (var line = 1; line <= lines.Length; line++)
        {
            var words = Words(lines[line - 1].Split('#')[0]);
            if (words.Length == 0)
                continue;

            var element = new MarkupElement("rect", file, line);
            element.Attributes.Add(new MarkupAttribute("name", words[0], file, line));
            element.Attributes.Add(new MarkupAttribute("view", string.Join(" ", words.Skip(1)), file, line));
            yield return element;
        }
    }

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
