using System.Security.Cryptography;
using System.Text;
using SQLite;

namespace Server;

/// <summary>Who may play a player. Neither the key nor the session is stored, only their hashes.</summary>
[Table("accounts")]
internal sealed class Account
{
    private const int SessionLength = 32;

    /// <summary>The platform's account number, its 64 bits read as signed.</summary>
    [PrimaryKey]
    public long Id { get; set; }

    [Unique]
    public long PlayerId { get; set; }

    public byte[] Salt { get; set; } = [];

    public byte[] KeyHash { get; set; } = [];

    public byte[] SessionHash { get; set; } = [];

    public long CreatedAt { get; set; }

    public bool HasKey(SentKey key) => Salt.SequenceEqual(key.Salt) && CryptographicOperations.FixedTimeEquals(KeyHash, key.Hash);

    public bool HasSession(string session) => CryptographicOperations.FixedTimeEquals(SessionHash, HashSession(session));

    /// <summary>Ends the previous session.</summary>
    public string StartSession()
    {
        var session = RandomNumberGenerator.GetHexString(SessionLength);
        SessionHash = HashSession(session);
        return session;
    }

    // A session is random, so a fast hash will do.
    private static byte[] HashSession(string session) => SHA256.HashData(Encoding.UTF8.GetBytes(session));
}
