using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A colour in four bytes with straight alpha, as pixels and vertices hold it.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A = byte.MaxValue)
{
    public static readonly Color32 White = new(255, 255, 255);

    public static implicit operator Color32(Color color) => Unsafe.BitCast<uint, Color32>(color.ToRgba());

    public static implicit operator Color(Color32 color) => Color.FromBytes(color.R, color.G, color.B, color.A);
}
