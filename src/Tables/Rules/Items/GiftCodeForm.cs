using System.Security.Cryptography;
using System.Text;

namespace Tables;

/// <summary>The web form by which a gift code is redeemed.</summary>
public static class GiftCodeForm
{
    public const string Command = "cdkey_exchange";
    public const string SignField = "sign";

    /// <summary>The digest of the other fields, sorted by their names, with the key at the end.</summary>
    public static string Signature(IEnumerable<KeyValuePair<string, string>> fields, string key)
    {
        var pairs = fields.Where(field => field.Key != SignField).OrderBy(field => field.Key, StringComparer.Ordinal);
        var text = string.Join('&', pairs.Select(field => $"{field.Key}={field.Value}")) + key;
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
    }
}
