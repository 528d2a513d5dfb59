using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Converts RGBA bytes between straight alpha, as files have it, and premultiplied alpha, which filters without dark fringes.
/// </summary>
internal static class Premultiplication
{
    /// <summary>Compiled at its first call, like <see cref="Halving.Apply"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Apply(Span<byte> pixels)
    {
        foreach (ref var pixel in MemoryMarshal.Cast<byte, Color32>(pixels))
        {
            if (pixel.A != byte.MaxValue)
                pixel = new Color32(Times(pixel.R, pixel.A), Times(pixel.G, pixel.A), Times(pixel.B, pixel.A), pixel.A);
        }
    }

    public static void Undo(Span<byte> pixels)
    {
        foreach (ref var pixel in MemoryMarshal.Cast<byte, Color32>(pixels))
        {
            if (pixel.A is not (0 or byte.MaxValue))
                pixel = new Color32(Over(pixel.R, pixel.A), Over(pixel.G, pixel.A), Over(pixel.B, pixel.A), pixel.A);
        }
    }

    private static byte Times(uint value, uint alpha) => (byte)((value * alpha + 127) / 255);

    private static byte Over(uint value, uint alpha) => (byte)Math.Min(255, (value * 255 + alpha / 2) / alpha);
}
