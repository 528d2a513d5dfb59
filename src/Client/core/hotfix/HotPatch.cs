using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using HarmonyLib;

namespace Client;

/// <summary>
/// The hot-patch format: a 64-byte ECDSA P-256 signature, then an assembly of Harmony patches. The signature covers the version and
/// the hot-fix number too, so a patch runs only in the release that it was made for.
/// </summary>
public static class HotPatch
{
    private const string PatchId = "hotfix";
    private const int SignatureLength = 64;

    private static bool s_isApplied;

    /// <summary>The patch for an assembly, still to be scrambled. The publisher calls this; the client never has the private key.</summary>
    public static byte[] Sign(byte[] assembly, string version, long hotfixNumber, ECDsa privateKey) =>
        [.. privateKey.SignData(SignedBytes(assembly, version, hotfixNumber), HashAlgorithmName.SHA256), .. assembly];

    /// <summary>Checks the signature, then replaces methods. A patch that fails halfway is taken back as a whole.</summary>
    /// <exception cref="CryptographicException">The patch is not signed for this release by the owner of the key.</exception>
    public static void Apply(byte[] patch, string version, long hotfixNumber, string publicKey)
    {
        var assembly = Assembly.Load(Verify(patch, version, hotfixNumber, publicKey));
        s_isApplied = true;
        try
        {
            new Harmony(PatchId).PatchAll(assembly);
        }
        catch
        {
            Revert();
            throw;
        }
    }

    /// <summary>Gives the methods back that an earlier patch has replaced.</summary>
    public static void Revert()
    {
        if (!s_isApplied)
            return;

        s_isApplied = false;
        var harmony = new Harmony(PatchId);
        foreach (var method in harmony.GetPatchedMethods().ToArray())
            harmony.Unpatch(method, HarmonyPatchType.All, PatchId);
    }

    private static byte[] Verify(byte[] patch, string version, long hotfixNumber, string publicKey)
    {
        if (publicKey.Length == 0)
            throw new CryptographicException("The settings hold no key for hot patches.");
        if (patch.Length <= SignatureLength)
            throw new CryptographicException("The hot patch is too short to be signed.");

        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
        var assembly = patch[SignatureLength..];
        if (!key.VerifyData(SignedBytes(assembly, version, hotfixNumber), patch.AsSpan(0, SignatureLength), HashAlgorithmName.SHA256))
            throw new CryptographicException("The hot patch is not signed for this release.");
        return assembly;
    }

    private static byte[] SignedBytes(byte[] assembly, string version, long hotfixNumber) =>
        [.. Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{version}\n{hotfixNumber}\n")), .. assembly];
}
