using System.Security.Cryptography;

namespace Client;

/// <summary>All that the stand-in keeps between runs.</summary>
internal sealed class StoredState
{
    public string DeviceId { get; set; } = "";
    public List<StoredAccount> Accounts { get; set; } = [];
    public StoredSession? Session { get; set; }

    /// <summary>A file can be valid JSON and have a null where none belongs.</summary>
    public bool IsWhole() => DeviceId != null && Accounts?.TrueForAll(account =>
        account is { Id: not null, AccessKey: not null, Bindings: not null, Purchases: not null }
        && account.Bindings.TrueForAll(binding => binding is { Platform: not null, Key: not null })) == true;

    public StoredAccount? FindAccount(string? id) => Accounts.Find(account => account.Id == id);

    public StoredAccount? FindOwner(string platform, string key) =>
        Accounts.Find(account => account.Bindings.Exists(binding => binding.Platform == platform && binding.Key == key));

    public StoredBinding? FindPassport(string key) =>
        FindOwner(ThirdAccountPlatformType.TESSIVACCOUNT, key)?.FindBinding(ThirdAccountPlatformType.TESSIVACCOUNT);
}

/// <summary>The last login.</summary>
internal sealed class StoredSession
{
    public string UserId { get; set; } = "";
    public string Platform { get; set; } = "";
    public bool IsExpired { get; set; }
}

/// <summary>A user. The access key never changes: the game's own server knows the account by it, and others by a key made from it.</summary>
internal sealed class StoredAccount
{
    public string Id { get; set; } = "";
    public string AccessKey { get; set; } = "";
    public List<StoredBinding> Bindings { get; set; } = [];

    /// <summary>False for an account of the time when all servers were given the access key: some may know it by nothing else.</summary>
    public bool HasServerKeys { get; set; }

    public int SignedAgreementVersion { get; set; }
    public List<StoredPurchase> Purchases { get; set; } = [];

    /// <summary>The id is drawn by chance, so that installations that meet on one server differ.</summary>
    public static StoredAccount Create(StoredBinding binding) => new()
    {
        Id = $"{RandomNumberGenerator.GetInt32(1_000_000_000, int.MaxValue)}",
        AccessKey = RandomNumberGenerator.GetHexString(64, lowercase: true),
        Bindings = [binding],
        HasServerKeys = true,
    };

    public StoredBinding? FindBinding(string platform) => Bindings.Find(binding => binding.Platform == platform);
}

/// <summary>A route into an account: who the user is on a platform.</summary>
internal sealed class StoredBinding
{
    public string Platform { get; set; } = "";
    public string Key { get; set; } = "";
    public string DisplayName { get; set; } = "";
    public PasswordHash? Password { get; set; }
}

/// <summary>A product that was bought.</summary>
/// <param name="Product">Its id in the store.</param>
/// <param name="Player">The character who gets it.</param>
/// <param name="Time">When the player agreed.</param>
/// <param name="OpenOrder">The number under which the goods are ordered; 0 as soon as they are known to have been given.</param>
internal sealed record StoredPurchase(int Product, long Player, DateTimeOffset Time, long OpenOrder = 0);

/// <summary>A password as a salted PBKDF2 hash.</summary>
internal sealed record PasswordHash(byte[] Salt, int Rounds, byte[] Hash)
{
    private const int DefaultRounds = 210_000;

    public static PasswordHash Of(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new PasswordHash(salt, DefaultRounds, Derive(password, salt, DefaultRounds));
    }

    public bool Matches(string password) => CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    private static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);
}
