using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// What a login server knows the account by. Whoever runs a server learns the key that it is sent, so only the game's own gets the access key,
/// and every other address a key that opens nothing elsewhere.
/// </summary>
internal static class ServerKey
{
    private const int OldKeyText = 1930008;

    public static bool IsOwn(string host, int port) => AddressOf(host, port) == GameSettings.Current.OwnServer;

    public static string Of(TessivSession session, string host, int port)
    {
        var key = session.getAccesskey();
        return IsOwn(host, port) || Preferences.GetInt(OldKeyMark(host, port)) == 1
            ? key
            : Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(AddressOf(host, port))));
    }

    /// <summary>
    /// A server can know an old account by its access key. The player decides whether it gets that, since any server could pretend to.
    /// </summary>
    /// <returns>False if there is nothing to ask.</returns>
    public static bool AskForOldKey(string host, int port, Action<bool> answer)
    {
        if (IsOwn(host, port) || Preferences.GetInt(OldKeyMark(host, port)) == 1
            || StandInSdk.Current.Accounts is not { CurrentSession: not null, CurrentAccount.HasServerKeys: false })
            return false;

        AccountQuestions.Ask(Text(OldKeyText, AddressOf(host, port)), isTrusted =>
        {
            if (isTrusted)
                Preferences.SetInt(OldKeyMark(host, port), 1);
            answer(isTrusted);
        });
        return true;
    }

    private static string AddressOf(string host, int port) => $"{host}:{port}".ToLowerInvariant();

    private static string OldKeyMark(string host, int port) =>
        $"OldKey_{StandInSdk.Current.Accounts.CurrentSession?.TessivId}_{AddressOf(host, port)}";
}
