/*
 * Checks that BinaryPatch.Create and BinaryPatch.Apply fit together, that patches stay small, and
 * that a damaged or foreign patch leaves no new file behind. Create works on arrays in memory,
 * while Apply works on files, so the helper of the same name writes both inputs to a temporary
 * folder first. xUnit makes a new instance for each case, so each has a folder of its own, which
 * Dispose deletes.
 */
namespace Client.Tests;

public sealed class BinaryPatchTests : IDisposable
{
    /// <summary>
    /// Byte positions of three 32-bit numbers in a patch: the length of the new file, the number of
    /// its pieces and the offset of the first. A change of the format has to move them too.
    /// </summary>
    private const int LengthAt = 36;
    private const int CountAt = 40;
    private const int OffsetAt = 44;

    private static readonly byte[] s_old = Noise(1, 20_000);

    private readonly string _folder = Directory.CreateTempSubdirectory("patch-test-").FullName;

    private string NewFile => Path.Combine(_folder, "new");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("same", 60)]
    [InlineData("empty", 60)]
    [InlineData("short", 60)]
    [InlineData("inserted", 250)]
    [InlineData("reordered", 200)]
    [InlineData("unrelated", 5_060)]
    public void A_patch_rebuilds_the_new_file_and_holds_only_what_is_new(string change, int mostBytes)
    {
        // The caps are the new bytes plus a little overhead: "inserted" has 100 new bytes and may
        // take 250. There the old byte 7,050 moves to 7,101 (7,001 + 100), and in "reordered" byte
        // 9,999 moves to 0, so matches must be found at shifted, uneven places.
        byte[] changed = change switch
        {
            "same" => s_old,
            "empty" => [],
            "short" => [1, 2, 3],
            "inserted" => [.. s_old[..7_001], .. Noise(2, 100), .. s_old[7_050..]],
            "reordered" => [.. s_old[9_999..], .. s_old[..9_999], 7],
            _ => Noise(3, 5_000),
        };
        var patch = BinaryPatch.Create(s_old, changed);

        Assert.Equal(BinaryPatch.Result.Applied, Apply(s_old, patch));
        Assert.Equal(changed, File.ReadAllBytes(NewFile));
        Assert.InRange(patch.Length, 0, mostBytes);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(LengthAt, int.MaxValue)]
    [InlineData(LengthAt, 10)]
    [InlineData(LengthAt, -1)]
    [InlineData(CountAt, 0)]
    [InlineData(CountAt, -5)]
    [InlineData(CountAt, int.MaxValue)]
    [InlineData(OffsetAt, 1)]
    [InlineData(OffsetAt, -1)]
    [InlineData(OffsetAt, int.MinValue)]
    [InlineData(OffsetAt, int.MaxValue)]
    public void A_patch_with_a_false_number_leaves_no_file(int at, int value)
    {
        var patch = BinaryPatch.Create(s_old, s_old);
        BitConverter.TryWriteBytes(patch.AsSpan(at), value);

        Assert.NotEqual(BinaryPatch.Result.Applied, Apply(s_old, patch));
        Assert.False(File.Exists(NewFile));
    }

    [Fact]
    public void A_patch_is_refused_wherever_it_is_cut_and_for_another_old_file()
    {
        var patch = BinaryPatch.Create(s_old, [.. s_old, 1, 2, 3]);

        for (var length = 0; length < patch.Length; length++)
            Assert.Equal(BinaryPatch.Result.Malformed, Apply(s_old, patch[..length]));
        // The other old file has the same length, so only its content can give it away.
        Assert.Equal(BinaryPatch.Result.WrongDigest, Apply(Noise(4, s_old.Length), patch));
        Assert.False(File.Exists(NewFile));
    }

    private static byte[] Noise(int seed, int length)
    {
        var bytes = new byte[length];
        // A fixed seed gives the same bytes again, which keeps the size limits repeatable.
        new Random(seed).NextBytes(bytes);
        return bytes;
    }

    private BinaryPatch.Result Apply(byte[] old, byte[] patch)
    {
        var (oldFile, patchFile) = (Path.Combine(_folder, "old"), Path.Combine(_folder, "patch"));
        File.WriteAllBytes(oldFile, old);
        File.WriteAllBytes(patchFile, patch);
        return BinaryPatch.Apply(oldFile, NewFile, patchFile);
    }
}
