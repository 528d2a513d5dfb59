namespace Tables;

/// <summary>The XOR scramble in which data files are shipped. It keeps casual eyes out and is no encryption.</summary>
public static class Scramble
{
    /// <summary>The 256 bytes that a file is XOR-ed with. Shipped files depend on them, so they never change.</summary>
    public static ReadOnlySpan<byte> Table => s_table;

    private static readonly byte[] s_table = [.. Enumerable.Range(0, 256).Select(i => (byte)((i * i * 46) + (i * 167) + 91))];

    /// <summary>Scrambles or unscrambles a whole file in place; the two are the same operation.</summary>
    public static void Apply(Span<byte> bytes)
    {
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] ^= s_table[i & 255];
    }
}
