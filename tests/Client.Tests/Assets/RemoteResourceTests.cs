/*
 * Checks how bundles are fetched from a server that fails in chosen ways, and that only content
 * matching its digest is used. A test queues moods, calls Start to write the encrypted list of
 * bundles and set the address, asks for an asset and lets Await drive the clock until the answer
 * is there. The requests that the server recorded then show where each download resumed. Moods,
 * digest and files on disk have to be set before Start.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.Json;

namespace Client.Tests;

public sealed class RemoteResourceTests : AssetTest
{
    /// <summary>
    /// The tag in this object is how the tests recognise that an asset really came from the bundle.
    /// </summary>
    private readonly byte[] _bundle = Zip("world/Castle.xml", """<object tag="Remote"/>""");
    private readonly MoodyServer _server;
    private string _digest;

    /// <summary>
    /// The digest is the SHA-256 of the zipped bytes in lower-case hex. It is not read-only,
    /// because a test may replace it before Start.
    /// </summary>
    public RemoteResourceTests() => (_server, _digest) = (new MoodyServer(_bundle), Convert.ToHexStringLower(SHA256.HashData(_bundle)));

    private static string BundleFile => Path.Combine(VersionUtil.RemoteResourceLocalPath, "castle.bundle");

    public override void Dispose()
    {
        // Goes first, so that stalled answers are released before the base class cleans up.
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The numbers are the first byte wanted by each download. In the second row a failure keeps
    /// the start at 0, a break leaves 40 bytes, the next failure keeps those, another break makes
    /// 80, and the honest server sends the rest. An ignored range brings the whole file at once, a
    /// wrong range is asked for again, and a refused range or a wrong digest starts over from 0.
    /// </summary>
    [Theory]
    [InlineData(new Mood[0], new[] { 0 })]
    [InlineData(new[] { Mood.Fails, Mood.BreaksOff, Mood.Fails, Mood.BreaksOff }, new[] { 0, 0, 40, 40, 80 })]
    [InlineData(new[] { Mood.BreaksOff, Mood.IgnoresRange }, new[] { 0, 40 })]
    [InlineData(new[] { Mood.BreaksOff, Mood.SendsWrongRange }, new[] { 0, 40, 40 })]
    [InlineData(new[] { Mood.BreaksOff, Mood.RefusesRange }, new[] { 0, 40, 0 })]
    [InlineData(new[] { Mood.BreaksOff, Mood.Corrupts }, new[] { 0, 40, 0 })]
    public void A_bundle_arrives_whole_whatever_the_server_does(Mood[] moods, int[] ranges)
    {
        Array.ForEach(moods, _server.Moods.Enqueue);
        Start();
        var made = new List<SceneObject>();

        Service.Instantiate("Castle", made.Add);
        // The second request for the same bundle comes while the first is under way; the exact
        // list of downloads proves that they share one fetch.
        Service.LoadAssetAsync<TextAsset>("Castle", _ => made.Add(new SceneObject("text") { Tag = "Remote" }));
        Await(() => made.Count == 2);

        Assert.All(made, result => Assert.Equal("Remote", result.Tag));
        Assert.Equal(_bundle, File.ReadAllBytes(BundleFile));
        // A request without a range would show as -1, so the expected 0 means that even the first
        // one names its range.
        Assert.Equal(ranges, _server.Downloads.Select(download => download.From ?? -1));
        Assert.Equal($"/Android/{VersionUtil.AppVersion}/0/castle.bundle", _server.Downloads.First().Path);
    }

    /// <summary>
    /// With the ending ".temp" the file is complete but was not yet renamed; it has to be accepted
    /// without asking the server.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData(".temp")]
    public void A_bundle_that_an_earlier_run_has_fetched_is_not_fetched_again(string ending)
    {
        Files.Write(BundleFile + ending, _bundle);
        Start();

        Assert.Equal("Remote", Make("Castle").Tag);
        Assert.Empty(_server.Downloads);
    }

    [Fact]
    public void Pauses_grow_until_the_load_fails_and_the_next_request_starts_anew()
    {
        for (var i = 0; i < DownloadHandler.MostAttempts; i++)
            _server.Moods.Enqueue(Mood.Corrupts);
        Start();
        SceneObject? made = null;
        var start = Time.RealNow;

        Service.Instantiate("Castle", result => made = result);
        Await(() => made != null);

        Assert.True(made!.IsMissingAsset);
        // The pauses double from one second, 1 + 2 + 4 + 8 = 15 in game time; the upper bound
        // shows that no pause of 16 follows.
        Assert.InRange(Time.RealNow - start, 1 + 2 + 4 + 8, 20);
        Assert.False(File.Exists(BundleFile));
        // The moods are used up by now, so a fresh request meets an honest server and succeeds.
        Assert.Equal("Remote", Make("Castle").Tag);
    }

    [Fact]
    public void The_background_fetches_two_at_a_time_and_a_load_need_not_wait_for_it()
    {
        _server.Moods.Enqueue(Mood.Stalls);
        _server.Moods.Enqueue(Mood.Stalls);
        // This bundle is already on disk, so the background skips it and stalls on "b" and "c".
        // "d" has to wait for a free place, while the load of the castle does not.
        Files.Write(Path.Combine(VersionUtil.RemoteResourceLocalPath, "a"), _bundle);
        Start("a", "b", "c", "d");
        Await(() => _server.Downloads.Count == 2);

        Assert.Equal("Remote", Make("Castle").Tag);
        // Sorted, because the two background downloads may reach the server in either order.
        Assert.Equal(["b", "c", "castle.bundle"], _server.Downloads.Select(download => Path.GetFileName(download.Path)).Order());
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("folder\\file")]
    public void A_list_that_names_a_file_elsewhere_is_refused(string bundle)
    {
        Start(bundle);

        // The castle itself is listed properly, so its absence shows that one bad name makes the
        // whole list refused.
        Assert.True(Make("Castle").IsMissingAsset);
        Assert.Contains(Logged, line => line.Contains("RemoteResource.byte is refused"));
    }

    [Fact]
    public void A_bundle_without_a_digest_is_not_fetched_and_its_load_ends()
    {
        // Has to happen before Start, which writes the digest into the list.
        _digest = "";
        Start();
        SceneObject? made = null;

        Service.Instantiate("Castle", result => made = result);
        Await(() => made != null);

        Assert.True(made!.IsMissingAsset);
        Assert.Empty(_server.Downloads);
    }

    [Fact]
    public void An_error_page_is_no_file()
    {
        _server.Moods.Enqueue(Mood.Fails);
        var answers = new List<byte[]?>();

        for (var asked = 1; asked <= 2; asked++)
        {
            Service.LoadFileAsync(_server.Url + "/file", answers.Add);
            Await(() => answers.Count == asked);
        }

        // The 503 answer has a body, but the caller gets null instead of it; the second request
        // gets the file.
        Assert.Equal([null, _bundle], answers);
    }

    private static byte[] Zip(string path, string text)
    {
        var bytes = new MemoryStream();
        // Both must be closed before the bytes are read, the writer first: the archive writes its
        // directory only when it is disposed.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(archive.CreateEntry(path).Open()))
            writer.Write(text);
        return bytes.ToArray();
    }

    private void Start(params string[] background)
    {
        var list = JsonSerializer.SerializeToUtf8Bytes(new RemoteResConfig
        {
            RemoteAssetBundleList = [.. background],
            RemoteAssetToAssetbundleMap = new() { ["Castle"] = "castle.bundle" },
            RemoteAssetBundleDigestMap = background.Append("castle.bundle").ToDictionary(bundle => bundle, _ => _digest),
        });
        // Works in place on the array, which is then written to disk as it is.
        CoreUtils.Encrypt(list);
        VersionUtil.HotfixNumber = 1;
        Files.Write(Path.Combine(VersionUtil.HotfixRuntimePath, RemoteResConfig.RemoteResConfigFileName), list);
        Service.SetDownloadUrl(_server.Url);
    }

    /// <summary>The clock moves only while a download pauses, so the time taken does not depend on how busy the machine is.</summary>
    private void Await(Func<bool> condition)
    {
        var watch = System.Diagnostics.Stopwatch.StartNew();
        while (!condition())
        {
            // Real time limits the wait, and the last log lines tell why it ran out.
            Assert.True(watch.Elapsed.TotalSeconds < 30, string.Join('\n', Logged.TakeLast(15)));
            // Whichever of the two lines came last tells whether a download is running or pausing.
            // During a pause the clock moves by a quarter, so one second takes four rounds;
            // otherwise a step of 0 only lets pending work go on.
            var latest = Logged.LastOrDefault(line => line.Contains("DoDownload") || line.Contains(" failed: "));
            Clock.Step(latest?.Contains(" failed: ") == true ? 0.25 : 0);
            Thread.Sleep(1);
        }
    }
}
