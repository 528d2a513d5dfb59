/*
 * Checks that a correctly signed patch takes effect during Boot and that a faulty one is refused
 * without stopping the start. Each test has its own key pair, whose public half goes into the
 * settings. The patch is signed, encrypted and written to the hotfix folder before Boot, since a
 * later file would miss the start. The answer of FormatFileSize then shows whether the method was
 * replaced.
 */
using System.Security.Cryptography;
using HarmonyLib;
using Tables;

namespace Client.Tests;

/// <summary>The patch is this very assembly: <see cref="FileSizePatch"/> is the one replacement in it.</summary>
public sealed class HotPatchTests : ClientTest
{
    private const int Number = 3;

    private readonly ECDsa _key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    private readonly byte[] _assembly = File.ReadAllBytes(typeof(HotPatchTests).Assembly.Location);

    public HotPatchTests()
    {
        VersionUtil.HotfixNumber = Number;
        GameSettings.Current.PatchPublicKey = Convert.ToBase64String(_key.ExportSubjectPublicKeyInfo());
    }

    public override void Dispose()
    {
        // The replacement holds for the whole process, so without this step later tests of
        // FormatFileSize would get "patched".
        HotPatch.Revert();
        _key.Dispose();
        base.Dispose();
    }

    [Fact]
    public void ASignedPatchReplacesAMethodBeforeTheGameStarts()
    {
        Install(HotPatch.Sign(_assembly, VersionUtil.AppVersion, Number, _key));

        Boot();

        Assert.Equal("patched", FileSize());
    }

    [Theory]
    [InlineData("another key")]
    [InlineData("another number")]
    [InlineData("another version")]
    [InlineData("changed bytes")]
    [InlineData("no signature")]
    [InlineData("no assembly")]
    [InlineData("no key in the settings")]
    public void AnythingElseIsRefusedAndTheGameStartsUnpatched(string fault)
    {
        using var otherKey = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // One thing is wrong per case and the rest stays valid. The three bytes are properly
        // signed, for example, so they must be refused for not being an assembly.
        var patch = HotPatch.Sign(
            fault == "no assembly" ? [1, 2, 3] : _assembly,
            fault == "another version" ? "0.9.0" : VersionUtil.AppVersion,
            fault == "another number" ? Number - 1 : Number,
            fault == "another key" ? otherKey : _key);
        // The byte is flipped after the signing, so the signature no longer fits the content.
        if (fault == "changed bytes")
            patch[^1] ^= 1;
        if (fault == "no key in the settings")
            GameSettings.Current.PatchPublicKey = "";
        Install(fault == "no signature" ? _assembly : patch);

        Boot();

        Assert.Equal("5 bytes", FileSize());
        Assert.Contains(Logged, message => message.StartsWith("hotfix.patch refused", StringComparison.Ordinal));
    }

    private static void Install(byte[] patch)
    {
        // Encrypt changes the array in place, and that same array is written. In the case without
        // a signature this is _assembly itself, which belongs to one test only because xUnit
        // creates a new instance for each.
        CoreUtils.Encrypt(patch);
        Files.Write(Path.Combine(VersionUtil.HotfixRuntimePath, "Hotfix.patch.bytes"), patch);
    }

    /// <summary>
    /// The method is called by name through hotService, with the long 5, so an unpatched client
    /// answers "5 bytes".
    /// </summary>
    private static object? FileSize() => CoreUtils.hotService.InvokeStatic("Client.HotfixUtil", nameof(HotfixUtil.FormatFileSize), 5L);

    [HarmonyPatch(typeof(HotfixUtil), nameof(HotfixUtil.FormatFileSize))]
    private static class FileSizePatch
    {
        /// <summary>
        /// Harmony runs a postfix after the method and passes the return value as __result, and ref
        /// lets it be replaced.
        /// </summary>
        public static void Postfix(ref string __result) => __result = "patched";
    }
}
