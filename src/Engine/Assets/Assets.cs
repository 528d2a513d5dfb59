namespace Engine;

/// <summary>Loads assets by name and type from the mounted content. See <see cref="AssetKinds"/> for the types.</summary>
public static class Assets
{
    private static readonly Dictionary<(Type, string), AssetEntry> s_entries = [];
    private static readonly List<AssetEntry> s_pending = [];

    static Assets()
    {
        GameLoop.Add(FramePhase.Assets, Complete);
        GameLoop.Resetting += UnmountAll;
    }

    /// <summary>Everything loaded has been forgotten: whoever keeps an asset in a static field lets it go.</summary>
    public static event Action? Unmounted;

    /// <summary>The sprites that were asked for and are shown as labelled tiles, because nobody has drawn them.</summary>
    public static IReadOnlyCollection<string> MissingSprites => SpriteSource.Missing;

    internal static AssetFiles Files { get; private set; } = AssetFiles.Empty;

    /// <summary>Adds a content folder. Its files hide those of earlier ones; what is loaded already stays as it is.</summary>
    /// <param name="root">The folder that holds "atlases", "textures" and the others.</param>
    public static void Mount(string root) => Files = Files.With(Path.TrimEndingDirectorySeparator(Path.GetFullPath(root)));

    /// <summary>Forgets all content folders and everything loaded from them.</summary>
    public static void UnmountAll()
    {
        s_pending.Clear();
        s_entries.Clear();
        SpriteSource.Clear();
        Files = AssetFiles.Empty;
        Unmounted?.Invoke();
    }

    /// <summary>
    /// Asks for an asset. The completion comes once, with a result or an error: inside the call if the asset is loaded, or a sprite on a
    /// page that has been drawn, and nobody else waits for it; else in the asset step of a later frame. A failure is forgotten, so the next
    /// request tries again.
    /// </summary>
    public static AssetHandle<T> Load<T>(string name, Action<AssetHandle<T>>? completed = null) where T : class
    {
        var entry = Enter(typeof(T), name);
        var handle = new AssetHandle<T>(entry);
        if (entry is { IsAtHand: true, Waiting: null })
            entry.Finish();
        if (entry is { IsDone: true, Waiting: null })
        {
            Answer();
            return handle;
        }

        if (entry.Waiting == null)
            s_pending.Add(entry);

        entry.Waiting += Answer;
        return handle;

        void Answer()
        {
            handle.IsDone = true;
            if (!handle.IsReleased)
                completed?.Invoke(handle);
        }
    }

    /// <summary>Loads an asset inside the call and keeps it for good. A failure is logged and gives null.</summary>
    public static T? Get<T>(string name) where T : class
    {
        var entry = Keep(typeof(T), name);
        if (entry.Error != null)
            Log.Error($"The {typeof(T).Name} \"{name}\" cannot be loaded: {entry.Error.Message}");

        return (T?)entry.Asset;
    }

    /// <summary>Like <see cref="Get{T}"/>, but a failure is thrown: for an asset that another one is made of.</summary>
    public static T Require<T>(string name) where T : class => (T)Require(typeof(T), name);

    /// <inheritdoc cref="Require{T}"/>
    public static object Require(Type type, string name)
    {
        var entry = Keep(type, name);
        return entry.Asset ?? throw entry.Error!;
    }

    /// <summary>Loads a template inside the call and copies it. If it fails to load, the stand-in for a missing asset is made.</summary>
    public static SceneObject Instantiate(string name, SceneObject? parent = null) =>
        Get<SceneObject>(name)?.Copy(parent) ?? CreateMissing(name, parent);

    /// <summary>The empty object that arrives in place of a template that failed to load.</summary>
    public static SceneObject CreateMissing(string name, SceneObject? parent = null) => new(name, parent) { IsMissingAsset = true };

    /// <summary>The file at a path below the content folders, such as "skeletons/knight.json", or null.</summary>
    public static string? FindFile(string relativePath) => Files.Places(relativePath).FirstOrDefault(File.Exists);

    /// <summary>The file of that name, with its ending, wherever it lies among the templates, or null.</summary>
    public static string? FindNamed(string fileName) => Files.Named(fileName);

    internal static void ForgetIfUnused(AssetEntry entry)
    {
        if (entry is not { Handles: 0, IsKept: false, IsDone: true })
            return;

        Forget(entry);

        // All else is left to the collector, so a copy or a sprite that outlives its handle stays whole.
        (entry.Asset as Texture)?.Destroy();
    }

    private static AssetEntry Enter(Type type, string name) =>
        s_entries.TryGetValue((type, name), out var entry) ? entry : s_entries[(type, name)] = new AssetEntry(type, name);

    private static AssetEntry Keep(Type type, string name)
    {
        var entry = Enter(type, name);
        entry.IsKept = true;
        Finish(entry);
        return entry;
    }

    private static void Finish(AssetEntry entry)
    {
        entry.Finish();
        if (entry.Error != null)
            Forget(entry);
    }

    private static void Forget(AssetEntry entry)
    {
        if (s_entries.GetValueOrDefault(entry.Key) == entry)
            s_entries.Remove(entry.Key);
    }

    private static void Complete()
    {
        if (s_pending.Count == 0)
            return;

        // On a clock that is stepped by hand every load takes exactly one frame, however busy the workers are.
        foreach (var entry in s_pending.FindAll(static entry => Time.Clock is ManualClock || entry.IsReady))
        {
            Finish(entry);
            while (entry.Waiting is { } waiting)
            {
                Guard.Each(waiting);
                entry.Waiting = (Action?)Delegate.Remove(entry.Waiting, waiting);
            }

            s_pending.Remove(entry);
            ForgetIfUnused(entry);
        }
    }
}
