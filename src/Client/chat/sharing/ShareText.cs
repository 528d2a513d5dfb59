using System.IO.Compression;
using System.Text;

namespace Client;

/// <summary>A shared place travels as JSON, gzipped, in Base64.</summary>
public static class ShareText
{
    private const int LargestShare = 8192;

    public static string Write(ChatShareData share)
    {
        var json = StoredJson.Write(new SharedPlace(share.Type, share.SubType, share.PosData, null, share.Content));
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal))
            zip.Write(Encoding.UTF8.GetBytes(json));
        return Convert.ToBase64String(packed.ToArray());
    }

    /// <summary>Null for a text that is no share, or that unpacks to more than any share needs.</summary>
    public static ChatShareData? Read(string text)
    {
        try
        {
            using var zip = new GZipStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress);
            var json = new byte[LargestShare + 1];
            var length = zip.ReadAtLeast(json, json.Length, throwOnEndOfStream: false);
            return length <= LargestShare
                && StoredJson.Read<SharedPlace>(new UTF8Encoding(false, true).GetString(json, 0, length)) is { } place
                ? new ChatShareData { Type = place.Type, SubType = place.SubType, PosData = place.PosData, Content = place.Content }
                : null;
        }
        catch (Exception error) when (error is FormatException or InvalidDataException or DecoderFallbackException)
        {
            return null;
        }
    }

    /// <param name="MailData">Always null; it is there because other clients write it.</param>
    private sealed record SharedPlace(
        EnumChatShareType Type, EnumChatShareDetailType SubType, ChatSharePositionData? PosData, object? MailData, string? Content);
}
