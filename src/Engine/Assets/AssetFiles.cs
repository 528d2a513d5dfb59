namespace Engine;

/// <summary>The files of the mounted content folders, by name and by path. A later folder hides the files of earlier ones.</summary>
internal sealed class AssetFiles
{
    /// <summary>Those whose files are found by their name alone.</summary>
    private static readonly string[] s_folders = ["ui", "world", "fx", "scenes", "data", "materials"];

    private readonly string[] _roots;

    private AssetFiles(string[] roots) => _roots = roots;

    public static AssetFiles Empty { get; } = new([]);

    /// <summary>For each file name its paths below the mounts, with slashes, and on disk; the latest mount first.</summary>
    private ILookup<string, (string Relative, string Full)> Index => field ??= Enumerable.Reverse(_roots)
        .SelectMany(root => s_folders.SelectMany(folder => List(root, folder)))
        .DistinctBy(file => file.Relative)
        .ToLookup(file => Path.GetFileName(file.Full));

    public AssetFiles With(string root) => _roots.Contains(root) ? this : new([.. _roots, root]);

    /// <summary>The file of that name in any sub-folder. Folders in the name choose among several.</summary>
    public string? Named(string name)
    {
        var files = Index[name[(name.LastIndexOf('/') + 1)..]];
        return files.FirstOrDefault(file => file.Relative.EndsWith("/" + name, StringComparison.Ordinal)).Full
            ?? files.FirstOrDefault().Full;
    }

    public IEnumerable<string> Where(Func<string, bool> isWantedName) =>
        Index.Where(files => isWantedName(files.Key)).SelectMany(files => files).Select(file => file.Full);

    /// <summary>Where a relative path would lie in each mount, the latest first. A path that leaves the mounts lies nowhere.</summary>
    public IEnumerable<string> Places(string relative) =>
        Enumerable.Reverse(_roots).Select(root => Files.Within(root, relative)).OfType<string>();

    private static IEnumerable<(string Relative, string Full)> List(string root, string folder)
    {
        var path = Path.Combine(root, folder);
        var files = Directory.Exists(path) ? Directory.GetFiles(path, "*", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        return files.Select(file => (file[root.Length..].Replace('\\', '/'), file));
    }
}
