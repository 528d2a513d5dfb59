using SQLite;

namespace Server;

/// <summary>What to do when a folder cannot be played in, for whoever starts the game or a server of its own.</summary>
public static class StartAdvice
{
    private const long LeastRoom = 1 << 20;

    /// <summary>Only a file that is damaged for certain may be given up: any other holds a sound world.</summary>
    public static string On(Exception? fault, string folder)
    {
        if (IsDiskFull(folder))
            return $"The disk is full. Make room for {folder} and start again: nothing is lost.";

        var (name, copy) = (Path.GetFileName(folder), ServerOptions.CopyOf(folder));
        return fault switch
        {
            FolderInUseException => "End that one first, or name another folder with --data.",
            NotSupportedException => "Start the newer version, or name another folder with --data.",
            InvalidDataException or SQLiteException { Result: SQLite3.Result.Corrupt or SQLite3.Result.NonDBFile } =>
                File.Exists(Path.Combine(copy, ServerOptions.DatabaseName))
                    ? $"The world as it was when it was last closed is kept in {copy}. Give the folder \"{name}\" beside it another name, "
                        + $"name this one \"{name}\", and start again. Move both away to begin anew."
                    : $"Put a copy of the whole folder {folder} in its place, or move that away to begin anew.",
            _ => $"Make sure that {folder} and all in it can be written to, or name another folder with --data.",
        };
    }

    private static bool IsDiskFull(string folder)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace < LeastRoom;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }
}
