namespace Client;

/// <summary>The files of hot fixes in the player's data folder.</summary>
internal static class HotfixFiles
{
    /// <summary>What all files of an unpacked hot fix take, in bytes; empty if it is not there.</summary>
    public static string SizeOf(int number) => new DirectoryInfo($"{VersionUtil.HotfixVersionPath}/{number}") is { Exists: true } folder
        ? $"{folder.EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length)}"
        : "";

    /// <summary>Deletes all but the installed hot fix and its archive, also what is left of those of other versions.</summary>
    public static void DeleteOthers()
    {
        var others = Preferences.Keys.Where(key => key.StartsWith(VersionUtil.HotFixKeys, StringComparison.Ordinal)).ToHashSet();
        others.Remove(VersionUtil.HotFixKey);
        foreach (var key in others)
            Preferences.Delete(key);

        // A folder beside them holds the remote resources of this version.
        var (versionFolder, number) = (VersionUtil.HotfixVersionPath, $"{VersionUtil.HotfixNumber}");
        var archive = HotfixRelease.ArchiveOf(VersionUtil.HotfixNumber);
        Workers.Watch(Task.Run(() =>
        {
            foreach (var key in others)
                TryDelete(Path.Combine(AppFolders.Persistent, key[VersionUtil.HotFixKeys.Length..]));
            foreach (var folder in Below(versionFolder).Where(folder => Path.GetFileName(folder) is var name && name != number && name != "0"))
                TryDelete(folder);
            foreach (var file in Below(HotfixRelease.ArchiveFolder).SelectMany(Below).Where(file => file != archive))
                TryDelete(file);
        }));
    }

    /// <returns>False if it is still there, which is logged.</returns>
    public static bool TryDelete(string path)
    {
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else if (File.Exists(path))
                File.Delete(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" was not deleted: {error.Message}");
            return false;
        }
    }

    private static string[] Below(string folder) => Directory.Exists(folder) ? Directory.GetFileSystemEntries(folder) : [];
}
