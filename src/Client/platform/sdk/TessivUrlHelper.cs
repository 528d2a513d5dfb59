using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>The digest and the escaping with which requests to the platform's web services are signed.</summary>
public static class TessivUrlHelper
{
    /// <summary>The MD5 of the UTF-8 bytes, in lower-case hexadecimal digits.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? GetMd5Hash(string? text) =>
        text == null ? null : Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Keeps letters, digits and "_~-."; every other UTF-8 byte becomes "%" and two upper-case digits.</summary>
    public static string UrlEncode(string? text) => Uri.EscapeDataString(text ?? "");

    public static string ByteToHex(byte value) => $"{value:X2}";

    /// <summary>Whether <see cref="UrlEncode"/> escapes the character.</summary>
    public static bool IsReverseChar(char character) =>
        !char.IsAsciiLetterOrDigit(character) && character is not ('-' or '_' or '~' or '.');
}
