using System.Security.Cryptography;
using System.Text;
using Protocol;

namespace Server;

/// <summary>
/// The key of a login request, hashed. It can be a password that somebody has typed, so its hash is slow; the connection's own thread makes
/// it before the world hears of the request.
/// </summary>
internal sealed record SentKey(byte[] Salt, byte[] Hash)
{
    private const int Iterations = 100_000;
    private const int SaltLength = 16;

    // A flood of logins must leave some cores to the game.
    private static readonly SemaphoreSlim s_places = new(Math.Max(1, Environment.ProcessorCount / 2));

    private static readonly int s_loginId = MessageCatalog.Find(typeof(MsgCL2LSLoginRequest))!.Id;

    /// <param name="id">Of any request.</param>
    /// <param name="body">What it says.</param>
    /// <param name="saltOf">Looks up the salt of a known account.</param>
    /// <returns>Null if it is no login.</returns>
    public static SentKey? Read(int id, byte[] body, Func<long, byte[]?> saltOf)
    {
        if (id != s_loginId || MessageCatalog.Find(id)?.Parse(body, isStrict: true) is not MsgCL2LSLoginRequest request)
            return null;

        var salt = saltOf((long)request.Account) ?? RandomNumberGenerator.GetBytes(SaltLength);
        s_places.Wait();
        try
        {
            return new SentKey(salt, Rfc2898DeriveBytes.Pbkdf2(
                Encoding.UTF8.GetBytes(request.WebSession), salt, Iterations, HashAlgorithmName.SHA256, SHA256.HashSizeInBytes));
        }
        finally
        {
            s_places.Release();
        }
    }
}
