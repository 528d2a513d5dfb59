/*
 * Packs small archives with Extract, unpacks them into Target through CoreUtils.unZipFileAsync and
 * reads the order of its callbacks from _calls; further tests send shared text through GZipUtil.
 * Each file entry holds its own name as content, so a misplaced file would be noticed.
 */
using System.IO.Compression;

namespace Client.Tests;

public sealed class ArchiveTests : ClientTest
{
    private readonly List<string> _calls = [];

    private string Target => Path.Combine(DataFolder, "target");

    [Fact]
    public async Task FilesAreCountedThenWrittenWithTheirFolders()
    {
        await Extract("folder/", "a.txt", "deep/er/b.txt");

        // The folder entry is not counted, so the total is 2 and progress runs from 1/2 to 2/2.
        Assert.Equal(["total 2", "1/2 a.txt", "2/2 b.txt"], _calls);
        Assert.Equal("deep/er/b.txt", File.ReadAllText(Path.Combine(Target, "deep/er/b.txt")));
    }

    /// <summary>
    /// Names are checked before anything is written: a.txt comes first, yet it must not appear, nor
    /// is a total reported. The sibling case begins with the same letters as the target folder, so
    /// comparing bare path prefixes would let it through.
    /// </summary>
    [Theory]
    [InlineData("../escaped.txt")]
    [InlineData("a/../../target-sibling/escaped.txt")]
    [InlineData("..\\escaped.txt")]
    [InlineData("/tmp/escaped.txt")]
    public async Task AnEntryThatLeavesTheFolderSpoilsTheWholeArchive(string name)
    {
        await Extract("a.txt", name);

        Assert.Equal(["error"], _calls);
        Assert.Empty(Directory.GetFiles(DataFolder, "*.txt", SearchOption.AllDirectories));
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public async Task AnArchiveWithoutFilesIsAFailure()
    {
        await Extract("folder/");

        Assert.Equal(["total 0", "error"], _calls);
        Assert.Single(TakeExceptions());
    }

    [Theory]
    [InlineData("")]
    [InlineData("坐标 (12, 40)")]
    public void AShareSurvivesPacking(string text)
    {
        var packed = GZipUtil.CompressString(text);

        Assert.StartsWith("H4sI", packed);
        Assert.Equal(text, GZipUtil.DecompressString(packed));
    }

    [Fact]
    public void HostileSharesAreRefused()
    {
        // One byte more than the limit once unpacked, although the packed form is small.
        Assert.Throws<InvalidDataException>(() => GZipUtil.Decompress(GZipUtil.Compress(new byte[GZipUtil.MaxUnpackedBytes + 1])));
        Assert.Throws<InvalidDataException>(() => GZipUtil.DecompressString("not base64!"));
        Assert.Throws<InvalidDataException>(() => GZipUtil.DecompressString("bm8gZ3ppcCBhdCBhbGw="));
    }

    private Task Extract(params string[] names)
    {
        var path = Path.Combine(DataFolder, "update.zip");
        // The block must close the archive before unpacking, because a zip's directory is written
        // on disposal.
        using (var archive = ZipFile.Open(path, ZipArchiveMode.Create))
        {
            foreach (var name in names)
            {
                using var writer = new StreamWriter(archive.CreateEntry(name).Open());
                writer.Write(name.EndsWith('/') ? "" : name);
            }
        }

        return CoreUtils.unZipFileAsync(
            path, Target, () => _calls.Add("error"), total => _calls.Add($"total {total}"),
            (done, total, file) => _calls.Add($"{done}/{total} {Path.GetFileName(file)}"));
    }
}
