using System.Security.Cryptography;

namespace Client;

/// <summary>
/// The difference between two files: "BDF1", the new file's SHA-256 digest and its length, then steps until it is that long. A step is a
/// count of bytes and where to take them: an offset in the old file, or -1 followed by the bytes. Numbers are 32-bit, little-endian.
/// </summary>
public static class BinaryPatch
{
    private const int Literal = -1;
    private const int BlockLength = 32;

    /// <summary>The outcome of applying a patch. Only <see cref="Applied"/> leaves a new file.</summary>
    public enum Result
    {
        Applied,
        Malformed,

        /// <summary>The patch was made from another old file.</summary>
        WrongDigest,
    }

    private static ReadOnlySpan<byte> Magic => "BDF1"u8;

    /// <summary>The publisher calls this.</summary>
    public static byte[] Create(ReadOnlySpan<byte> old, ReadOnlySpan<byte> changed)
    {
        var blocks = new Dictionary<int, int>();
        for (var offset = 0; offset + BlockLength <= old.Length; offset += BlockLength)
            blocks.TryAdd(HashOfBlock(old[offset..]), offset);

        using var bytes = new MemoryStream();
        using var patch = new BinaryWriter(bytes);
        patch.Write(Magic);
        patch.Write(SHA256.HashData(changed));
        patch.Write(changed.Length);
        var described = 0;
        for (var at = 0; at + BlockLength <= changed.Length;)
        {
            var count = blocks.TryGetValue(HashOfBlock(changed[at..]), out var from) ? old[from..].CommonPrefixLength(changed[at..]) : 0;
            if (count < BlockLength)
            {
                at++;
                continue;
            }

            WriteLiteral(patch, changed[described..at]);
            patch.Write(count);
            patch.Write(from);
            at += count;
            described = at;
        }

        WriteLiteral(patch, changed[described..]);
        return bytes.ToArray();
    }

    /// <exception cref="IOException">One of the files cannot be read or written.</exception>
    public static Result Apply(string oldFile, string newFile, string patchFile)
    {
        var result = Result.Malformed;
        try
        {
            using var patch = new BinaryReader(File.OpenRead(patchFile));
            using var target = File.Create(newFile);
            result = Rebuild(File.ReadAllBytes(oldFile), patch, target);
        }
        catch (EndOfStreamException)
        {
            // The patch is cut short.
        }
        finally
        {
            if (result != Result.Applied)
                File.Delete(newFile);
        }

        return result;
    }

    private static Result Rebuild(byte[] old, BinaryReader patch, Stream target)
    {
        if (!Magic.SequenceEqual(patch.ReadBytes(Magic.Length)))
            return Result.Malformed;

        var digest = patch.ReadBytes(SHA256.HashSizeInBytes);
        var length = patch.ReadInt32();
        while (target.Position < length)
        {
            var (count, from) = (patch.ReadInt32(), patch.ReadInt32());
            var available = from == Literal ? patch.BaseStream.Length - patch.BaseStream.Position : (long)old.Length - from;
            if (count <= 0 || from < Literal || count > Math.Min(available, length - target.Position))
                return Result.Malformed;

            target.Write(from == Literal ? patch.ReadBytes(count) : old.AsSpan(from, count));
        }

        target.Position = 0;
        return SHA256.HashData(target).AsSpan().SequenceEqual(digest) ? Result.Applied : Result.WrongDigest;
    }

    private static int HashOfBlock(ReadOnlySpan<byte> bytes)
    {
        var hash = new HashCode();
        hash.AddBytes(bytes[..BlockLength]);
        return hash.ToHashCode();
    }

    private static void WriteLiteral(BinaryWriter patch, ReadOnlySpan<byte> bytes)
    {
        if (bytes.IsEmpty)
            return;

        patch.Write(bytes.Length);
        patch.Write(Literal);
        patch.Write(bytes);
    }
}
