namespace Tables;

/// <summary>Finds the compiled content: "content" beside a shipped program, or "build/content" of the checkout it was built in.</summary>
public static class ContentFolder
{
    public static string Find()
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(shipped))
            return shipped;

        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var built = Path.Combine(folder.FullName, "build", "content");
            if (Directory.Exists(built))
                return built;
            if (File.Exists(Path.Combine(folder.FullName, "Directory.Packages.props")))
                throw new DirectoryNotFoundException("The game's content is not built. Run \"dotnet build\" in the checkout.");
        }

        throw new DirectoryNotFoundException($"The folder {shipped} is missing.");
    }

    /// <summary>A file of the content, or the copy of it that an installed hot fix brings.</summary>
    public static string FileOf(string content, string? hotfix, string name) =>
        hotfix != null && Path.Combine(hotfix, name) is var copy && File.Exists(copy) ? copy : Path.Combine(content, name);

    /// <summary>In a checkout the file of which one of the content is a copy; any other file itself.</summary>
    public static string SourceOf(string file)
    {
        if (file.Split(Path.Combine("build", "content") + Path.DirectorySeparatorChar) is not [var checkout, var name])
            return file;

        string[] places = [Path.Combine(checkout, "assets", name), Path.Combine(checkout, "assets", "config", name)];
        return Array.Find(places, File.Exists) ?? file;
    }
}
