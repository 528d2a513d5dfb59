namespace Content;

/// <summary>The folders of a checkout that the content build reads and writes.</summary>
public sealed class Workspace(string root)
{
    public string Root { get; } = root;

    /// <summary>The sources.</summary>
    public string Assets => Path.Combine(Root, "assets");

    /// <summary>What the game loads.</summary>
    public string Output => Path.Combine(Root, "build", "content");

    /// <summary>The checkout around this program.</summary>
    public static Workspace Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            if (File.Exists(Path.Combine(folder.FullName, "Directory.Packages.props")))
                return new Workspace(folder.FullName);
        }

        throw new DirectoryNotFoundException("The content compiler runs inside a checkout.");
    }

    /// <summary>The files at or below a path relative to the checkout, in a fixed order; none if it is absent.</summary>
    public IReadOnlyList<string> Files(string path, string pattern = "*")
    {
        var full = Path.Combine(Root, path);
        if (File.Exists(full))
            return [full];
        return Directory.Exists(full)
            ? [.. Directory.EnumerateFiles(full, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)]
            : [];
    }

    /// <summary>The folder of a restored npm package, or null on a machine without npm.</summary>
    public string? Package(string name)
    {
        var folder = Path.Combine(Root, "node_modules", name);
        return Directory.Exists(folder) ? folder : null;
    }
}
