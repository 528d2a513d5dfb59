/*
 * Runs the storage client against a local MoodyServer and checks the callback, the files on disk
 * and the requests that arrived. Each test hands a lambda to Transfer, which starts the download
 * or upload, steps the game until the callback has answered and returns its result, or null for a
 * failure. Downloads are judged by the files in the cache folder and by the server's list of
 * requests. Uploads need StorageAnswering first, because it writes the server's address and the
 * sign suffix into the game settings. Moods and Patience are set before a transfer starts, so that
 * a chosen fault meets it.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Result = Client.TessivStorageService.WebRequestReturn;

namespace Client.Tests;

public sealed class StorageServiceTests : PlatformTest
{
    private const string Stored = """{"errcode": 0, "errmsg": "", "data": "", "url": "https://files.example/7"}""";

    /// <summary>
    /// The numbers 0 to 2999 with spaces between them, 13,889 bytes. Packed, they must stay longer
    /// than 2000 bytes, since one test cuts the packed form there and the range would throw on a
    /// shorter array.
    /// </summary>
    private static readonly byte[] s_report = Encoding.UTF8.GetBytes(string.Join(' ', Enumerable.Range(0, 3000)));

    private static TessivStorageService Storage => TessivStorageService.shareInstance();

    /// <summary>
    /// Directory.GetFiles throws when the folder is missing, so a cache that does not exist counts
    /// as empty.
    /// </summary>
    private static string[] CachedFiles => Directory.Exists(Cache) ? Directory.GetFiles(Cache, "*", SearchOption.AllDirectories) : [];

    private static string Cache => Path.Combine(AppFolders.Temporary, "storage");

    /// <summary>
    /// An inflated file loses its .gz ending in the cache, while ignoreGzip keeps both the ending
    /// and the packed bytes. The query "?day=1" is no part of the name in either case.
    /// </summary>
    [Theory]
    [InlineData(false, "123")]
    [InlineData(true, "123.gz")]
    public void A_download_is_inflated_as_asked_and_then_comes_from_the_cache(bool ignoreGzip, string name)
    {
        using var server = new MoodyServer(Gzip(s_report));
        var url = $"{server.Url}/reports/123.gz?day=1";

        var result = Transfer(done => Storage.DownloadFile(url, done, ignoreGzip))!;

        Assert.Equal((name, url, 0), (Path.GetFileName(result.data), result.url, result.errcode));
        Assert.Equal(ignoreGzip ? Gzip(s_report) : s_report, File.ReadAllBytes(result.data));

        // No stepping here: the callback has to come before DownloadFile returns, or again would
        // still be null. The server must have seen only the first of the two requests.
        string? again = null;
        Storage.DownloadFile(url, (_, cached) => again = cached!.data, ignoreGzip);
        Assert.Equal(result.data, again);
        Assert.Single(server.Downloads);
    }

    [Fact]
    public void Two_addresses_with_one_file_name_do_not_share_a_file()
    {
        // The two addresses differ only in the server, and both end in "/a". A cache that went by
        // the file name alone would hand back [1] for the second.
        using var first = new MoodyServer([1]);
        using var second = new MoodyServer([2]);
        Assert.Equal([1], File.ReadAllBytes(Transfer(done => Storage.DownloadFile($"{first.Url}/a", done))!.data));
        Assert.Equal([2], File.ReadAllBytes(Transfer(done => Storage.DownloadFile($"{second.Url}/a", done))!.data));
    }

    [Theory]
    [InlineData(Mood.Fails)]
    [InlineData(Mood.BreaksOff)]
    [InlineData(Mood.Corrupts)]
    [InlineData(Mood.Stalls)]
    public void A_bad_download_fails_leaves_nothing_and_can_be_repeated(Mood mood)
    {
        using var server = new MoodyServer(Gzip(s_report));
        server.Moods.Enqueue(mood);
        // A stalled transfer ends only when the patience runs out, so that case gets 0.3 seconds.
        // The others get 20, so that the mood and not the clock makes them fail.
        Storage.Patience = TimeSpan.FromSeconds(mood == Mood.Stalls ? 0.3 : 20);

        Assert.Null(Transfer(done => Storage.DownloadFile($"{server.Url}/1.gz", done)));
        Assert.Empty(CachedFiles);

        // With no mood queued the server answers properly, so the same address must now give the
        // whole report and not remember the failure.
        server.Moods.Clear();
        Storage.Patience = TimeSpan.FromSeconds(20);
        Assert.Equal(s_report, File.ReadAllBytes(Transfer(done => Storage.DownloadFile($"{server.Url}/1.gz", done))!.data));
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("empty")]
    [InlineData("huge")]
    public void A_compressed_file_that_is_incomplete_or_too_large_is_refused(string fault)
    {
        // The last case unpacks to 64 MiB and one byte. Zeros pack very tightly, so little is sent
        // and it is the unpacked size that goes over the limit.
        using var server = new MoodyServer(fault switch
        {
            "cut short" => Gzip(s_report)[..2000],
            "empty" => [],
            _ => Gzip(new byte[(64 << 20) + 1]),
        });

        Assert.Null(Transfer(done => Storage.DownloadFile($"{server.Url}/1.gz", done)));
        Assert.Empty(CachedFiles);
    }

    /// <summary>
    /// Without its .gz ending "/.gz" leaves no name and "/...gz" leaves "..". The escapes stand for
    /// a slash, a backslash and a null character, which show only once the name is decoded. Each is
    /// refused before a request goes out.
    /// </summary>
    [Theory]
    [InlineData("/")]
    [InlineData("/.gz")]
    [InlineData("/...gz")]
    [InlineData("/..%2F..%2Fpreferences.json")]
    [InlineData("/..%5Cescaped")]
    [InlineData("/a%00b")]
    public void An_address_that_names_no_plain_file_is_not_asked_for(string path)
    {
        using var server = new MoodyServer(Gzip(s_report));
        Assert.Null(Transfer(done => Storage.DownloadFile(server.Url + path, done)));
        Assert.Empty(server.Downloads);
    }

    [Fact]
    public void A_download_that_cannot_be_written_fails()
    {
        using var server = new MoodyServer(s_report);
        // A file in the folder's place keeps the cache folder from being created, and the transfer
        // must still answer, with a failure.
        File.WriteAllText(Cache, "a file where the folder should be");
        Assert.Null(Transfer(done => Storage.DownloadFile($"{server.Url}/1", done)));
    }

    /// <summary>
    /// With days above zero the version is 3 and whatever is not yet .gz gets packed. With zero
    /// days useCdn chooses between version 3 and 2, a .bz goes as it is, and so does a .png, but
    /// only with useCdn.
    /// </summary>
    [Theory]
    [InlineData(7, "a.txt", false, "3", "a.txt.gz")]
    [InlineData(7, "a.gz", false, "3", "a.gz")]
    [InlineData(7, "a.bz", false, "3", "a.bz.gz")]
    [InlineData(7, "a.png", true, "3", "a.png.gz")]
    [InlineData(0, "a.png", true, "3", "a.png")]
    [InlineData(0, "a.png", false, "2", "a.png.gz")]
    [InlineData(0, "a.txt", true, "3", "a.txt.gz")]
    [InlineData(0, "a.bz", false, "2", "a.bz")]
    public void An_upload_is_a_signed_form(int days, string file, bool useCdn, string version, string sentName)
    {
        using var server = StorageAnswering(Stored);
        File.WriteAllBytes(Path.Combine(DataFolder, file), s_report);

        var result = Transfer(done => Storage.UploadFile(days, Path.Combine(DataFolder, file), done, null, useCdn));

        var (path, body) = Assert.Single(server.Uploads);
        // Reads the name and value of each form field. A value runs to the next boundary, known by
        // two dashes, eight hex digits and a dash, and Singleline lets it span the line breaks
        // inside the file's bytes.
        var fields = Regex.Matches(body, @"form-data; name=(\w+)[^\r]*\r\n\r\n(.*?)\r\n--[0-9a-f]{8}-", RegexOptions.Singleline)
            .Select(field => (Name: field.Groups[1].Value, Value: field.Groups[2].Value));
        // The signature covers the g_id, the name as sent and the suffix from the settings, so a
        // packed file is signed with its .gz ending.
        var sign = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"10100100010{sentName}8letters")));
        // Latin1 turns each byte into one character, so binary content can be compared as text.
        // The client's packing has to give the same bytes as Gzip below.
        var content = Encoding.Latin1.GetString(sentName == file ? s_report : Gzip(s_report));
        var center = Sdk.gameItems[0].DataCenter.ToString().ToLowerInvariant();
        Assert.Equal(days == 0 ? $"/{center}/protracted/push.php" : $"/{center}/push.php", path);
        Assert.Equal([("v", version), ("day", days == 0 ? "" : "7"), ("g_id", "10100100010"), ("video", content), ("sign", sign)], fields);
        Assert.Contains($"filename={sentName};", body);
        Assert.Equal("https://files.example/7", result!.url);
        Assert.DoesNotContain(Logged, line => line.Contains(sign));
    }

    [Theory]
    [InlineData(Mood.Fails, Stored)]
    [InlineData(Mood.BreaksOff, Stored)]
    [InlineData(Mood.Stalls, Stored)]
    [InlineData(Mood.Honest, "<html>")]
    [InlineData(Mood.Honest, "")]
    public void An_upload_without_a_readable_answer_fails(Mood mood, string answer)
    {
        using var server = StorageAnswering(answer);
        server.Moods.Enqueue(mood);
        Storage.Patience = TimeSpan.FromSeconds(mood == Mood.Stalls ? 0.3 : 20);
        // The bytes are passed along, so "a.txt" is only a name here and no such file has to
        // exist.
        Assert.Null(Transfer(done => Storage.UploadFile(3, "a.txt", done, s_report)));
    }

    [Fact]
    public void An_upload_fails_without_a_storage_or_without_its_file()
    {
        // This upload runs before StorageAnswering has put an address into the settings.
        Assert.Null(Transfer(done => Storage.UploadFile(3, "a.txt", done, s_report)));

        using var server = StorageAnswering(Stored);
        Assert.Null(Transfer(done => Storage.UploadFile(3, Path.Combine(DataFolder, "missing.txt"), done)));
        Assert.Empty(server.Uploads);
    }

    private static MoodyServer StorageAnswering(string answer)
    {
        var server = new MoodyServer(Encoding.UTF8.GetBytes(answer));
        // The client fills {0} with the data centre in lower case, which gives paths such as the
        // "/{center}/push.php" expected above. The caller disposes of the server.
        GameSettings.Current.StorageUrl = server.Url + "/{0}/";
        GameSettings.Current.StorageSignSuffix = "8letters";
        return server;
    }

    private static byte[] Gzip(byte[] bytes)
    {
        using var packed = new MemoryStream();
        // The inner using has to end before ToArray, because GZipStream writes its last block and
        // trailer only when it is disposed of.
        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>Waits for the one callback of a transfer. Null stands for a failure.</summary>
    private Result? Transfer(Action<TessivStorageService.RequestCallback> start)
    {
        var answers = new List<(bool Succeeded, Result? Result)>();
        start((succeeded, result) => answers.Add((succeeded, result)));
        StepUntil(() => answers.Count > 0, "the transfer", seconds: 200);
        // Five more steps give a second callback time to turn up, which Assert.Single would then
        // catch.
        Step(5);
        var answer = Assert.Single(answers);
        Assert.Equal(answer.Succeeded, answer.Result != null);
        return answer.Result;
    }
}
