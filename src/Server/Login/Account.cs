using System.Security.Cryptography;
using System.Text;
using SQLite;

namespace Server;

/// <summary>Who may play a player. Neither the key nor the session is stored, only their hashes.</summary>
[Table("accounts")]
internal sealed class Account
{
    private const int Iterations = 100_000;
    private const int SaltLength = 16;
    private const int SessionLength = 32;

    /// <summary>The platform's account number, its 64 bits read as signed.</summary>
    [PrimaryKey]
    public long Id { get; set; }

    [Unique]
    public long PlayerId { get; set; }

    public byte[] Salt { get; set; } = [];

    public byte[] KeyHash { get; set; } = [];

    public byte[] SessionHash { get; set; } = [];

    public static Account Create(long id, string key, long playerId)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltLength);
        return new Account { Id = id, PlayerId = playerId, Salt = salt, KeyHash = HashKey(key, salt) };
    }

    public bool HasKey(string key) => CryptographicOperations.FixedTimeEquals(KeyHash, HashKey(key, Salt));

    public bool HasSession(string session) => CryptographicOperations.FixedTimeEquals(SessionHash, HashSession(session));

    /// <summary>Ends the previous session.</summary>
    public string StartSession()
    {
        var session = RandomNumberGenerator.GetHexString(SessionLength);
        SessionHash = HashSession(session);
        return session;
    }

    // A key can be a password that somebody has typed, so its hash is slow. A session is random.
    private static byte[] HashKey(string key, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(key, salt, Iterations, HashAlgorithmName.SHA256, SHA256.HashSizeInBytes);

    private static byte[] HashSession(string session) => SHA256.HashData(Encoding.UTF8.GetBytes(session));
}
