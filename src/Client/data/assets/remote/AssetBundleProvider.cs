using System.IO.Compression;

namespace Client;

/// <summary>Opens bundles for the loader: zip archives laid out like the content, each unpacked once beside itself.</summary>
internal sealed class AssetBundleProvider
{
    private readonly HashSet<string> m_mounted = [];
    private readonly Dictionary<string, Action> m_waiting = [];

    /// <summary>Calls back when the bundle's assets can be loaded, or when it has turned out to be missing or unreadable.</summary>
    public void Provide(string file, Action done)
    {
        if (m_mounted.Contains(file))
            done();
        else if (!m_waiting.TryAdd(file, done))
            m_waiting[file] += done;
        else
            Workers.Watch(Task.Run(() => Unpack(file))
                .ContinueWith(task => MainThread.Post(() => Mount(file, task)), TaskScheduler.Default));
    }

    private static string Unpack(string file)
    {
        var folder = file + ".content";
        if (Directory.Exists(folder))
            return folder;
        if (!File.Exists(file))
            throw new FileNotFoundException($"Invalid path in AssetBundleProvider: '{file}'.");

        var beside = folder + ".temp";
        if (Directory.Exists(beside))
            Directory.Delete(beside, recursive: true);

        try
        {
            ZipFile.ExtractToDirectory(file, beside);
        }
        catch (InvalidDataException)
        {
            // Without the file, the next start fetches it again.
            File.Delete(file);
            throw;
        }

        Directory.Move(beside, folder);
        return folder;
    }

    private void Mount(string file, Task<string> unpacking)
    {
        if (unpacking.Exception is { } error)
        {
            Log.Error(error.GetBaseException().Message);
        }
        else
        {
            Assets.Mount(unpacking.Result);
            m_mounted.Add(file);
        }

        m_waiting.Remove(file, out var waiting);
        Guard.Each(waiting);
    }
}
