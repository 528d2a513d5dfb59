using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Makes a picture half as wide and high, as the graphics card makes a texture's first smaller level.</summary>
internal static class Halving
{
    private const uint Channels = 0x00FF00FF, Rounding = 0x00800080;
    private const int Whole = 256;

    public static int Of(int length) => Math.Max(1, length / 2);

    /// <summary>Compiled at its first call: the code that is compiled ahead inlines nothing, and calls three methods for each pixel.</summary>
    /// <param name="source">Premultiplied pixels.</param>
    /// <param name="width">Of the source.</param>
    /// <param name="height">Of the source.</param>
    /// <param name="target">The halved picture.</param>
    /// <param name="flips">Turns it upside down.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Apply(ReadOnlySpan<uint> source, int width, int height, Span<uint> target, bool flips)
    {
        var (targetWidth, targetHeight) = (Of(width), Of(height));
        Span<int> columns = new int[targetWidth];
        Span<uint> weights = new uint[targetWidth];
        for (var x = 0; x < targetWidth; x++)
            (columns[x], weights[x]) = Place(x, targetWidth, width);

        for (var y = 0; y < targetHeight; y++)
        {
            var (first, weight) = Place(y, targetHeight, height);
            var upper = source.Slice(first * width, width);
            var lower = source.Slice(Math.Min(first + 1, height - 1) * width, width);
            var row = target.Slice((flips ? targetHeight - 1 - y : y) * targetWidth, targetWidth);
            for (var x = 0; x < row.Length; x++)
            {
                var (left, right) = (columns[x], Math.Min(columns[x] + 1, width - 1));
                row[x] = Mix(Mix(upper[left], upper[right], weights[x]), Mix(lower[left], lower[right], weights[x]), weight);
            }
        }
    }

    /// <summary>The first of the two pixels that one is made of, and the share of the second.</summary>
    private static (int First, uint Weight) Place(int index, int targetLength, int length)
    {
        var place = ((index + 0.5f) * length / targetLength) - 0.5f;
        return ((int)place, (uint)((place - (int)place) * Whole));
    }

    /// <summary>Two of the four channels at a time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Mix(uint one, uint other, uint weight)
    {
        var even = ((one & Channels) * (Whole - weight)) + ((other & Channels) * weight) + Rounding;
        var odd = ((one >> 8 & Channels) * (Whole - weight)) + ((other >> 8 & Channels) * weight) + Rounding;
        return (even >> 8 & Channels) | (odd & ~Channels);
    }
}
