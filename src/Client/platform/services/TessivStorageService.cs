using System.Collections;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// Downloads files into a cache and uploads files to the platform's storage. Each transfer calls back once. Uploads are signed multipart
/// forms.
/// </summary>
public sealed class TessivStorageService : Component
{
    private const string GzipExtension = ".gz";
    private const int LargestInflatedFile = 64 << 20;

    private const int LongTerm = 0;

    private static TessivStorageService? s_instance;
    private string m_storagePath = "";

    /// <summary>How long a server may stay silent.</summary>
    internal TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(20);

    public static TessivStorageService shareInstance() => s_instance = s_instance.OrNull()
        ?? new SceneObject(nameof(TessivStorageService), TessivSDK.shareInstance().Object).Add<TessivStorageService>();

    /// <summary>The result's <c>data</c> is the local path. A file that the cache holds is reported inside the call.</summary>
    /// <param name="isIgnoreGZ">Whether a ".gz" file is stored as it comes, not inflated.</param>
    public void DownloadFile(string url, RequestCallback? callback, bool isIgnoreGZ = false) =>
        StartRoutine(Download(url, callback, isIgnoreGZ));

    /// <param name="type">The days for which the file is kept; 0 for the long-term store.</param>
    /// <param name="file">Gives the name, and the content too unless there is <paramref name="data"/>.</param>
    /// <param name="bUseCDN">Whether the file is to be delivered through the content network.</param>
    public void UploadFile(int type, string file, RequestCallback? callback, byte[]? data = null, bool bUseCDN = false) =>
        StartRoutine(Upload(type, file, callback, data, bUseCDN));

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

    private static string Endpoint(int type)
    {
        var dataCenter = TessivSDK.shareInstance().gameItems.FirstOrDefault()?.DataCenter ?? default;
        var storage = GameSettings.Current.StorageUrl.Replace("{0}", dataCenter.ToString().ToLowerInvariant()).TrimEnd('/');
        return type == LongTerm ? $"{storage}/protracted/push.php" : $"{storage}/push.php";
    }

    private static bool NeedsCompression(int type, string file, bool useCdn) => Path.GetExtension(file) switch
    {
        GzipExtension => false,
        ".bz" => type != LongTerm,
        ".png" or ".mp4" or ".jpg" => type != LongTerm || !useCdn,
        _ => true,
    };

    private static byte[] Compress(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    private static MultipartFormDataContent CreateForm(int type, string file, byte[] bytes, bool useCdn, string gameId)
    {
        var compresses = NeedsCompression(type, file, useCdn);
        var name = Path.GetFileName(file) + (compresses ? GzipExtension : "");
        return new MultipartFormDataContent
        {
            { new StringContent(type != LongTerm || useCdn ? "3" : "2"), "v" },
            { new StringContent(type == LongTerm ? "" : $"{type}"), "day" },
            { new StringContent(gameId), "g_id" },
            { new ByteArrayContent(compresses ? Compress(bytes) : bytes), "video", name },
            { new StringContent(TessivUrlHelper.GetMd5Hash(gameId + name + GameSettings.Current.StorageSignSuffix)), "sign" },
        };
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

    private IEnumerator Upload(int type, string file, RequestCallback? callback, byte[]? data, bool useCdn)
    {
        var endpoint = Endpoint(type);
        if (!Device.IsWebAddress(endpoint))
        {
            Fail("No storage service is set.", callback);
            yield break;
        }

        var gameId = TessivSDK.shareInstance().getGameId();
        MultipartFormDataContent? form = null;
        var packing = new TessivWaitForThreadedTask(() => form = CreateForm(type, file, data ?? File.ReadAllBytes(file), useCdn, gameId));
        yield return packing;
        if (form == null)
        {
            Fail(packing.Error?.Message, callback);
            yield break;
        }

        WebResponse? response = null;
        yield return Exchange(WebRequest.Post(endpoint, form), answer => response = answer);
        if (!response!.IsSuccess || SdkJson.Read<WebRequestReturn>(response.Text) is not { } result)
        {
            Fail(response.Error ?? "The answer cannot be read.", callback);
            yield break;
        }

        callback?.Invoke(true, result);
        Log.Info($"Received: {response.Text}");
    }

    /// <param name="result">Null after a failure.</param>
    public delegate void RequestCallback(bool succeeded, WebRequestReturn? result);

    /// <summary>What a transfer brought. After an upload it is the storage's answer, which can hold an error of its own.</summary>
    public sealed class WebRequestReturn
    {
        public int errcode;
        public string errmsg = "";
        public string data = "";
        public string url = "";
    }
}
