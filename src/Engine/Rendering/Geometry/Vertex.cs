using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>One corner as the graphics card gets it. The colour has straight alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Color32 color, Vector2 uv, Vector2 uv2 = default)
{
    public Vector3 Position = position;
    public Color32 Color = color;
    public Vector2 Uv = uv;
    public Vector2 Uv2 = uv2;

    /// <summary>Makes a vertex in registers, from a position whose w is dropped and both pairs of coordinates.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vertex Pack(Vector4 position, Color32 color, Vector4 uvs)
    {
        var front = position.AsVector128().AsUInt32().WithElement(3, Unsafe.BitCast<Color32, uint>(color));
        return Unsafe.BitCast<Vector256<uint>, Vertex>(Vector256.Create(front, uvs.AsVector128().AsUInt32()));
    }
}
