using Engine.UI;

namespace Engine;

/// <summary>
/// Finds active objects as a script names them: each name lies at any depth below the one before, "(Clone)" may be left out, and
/// <c>name[2]</c> is the third of that name. So "Settings/btn_close" survives a change of the window's layout. In place of a name,
/// <c>=Use</c> is a label that says so, <c>~Use</c> one that contains it, and <c>^name</c> the nearest of that name around the last.
/// </summary>
public static class LoosePath
{
    public static SceneObject? Find(string path)
    {
        IEnumerable<SceneObject>? found = null;
        foreach (var step in path.Split('/'))
        {
            var (name, index) = Parse(step);
            found = name is ['^', .. var beside] && found != null
                ? found.Select(node => Nearest(node, beside)).OfType<SceneObject>()
                : Below(found).Where(node => Matches(node, name)).Distinct();
            if (index != null)
                found = found.Skip(index.Value).Take(1);
        }

        return found!.FirstOrDefault();
    }

    /// <summary>The active objects that lead to a label or a control, as an indented list with the labels' texts.</summary>
    public static string DescribeScene() => string.Join('\n', Scene.Roots.SelectMany(root => Describe(root, 0)));

    private static List<string> Describe(SceneObject node, int depth)
    {
        if (!node.ActiveInHierarchy)
            return [];

        List<string> lines = [.. node.ChildSpan.ToArray().SelectMany(child => Describe(child, depth + 1))];
        var text = node.Get<Text>() is { text.Length: > 0 } label ? $" \"{label.text.ReplaceLineEndings(" ")}\"" : "";
        if (lines.Count > 0 || text.Length > 0 || node.Get<Selectable>() != null)
            lines.Insert(0, $"{new string(' ', depth)}{node.Name.Replace("(Clone)", "")}{text}");
        return lines;
    }

    private static IEnumerable<SceneObject> Below(IEnumerable<SceneObject>? nodes) =>
        nodes?.SelectMany(node => node.SelfAndDescendants().Skip(1)) ?? Scene.Roots.SelectMany(root => root.SelfAndDescendants());

    private static SceneObject? Nearest(SceneObject? node, string name) =>
        node == null ? null : node.SelfAndDescendants().Find(other => Matches(other, name)) ?? Nearest(node.Parent, name);

    private static bool Matches(SceneObject node, string name) => node.ActiveInHierarchy && name switch
    {
        ['=', .. var text] => ScriptWording.Says(node.Get<Text>()?.text, text, asWhole: true),
        ['~', .. var text] => ScriptWording.Says(node.Get<Text>()?.text, text, asWhole: false),
        _ => node.Name.StartsWith(name, StringComparison.Ordinal) && node.Name.AsSpan(name.Length) is "" or "(Clone)",
    };

    private static (string Name, int? Index) Parse(string step) =>
        step.EndsWith(']') && step.LastIndexOf('[') is > 0 and var open && int.TryParse(step[(open + 1)..^1], out var index)
            ? (step[..open], index)
            : (step, null);
}
