using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The drawing order as one number. From the highest bit: transparent (1), sorting layer (6), order (16), queue (13), depth (28).
/// Opaque things have only queue and depth, and come nearest first; all others come farthest first.
/// </summary>
internal static class SortKey
{
    private const ulong Transparent = 1UL << 63;
    private const int DepthBits = 28;
    private const int QueueBits = 13;

    /// <summary>Layer and order, ready to be combined with the rest.</summary>
    public static uint Rank(string layer, int order) =>
        (uint)SortingLayers.IndexOf(layer) << 16 | (uint)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ulong Of(uint rank, int queue, float depth)
    {
        // Flipped like this, the bits of floats sort as the floats do.
        var bits = BitConverter.SingleToUInt32Bits(depth);
        var nearFirst = bits ^ ((uint)((int)bits >> 31) | 0x8000_0000);
        var queueBits = (ulong)Math.Clamp(queue, 0, (1 << QueueBits) - 1) << DepthBits;
        return queue <= Material.LastOpaqueQueue
            ? queueBits | nearFirst >> (32 - DepthBits)
            : Transparent | (ulong)rank << (DepthBits + QueueBits) | queueBits | ~nearFirst >> (32 - DepthBits);
    }

    public static bool IsOpaque(ulong key) => key < Transparent;
}
