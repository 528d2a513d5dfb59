namespace Engine;

/// <summary>The roots of the scene tree and lookups over all of it. Active objects are found first, then inactive ones.</summary>
public static class Scene
{
    public static IReadOnlyList<SceneObject> Roots => RootList;

    internal static List<SceneObject> RootList { get; } = [];

    /// <summary>The object of that name, or at a slash path that begins at a root (or, failing that, at any object).</summary>
    public static SceneObject? Find(string path, bool activeOnly = false)
    {
        var parts = path.TrimStart('/').Split('/', 2);
        var starts = parts.Length == 1 ? All() : RootList.Concat(All());
        return Best(starts.Where(start => start.Name == parts[0]).Select(start => parts.Length == 1 ? start : start.Find(parts[1])),
            activeOnly);
    }

    public static SceneObject? FindWithTag(string tag, bool activeOnly = false) => Best(All().Where(node => node.Tag == tag), activeOnly);

    public static T? FindComponent<T>(bool activeOnly = false) where T : class =>
        Best(All().Where(node => node.Get<T>() != null), activeOnly)?.Get<T>();

    public static List<T> FindComponents<T>(bool activeOnly = false) where T : class =>
        [.. All().Where(node => !activeOnly || node.ActiveInHierarchy).OrderBy(node => !node.ActiveInHierarchy)
            .SelectMany(node => node.GetAll<T>())];

    /// <summary>Destroys every root that is not persistent, as loading a scene does.</summary>
    public static void Clear()
    {
        foreach (var root in RootList.FindAll(root => !root.Persistent))
            root.Destroy();
    }

    internal static void DestroyAll()
    {
        // Destroy hooks may make new objects; a few rounds get those too without trusting them to stop.
        for (var round = 0; round < 4; round++)
        {
            foreach (var root in RootList.ToArray())
                root.Destroy();
            Graveyard.Empty();
        }
    }

    /// <summary>Calls every running component, in update order and then in tree order.</summary>
    internal static void Broadcast(Action<Component> call)
    {
        foreach (var component in FindComponents<Component>(activeOnly: true).OrderBy(component => component.UpdateOrder))
        {
            if (component.IsRunning)
                Guard.Run(call, component);
        }
    }

    private static IEnumerable<SceneObject> All() => RootList.SelectMany(root => root.SelfAndDescendants());

    private static SceneObject? Best(IEnumerable<SceneObject?> candidates, bool activeOnly)
    {
        SceneObject? inactive = null;
        foreach (var candidate in candidates)
        {
            if (candidate is { ActiveInHierarchy: true })
                return candidate;
            inactive ??= candidate;
        }

        return activeOnly ? null : inactive;
    }
}
