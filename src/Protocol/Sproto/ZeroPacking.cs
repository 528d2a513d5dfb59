namespace Protocol;

/// <summary>Squeezes the zero bytes out of an encoded record, in groups of eight bytes. Report files are stored this way.</summary>
public static class ZeroPacking
{
    private const int GroupSize = 8;
    private const byte RawRun = 0xFF;
    private const int MaxRunGroups = 256;
    private const int MaxZerosInRun = 2;

    public static byte[] Pack(ReadOnlySpan<byte> unpacked)
    {
        var padded = new byte[(unpacked.Length + GroupSize - 1) / GroupSize * GroupSize];
        unpacked.CopyTo(padded);
        var packed = new List<byte>(padded.Length);
        for (ReadOnlySpan<byte> rest = padded; !rest.IsEmpty;)
            rest = rest[(rest[..GroupSize].Contains((byte)0) ? PackGroup(rest, packed) : PackRun(rest, packed))..];
        return [.. packed];
    }

    /// <summary>The result is a whole number of groups, and at most eight times as long as the input.</summary>
    public static byte[] Unpack(ReadOnlySpan<byte> packed)
    {
        var unpacked = new List<byte>(packed.Length);
        while (!packed.IsEmpty)
        {
            var mask = Cut(ref packed, 1)[0];
            if (mask == RawRun)
            {
                var groups = Cut(ref packed, 1)[0] + 1;
                unpacked.AddRange(Cut(ref packed, groups * GroupSize));
                continue;
            }

            for (var bit = 0; bit < GroupSize; bit++)
                unpacked.Add((mask & (1 << bit)) != 0 ? Cut(ref packed, 1)[0] : (byte)0);
        }

        return [.. unpacked];
    }

    /// <summary>Writes a mask of the first group's nonzero bytes, then those bytes; returns how much input that took.</summary>
    private static int PackGroup(ReadOnlySpan<byte> input, List<byte> packed)
    {
        var maskAt = packed.Count;
        packed.Add(0);
        for (var bit = 0; bit < GroupSize; bit++)
        {
            if (input[bit] == 0)
                continue;

            packed[maskAt] |= (byte)(1 << bit);
            packed.Add(input[bit]);
        }

        return GroupSize;
    }

    /// <summary>Copies the first group and the dense ones after it as they are; returns how much input that took.</summary>
    private static int PackRun(ReadOnlySpan<byte> input, List<byte> packed)
    {
        var limit = Math.Min(input.Length, MaxRunGroups * GroupSize);
        var length = GroupSize;
        while (length < limit && input.Slice(length, GroupSize).Count((byte)0) <= MaxZerosInRun)
            length += GroupSize;

        packed.Add(RawRun);
        packed.Add((byte)((length / GroupSize) - 1));
        packed.AddRange(input[..length]);
        return length;
    }

    private static ReadOnlySpan<byte> Cut(scoped ref ReadOnlySpan<byte> bytes, int count)
    {
        if (bytes.Length < count)
            throw new SprotoException("invalid unpack stream.");

        var front = bytes[..count];
        bytes = bytes[count..];
        return front;
    }
}
