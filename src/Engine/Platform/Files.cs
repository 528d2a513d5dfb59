using System.Text;

namespace Engine;

/// <summary>Writes files so that a crash leaves the old or the new one, and keeps names from outside within their folder.</summary>
public static class Files
{
    /// <summary>Writes beside the file, then renames. Missing folders are made.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool userOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = $"{path}.{Path.GetRandomFileName()}";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };

        // On Windows the user's data folder is closed to others already.
        if (userOnly && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var file = File.Open(beside, options))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }

            Rename(beside, path);
        }
        finally
        {
            File.Delete(beside);
        }
    }

    /// <summary>Renames a file, over another if there is one.</summary>
    public static void Rename(string path, string name)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(path, name, overwrite: true);
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && OperatingSystem.IsWindows() && tries < 20)
            {
                // A virus scanner holds what has just been written, for a moment.
                Thread.Sleep(50);
            }
        }
    }

    /// <inheritdoc cref="Write(string, ReadOnlySpan{byte}, bool)"/>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>Writes a file that no other user can read, not even while it is being written.</summary>
    public static void WritePrivate(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text), userOnly: true);

    /// <summary>The full path of a relative name below a folder, or null if the name would lead anywhere else.</summary>
    public static string? Within(string folder, string name)
    {
        if (name.AsSpan().ContainsAny('\0', ':'))
            return null;
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(name.Replace('\\', '/'), root);
        return path.Length > root.Length && path.StartsWith(root, StringComparison.Ordinal) ? path : null;
    }
}
