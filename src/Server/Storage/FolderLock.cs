namespace Server;

/// <summary>Keeps other programs out of a folder. The system lets go of it with the process, so a crash leaves none behind.</summary>
public sealed class FolderLock : IDisposable
{
    /// <summary>What the systems call a disk that takes no changes: EROFS, and ERROR_WRITE_PROTECT.</summary>
    private const int ReadOnlyDisk = 30, WriteProtected = unchecked((int)0x80070013);

    private readonly FileStream _file;

    /// <exception cref="FolderInUseException">Another program has it.</exception>
    public FolderLock(string folder)
    {
        var path = Path.Combine(Directory.CreateDirectory(folder).FullName, "running.lock");
        try
        {
            _file = Open(path);
        }
        catch (IOException) when (File.Exists(path))
        {
            throw new FolderInUseException();
        }
    }

    public void Dispose() => _file.Dispose();

    private static FileStream Open(string path)
    {
        try
        {
            // A folder of the network lets nobody lock a file that is open only for reading, and .NET passes over that.
            return File.Open(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception error) when (error is UnauthorizedAccessException or IOException { HResult: ReadOnlyDisk or WriteProtected })
        {
            return File.Open(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
    }
}
