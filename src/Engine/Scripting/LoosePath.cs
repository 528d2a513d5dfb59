namespace Engine;

/// <summary>
/// Finds active objects as a script names them: each name lies at any depth below the one before, "(Clone)" may be left out, and
/// <c>name[2]</c> is the third of that name. So "Settings/btn_close" survives a change of the window's layout.
/// </summary>
public static class LoosePath
{
    public static SceneObject? Find(string path)
    {
        IEnumerable<SceneObject>? found = null;
        foreach (var step in path.Split('/'))
        {
            var (name, index) = Parse(step);
            var below = found?.SelectMany(node => node.SelfAndDescendants().Skip(1)) ?? Scene.Roots.SelectMany(root => root.SelfAndDescendants());
            found = below.Where(node => node.ActiveInHierarchy && (node.Name == name || node.Name == $"{name}(Clone)")).Distinct();
            if (index != null)
                found = found.Skip(index.Value).Take(1);
        }

        return found!.FirstOrDefault();
    }

    private static (string Name, int? Index) Parse(string step) =>
        step.EndsWith(']') && step.LastIndexOf('[') is > 0 and var open && int.TryParse(step[(open + 1)..^1], out var index)
            ? (step[..open], index)
            : (step, null);
}
