using System.Collections;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>Downloads files into a cache and uploads files to the platform's storage. Each transfer calls back once.</summary>
public sealed partial class TessivStorageService : Component
{
    private const string GzipExtension = ".gz";
    private const int LargestInflatedFile = 64 << 20;

    private static TessivStorageService? s_instance;

    private string m_storagePath = "";

    /// <param name="result">Null after a failure.</param>
    public delegate void RequestCallback(bool succeeded, WebRequestReturn? result);

    /// <summary>How long a server may stay silent.</summary>
    internal TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(20);

    public static TessivStorageService shareInstance() => s_instance = s_instance.OrNull()
        ?? new SceneObject(nameof(TessivStorageService), TessivSDK.shareInstance().Object).Add<TessivStorageService>();

    /// <summary>The result's <c>data</c> is the local path. A file that the cache holds is reported inside the call.</summary>
    /// <param name="isIgnoreGZ">Whether a ".gz" file is stored as it comes, not inflated.</param>
    public void DownloadFile(string url, RequestCallback? callback, bool isIgnoreGZ = false) =>
        StartRoutine(Download(url, callback, isIgnoreGZ));

    protected override void OnCreate() => m_storagePath = Path.Combine(AppFolders.Temporary, "storage");

    /// <summary>The address's last segment, decoded; empty if it is no web address.</summary>
    private static string LastSegment(string url) =>
        Device.IsWebAddress(url) ? Uri.UnescapeDataString(new Uri(url).AbsolutePath.Split('/')[^1]) : "";

    private static byte[] Inflate(byte[] packed)
    {
        using var source = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var inflated = new MemoryStream();
        var buffer = new byte[4096];
        while (source.Read(buffer) is > 0 and var count)
        {
            if (inflated.Length + count > LargestInflatedFile)
                throw new InvalidDataException($"The file inflates to more than {LargestInflatedFile} bytes.");
            inflated.Write(buffer, 0, count);
        }

        // The stream takes an early end for the end. A whole file closes with its inflated length.
        if (packed.Length < sizeof(int) || BitConverter.ToInt32(packed, packed.Length - sizeof(int)) != inflated.Length)
            throw new InvalidDataException("The compressed file is incomplete.");
        return inflated.ToArray();
    }

    private static void Fail(string? reason, RequestCallback? callback)
    {
        Log.Error($"Send Error: {reason}");
        callback?.Invoke(false, null);
    }

    private IEnumerator Download(string url, RequestCallback? callback, bool isIgnoreGZ)
    {
        var name = LastSegment(url);
        var isPacked = !isIgnoreGZ && name.EndsWith(GzipExtension, StringComparison.Ordinal);
        if (CachePath(url, isPacked ? name[..^GzipExtension.Length] : name) is not { } path)
        {
            Fail("The address names no file.", callback);
            yield break;
        }

        if (!File.Exists(path))
        {
            WebResponse? response = null;
            yield return Exchange(WebRequest.Get(url), answer => response = answer);
            if (!response!.IsSuccess)
            {
                Fail(response.Error, callback);
                yield break;
            }

            var storing = new TessivWaitForThreadedTask(() => Files.Write(path, isPacked ? Inflate(response.Bytes) : response.Bytes));
            yield return storing;
            if (storing.Error != null)
            {
                Fail(storing.Error.Message, callback);
                yield break;
            }
        }

        callback?.Invoke(true, new WebRequestReturn { data = path, url = url });
    }

    /// <summary>Each address has a folder of its own, since many share a file name. Null for a name that is no file's.</summary>
    private string? CachePath(string url, string name)
    {
        if (name.AsSpan().ContainsAny('/', '\\'))
            return null;

        var folder = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(url)), 0, 16);
        return Files.Within(Path.Combine(m_storagePath, folder), name);
    }

    private Wait Exchange(WebRequest request, Action<WebResponse> onAnswer)
    {
        var isAnswered = false;
        request.Timeout = Patience;
        request.Send(response =>
        {
            onAnswer(response);
            isAnswered = true;
        });
        return Wait.Until(() => isAnswered);
    }

    /// <summary>What a transfer brought. After an upload it is the storage's answer, which can hold an error of its own.</summary>
    public sealed class WebRequestReturn
    {
        public int errcode;
        public string errmsg = "";
        public string data = "";
        public string url = "";
    }
}
