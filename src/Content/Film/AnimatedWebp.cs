using System.Buffers.Binary;
using System.Text;

namespace Content;

/// <summary>Joins single WebP pictures to a film, as the container format has it.</summary>
internal static class AnimatedWebp
{
    private const int FileHeader = 12;
    private const byte HasAnimation = 2, ReplacesLast = 2;

    /// <param name="width">Of the film and of every picture.</param>
    /// <param name="height">The same.</param>
    /// <param name="rate">Pictures a second.</param>
    /// <param name="pictures">Whole files, all opaque.</param>
    public static byte[] Join(int width, int height, int rate, IReadOnlyList<byte[]> pictures)
    {
        using var body = new MemoryStream();
        body.Write("WEBP"u8);
        Write(body, "VP8X", [HasAnimation, 0, 0, 0, .. Three(width - 1), .. Three(height - 1)]);
        Write(body, "ANIM", [0, 0, 0, 255, 1, 0]);
        for (var i = 0; i < pictures.Count; i++)
        {
            // Each lasts whole milliseconds, and all together are on time.
            var milliseconds = ((i + 1) * 1000 / rate) - (i * 1000 / rate);
            Write(body, "ANMF",
            [
                .. Three(0), .. Three(0), .. Three(width - 1), .. Three(height - 1), .. Three(milliseconds), ReplacesLast,
                .. pictures[i].AsSpan(FileHeader),
            ]);
        }

        using var file = new MemoryStream();
        Write(file, "RIFF", body.ToArray());
        return file.ToArray();
    }

    private static byte[] Three(int number) => [(byte)number, (byte)(number >> 8), (byte)(number >> 16)];

    /// <summary>A chunk has an even length.</summary>
    private static void Write(Stream stream, string kind, byte[] content)
    {
        Span<byte> length = stackalloc byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(length, content.Length);
        stream.Write(Encoding.ASCII.GetBytes(kind));
        stream.Write(length);
        stream.Write(content);
        if (content.Length % 2 == 1)
            stream.WriteByte(0);
    }
}
