namespace Server;

/// <summary>Keeps other programs out of a folder. The system lets go of it with the process, so a crash leaves none behind.</summary>
public sealed class FolderLock : IDisposable
{
    private readonly FileStream _file;

    /// <exception cref="FolderInUseException">Another program has it.</exception>
    public FolderLock(string folder)
    {
        var path = Path.Combine(Directory.CreateDirectory(folder).FullName, "running.lock");
        try
        {
            _file = File.Open(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(path))
        {
            throw new FolderInUseException();
        }
    }

    public void Dispose() => _file.Dispose();
}
