using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Client;

/// <summary>
/// A key exchange and keyed digests on 64-bit values, each eight little-endian bytes. They are too short to keep a secret from anyone
/// determined, and the game's own protocol does not use them.
/// </summary>
public static class Crypt
{
    /// <summary>The largest prime below 2^64.</summary>
    public const ulong P = ulong.MaxValue - 58;

    private const ulong Generator = 5;
    private const int Size = sizeof(ulong);

    // The additive constants and the rotations of MD5's 64 steps (RFC 1321).
    private static readonly uint[] s_k = [.. Enumerable.Range(1, 64).Select(i => (uint)(Math.Abs(Math.Sin(i)) * 4294967296.0))];
    private static readonly int[] s_r =
    [
        7, 12, 17, 22, 7, 12, 17, 22, 7, 12, 17, 22, 7, 12, 17, 22,
        5, 9, 14, 20, 5, 9, 14, 20, 5, 9, 14, 20, 5, 9, 14, 20,
        4, 11, 16, 23, 4, 11, 16, 23, 4, 11, 16, 23, 4, 11, 16, 23,
        6, 10, 15, 21, 6, 10, 15, 21, 6, 10, 15, 21, 6, 10, 15, 21,
    ];

    /// <summary>A private value. Its bytes never XOR to 0.</summary>
    public static byte[] randomkey()
    {
        var key = RandomNumberGenerator.GetBytes(Size);
        if (key.Aggregate(0, (sum, next) => sum ^ next) == 0)
            key[0] ^= 1;
        return key;
    }

    /// <summary>The public value for a private one; null if that is not eight bytes long.</summary>
    public static byte[]? dhexchange(byte[] x) => x.Length == Size ? push64(powmodp(Generator, NonZero(x))) : null;

    /// <summary>The shared secret.</summary>
    public static byte[] dhsecret(byte[] peerPublic, byte[] ownPrivate) => push64(powmodp(NonZero(peerPublic), NonZero(ownPrivate)));

    /// <summary>An array that is not eight bytes long counts as zeros.</summary>
    public static byte[] hmac64(byte[] src, byte[] key)
    {
        uint[] x = new uint[2], y = new uint[2], result = new uint[2];
        read64(src, key, x, y);
        hmac(x, y, result);
        return push64(Join(result[0], result[1]));
    }

    public static byte[] hashkey(string key)
    {
        var hash = new byte[Size];
        Hash(key, key.Length, hash);
        return hash;
    }

    /// <summary>Writes the DJB2 and the JS hash of the low bytes of the first characters.</summary>
    public static void Hash(string str, int sz, byte[] key)
    {
        uint djb = 5381, js = 1315423911;
        foreach (var character in str.AsSpan(0, sz))
        {
            djb = (djb * 33) + (byte)character;
            js ^= (js << 5) + (byte)character + (js >> 2);
        }

        BinaryPrimitives.WriteUInt64LittleEndian(key, Join(djb, js));
    }

    /// <summary>MD5's compression of one block that repeats the four words, without its final addition.</summary>
    public static void hmac(uint[] x, uint[] y, uint[] result)
    {
        ReadOnlySpan<uint> words = [x[1], x[0], y[1], y[0]];
        uint a = 0x67452301, b = 0xefcdab89, c = 0x98badcfe, d = 0x10325476;
        for (var i = 0; i < 64; i++)
        {
            var (f, g) = i switch
            {
                < 16 => ((b & c) | (~b & d), i),
                < 32 => ((d & b) | (~d & c), (5 * i) + 1),
                < 48 => (b ^ c ^ d, (3 * i) + 5),
                _ => (c ^ (b | ~d), 7 * i),
            };
            (a, b, c, d) = (d, b + LEFTROTATE(a + f + s_k[i] + words[g % 4], s_r[i]), b, c);
        }

        result[0] = c ^ d;
        result[1] = a ^ b;
    }

    public static ulong powmodp(ulong a, ulong b) => pow_mod_p(a % P, b);

    public static ulong pow_mod_p(ulong a, ulong b)
    {
        ulong power = 1;
        for (; b != 0; b >>= 1)
        {
            if ((b & 1) != 0)
                power = mul_mod_p(power, a);
            a = mul_mod_p(a, a);
        }

        return power;
    }

    public static ulong mul_mod_p(ulong a, ulong b) => (ulong)((UInt128)a * b % P);

    public static uint LEFTROTATE(uint x, int c) => BitOperations.RotateLeft(x, c);

    /// <summary>Reads both arrays as pairs of words.</summary>
    public static void read64(byte[] x, byte[] y, uint[] xx, uint[] yy)
    {
        (xx[0], xx[1]) = Split(Number(x));
        (yy[0], yy[1]) = Split(Number(y));
    }

    public static byte[] push64(ulong r)
    {
        var bytes = new byte[Size];
        BinaryPrimitives.WriteUInt64LittleEndian(bytes, r);
        return bytes;
    }

    private static ulong Number(byte[] bytes) => bytes.Length == Size ? BinaryPrimitives.ReadUInt64LittleEndian(bytes) : 0;

    private static ulong NonZero(byte[] bytes) => Number(bytes) is not 0 and var value ? value : throw new ArgumentException("Can't be 0");

    private static ulong Join(uint low, uint high) => ((ulong)high << 32) | low;

    private static (uint Low, uint High) Split(ulong value) => ((uint)value, (uint)(value >> 32));
}
