using System.IO.Compression;
using System.Text;

namespace Client;

/// <summary>Gzip for bytes and, as Base64, for texts such as the shares of the chat.</summary>
public static class GZipUtil
{
    /// <summary>What is unpacked comes from other players, and a few bytes of gzip can stand for gigabytes.</summary>
    public const int MaxUnpackedBytes = 4 << 20;

    public static byte[] Compress(byte[] data)
    {
        // For no data the framework writes no stream at all, which other readers refuse.
        if (data.Length == 0)
            return Convert.FromBase64String("H4sIAAAAAAAAAwMAAAAAAAAAAAA=");

        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <exception cref="InvalidDataException">The data is no gzip stream, or holds more than <see cref="MaxUnpackedBytes"/>.</exception>
    public static byte[] Decompress(byte[] data)
    {
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        Span<byte> chunk = stackalloc byte[4096];
        for (int count; (count = gzip.Read(chunk)) > 0;)
        {
            if (unpacked.Length + count > MaxUnpackedBytes)
                throw new InvalidDataException($"The gzip stream holds more than {MaxUnpackedBytes} bytes.");
            unpacked.Write(chunk[..count]);
        }

        return unpacked.ToArray();
    }

    public static string CompressString(string str) => Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(str)));

    /// <exception cref="InvalidDataException">The text is no Base64, or what it stands for cannot be unpacked.</exception>
    public static string DecompressString(string str)
    {
        try
        {
            return Encoding.UTF8.GetString(Decompress(Convert.FromBase64String(str)));
        }
        catch (FormatException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }
}
