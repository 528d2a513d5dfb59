/*
 * Sends a file or a byte array to the storage service as a routine. UploadFile starts Upload,
 * which checks the address, has CreateForm read, compress and sign the content on a worker thread,
 * posts the form and waits for the answer. Each way out calls the callback once, through Fail or
 * with the parsed answer.
 */
using System.Collections;
using System.IO.Compression;

namespace Client;

// Uploads are signed multipart forms.
public sealed partial class TessivStorageService
{
    private const int LongTerm = 0;

    /// <param name="type">The days for which the file is kept; 0 for the long-term store.</param>
    /// <param name="file">Gives the name, and the content too unless there is <paramref name="data"/>.</param>
    /// <param name="bUseCDN">Whether the file is to be delivered through the content network.</param>
    public void UploadFile(int type, string file, RequestCallback? callback, byte[]? data = null, bool bUseCDN = false) =>
        StartRoutine(Upload(type, file, callback, data, bUseCDN));

    private static string Endpoint(int type)
    {
        // Without game items the data center is the enum's default value. Trimming the slash keeps
        // a setting that ends in "/" from giving "//push.php".
        var dataCenter = TessivSDK.shareInstance().gameItems.FirstOrDefault()?.DataCenter ?? default;
        var storage = GameSettings.Current.StorageUrl.Replace("{0}", dataCenter.ToString().ToLowerInvariant()).TrimEnd('/');
        return type == LongTerm ? $"{storage}/protracted/push.php" : $"{storage}/push.php";
    }

    /// <summary>
    /// A picture "a.png" is sent as it is only for type 0 with the content network; type 7, or type
    /// 0 without the network, compresses it. The match is case-sensitive, so ".PNG" falls to the
    /// last case and is compressed.
    /// </summary>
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
        // The inner block closes the gzip stream before ToArray, because closing writes the last
        // compressed bytes; read earlier, the result would be cut short.
        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    private static MultipartFormDataContent CreateForm(int type, string file, byte[] bytes, bool useCdn, string gameId)
    {
        var compresses = NeedsCompression(type, file, useCdn);
        // The form's file name and the signature must use this same name, suffix included: "a.txt"
        // is sent and signed as "a.txt.gz" when compressed.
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
        // A failed read or compression does not throw here: the task keeps it in Error and form
        // stays null, which the check below relies on.
        var packing = new TessivWaitForThreadedTask(() => form = CreateForm(type, file, data ?? File.ReadAllBytes(file), useCdn, gameId));
        yield return packing;
        if (form == null)
        {
            Fail(packing.Error?.Message, callback);
            yield break;
        }

        WebResponse? response = null;
        yield return Exchange(WebRequest.Post(endpoint, form), answer => response = answer);
        // A successful response whose text cannot be parsed also fails; it may carry no Error,
        // hence the fallback message.
        if (!response!.IsSuccess || SdkJson.Read<WebRequestReturn>(response.Text) is not { } result)
        {
            Fail(response.Error ?? "The answer cannot be read.", callback);
            yield break;
        }

        callback?.Invoke(true, result);
        Log.Info($"Received: {response.Text}");
    }
}
