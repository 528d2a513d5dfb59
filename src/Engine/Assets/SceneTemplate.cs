namespace Engine;

/// <summary>A loaded scene file, from which the scene's root objects are made.</summary>
public sealed class SceneTemplate
{
    private readonly SceneObject _container;

    private SceneTemplate(SceneObject container) => _container = container;

    public string Name => _container.Name;

    /// <summary>Makes the scene's objects, in place of all that are not persistent or beside them.</summary>
    public OpenScene Open(bool additive = false)
    {
        if (!additive)
            Scene.Clear();

        var roots = Copier.CopyDormant(_container, Name).ChildSpan.ToArray();
        var active = Array.FindAll(roots, root => root.Active);

        // All roots can be found before the first of them is created.
        for (var i = 0; i < roots.Length; i++)
        {
            roots[i].Persistent = _container.GetChild(i).Persistent;
            roots[i].Active = false;
            roots[i].SetParent(null);
        }

        foreach (var root in active)
            root.Active = true;

        return new OpenScene(Name, roots);
    }

    internal static AssetLoad Begin(string name)
    {
        var load = Templates.BeginObject(name);
        return load with { Finish = () => new SceneTemplate((SceneObject)load.Finish()) };
    }
}

/// <summary>The root objects that opening a scene has made.</summary>
public sealed record OpenScene(string Name, IReadOnlyList<SceneObject> Roots)
{
    public void Close()
    {
        foreach (var root in Roots.Where(root => !root.Persistent))
            root.Destroy();
    }
}
