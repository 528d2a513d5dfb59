using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// What a login server knows the account by. Whoever runs a server learns the key that it is sent, so only the game's own gets the access key,
/// and every other address a key that opens nothing elsewhere.
/// </summary>
internal static class ServerKey
{
    private const int OldKeyText = 1930008, MovedText = 1930017;

    /// <summary>Stands before the first address of a server that knows the account by the access key itself; once it stood alone.</summary>
    private const char AccessKey = '*';

    private static StoredAccount Account => StandInSdk.Current.Accounts.CurrentAccount;

    private static string LastServer => $"LastServer_{Account.Id}";

    public static bool IsOwn(string host, int port) => AddressOf(host, port) == GameSettings.Current.OwnServer;

    /// <summary>
    /// What a server is called in the names of what is stored for it, where the same numbers mean others than elsewhere. It keeps that when
    /// it moves. Empty for the game's own.
    /// </summary>
    public static string StoredSuffix(string account, string host, int port) =>
        host.Length == 0 || IsOwn(host, port) ? "" : $"@{Uri.EscapeDataString(NameOf(account, AddressOf(host, port)))}";

    public static string Of(TessivSession session, string host, int port)
    {
        var (key, address) = (session.getAccesskey(), FirstAddressOf(Account.Id, AddressOf(host, port)));
        return IsOwn(host, port) || address.StartsWith(AccessKey)
            ? key
            : Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(address)));
    }

    /// <summary>Notes where the player was let in, should that server move.</summary>
    public static void Accept(string host, int port)
    {
        if (!IsOwn(host, port) && TessivSession.currentSession.isValid())
            Preferences.SetString(LastServer, AddressOf(host, port));
    }

    /// <summary>
    /// A server that refuses the key may have moved, or know an old account by its access key. Any server could pretend that, so the player
    /// decides which key it gets.
    /// </summary>
    /// <returns>False if there is nothing to ask.</returns>
    public static bool AskForAnother(string host, int port, Action<bool> answer)
    {
        var address = AddressOf(host, port);
        if (IsOwn(host, port) || !TessivSession.currentSession.isValid() || Preferences.Has(MarkOf(Account.Id, address)))
            return false;

        var last = Preferences.GetString(LastServer);
        if (last.Length > 0 && last != address)
            AccountQuestions.Ask(Text(MovedText, address, last), OnMoved);
        else if (!Account.HasServerKeys)
            AskForAccessKey(address);
        else
            return false;
        return true;

        void OnMoved(bool isSame)
        {
            var first = FirstAddressOf(Account.Id, last);
            if (isSame && !first.StartsWith(AccessKey))
                Settle(true, first);
            else if (!Account.HasServerKeys)
                AskForAccessKey(isSame ? NameOf(Account.Id, last) : address);
            else
                answer(false);
        }

        void AskForAccessKey(string name) =>
            AccountQuestions.Ask(Text(OldKeyText, address), isTrusted => Settle(isTrusted, AccessKey + name));

        void Settle(bool isTrusted, string first)
        {
            if (isTrusted)
                Preferences.SetString(MarkOf(Account.Id, address), first);
            answer(isTrusted);
        }
    }

    private static string AddressOf(string host, int port) => $"{(host == "localhost" ? "127.0.0.1" : host.ToLowerInvariant())}:{port}";

    private static string FirstAddressOf(string account, string address) => Preferences.GetString(MarkOf(account, address), address);

    private static string NameOf(string account, string address) =>
        FirstAddressOf(account, address).TrimStart(AccessKey) is { Length: > 0 } first ? first : address;

    private static string MarkOf(string account, string address) => $"FirstAddress_{account}_{address}";
}
