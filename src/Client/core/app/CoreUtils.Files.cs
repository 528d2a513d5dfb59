using System.IO.Compression;
using System.Security.Cryptography;

namespace Client;

// The file scramble, packaged files, archives and digests.
public static partial class CoreUtils
{
    public static void Encrypt(byte[] bytes) => Scramble.Apply(bytes);

    public static void Decrypt(byte[] bytes) => Scramble.Apply(bytes);

    public static void EncryptFile(string path)
    {
        var bytes = File.ReadAllBytes(path);
        Encrypt(bytes);
        Files.Write(path, bytes);
    }

    /// <summary>
    /// Reads a file, or the installed hot update's copy of a packaged one. Calls back once on the main thread, never inside the call,
    /// with null if the file cannot be read.
    /// </summary>
    public static void LoadFileAsync(string path, Action<byte[]?>? callback)
    {
        path = VersionUtil.PreferHotfixCopy(path);
        Log.Info($"LoadFileAsync:{path}");
        MainThread.Post(() => callback?.Invoke(TryRead(path)));
    }

    /// <summary>Extracts an archive on a worker thread, on which the callbacks run too. The last progress call tells of success.</summary>
    /// <param name="onProgress">Gets the files written so far, their total, and the path of the latest.</param>
    public static Task unZipFileAsync(
        string zipPath, string targetFolder, Action? onError, Action<long>? onTotalFileCount, Action<long, long, string>? onProgress) =>
        Workers.Watch(Task.Run(() =>
        {
            try
            {
                Extract(zipPath, targetFolder, onTotalFileCount, onProgress);
            }
            catch (Exception error)
            {
                Log.Exception(error);
                onError?.Invoke();
            }
        }));

    /// <summary>Extracts an archive. Gives a single blank on success, else "1; " and the reason.</summary>
    public static string unZipFile(string zipPath, string targetFolder)
    {
        try
        {
            Extract(zipPath, targetFolder, null, null);
            return " ";
        }
        catch (Exception error)
        {
            return $"1; {error.Message}";
        }
    }

    public static string GetMD5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>The empty text for a file that does not exist.</summary>
    public static string GetFileMd5(string path)
    {
        if (!File.Exists(path))
            return "";

        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    internal static byte[]? TryRead(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static void Extract(string zipPath, string targetFolder, Action<long>? onTotal, Action<long, long, string>? onProgress)
    {
        using var archive = ZipFile.OpenRead(zipPath.Trim());
        var files = archive.Entries
            .Where(entry => entry.Name.Length > 0)
            .Select(entry => (Entry: entry, Path: Files.Within(targetFolder, entry.FullName)
                ?? throw new InvalidDataException($"The entry \"{entry.FullName}\" would leave the target folder.")))
            .ToList();
        onTotal?.Invoke(files.Count);

        // Without a file there would be no progress call, and whoever waits for the last one would wait for ever.
        if (files.Count == 0)
            throw new InvalidDataException("The archive holds no files.");

        for (var i = 0; i < files.Count; i++)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(files[i].Path)!);
            files[i].Entry.ExtractToFile(files[i].Path, overwrite: true);
            onProgress?.Invoke(i + 1, files.Count, files[i].Path);
        }
    }
}
