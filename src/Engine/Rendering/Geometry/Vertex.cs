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

    /// <summary>Copies vertices to where a matrix takes them.</summary>
    internal static void Place(ReadOnlySpan<Vertex> vertices, in Matrix4x4 placement, Span<Vertex> target)
    {
        var (x, y, z, origin) = (
            placement.X.AsVector128(), placement.Y.AsVector128(), placement.Z.AsVector128(), placement.W.AsVector128());
        var source = MemoryMarshal.Cast<Vertex, Vector256<float>>(vertices);
        var placed = MemoryMarshal.Cast<Vertex, Vector256<float>>(target)[..source.Length];
        for (var i = 0; i < source.Length; i++)
        {
            var front = source[i].GetLower();
            var position = x * front[0];
            position = Vector128.MultiplyAddEstimate(y, Vector128.Create(front[1]), position);
            position = Vector128.MultiplyAddEstimate(z, Vector128.Create(front[2]), position) + origin;
            placed[i] = Vector256.Create(position.WithElement(3, front[3]), source[i].GetUpper());
        }
    }

    /// <summary>Makes a vertex in registers, from a position whose w is dropped and both pairs of coordinates.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vertex Pack(Vector4 position, Color32 color, Vector4 uvs)
    {
        var front = position.AsVector128().AsUInt32().WithElement(3, Unsafe.BitCast<Color32, uint>(color));
        return Unsafe.BitCast<Vector256<uint>, Vertex>(Vector256.Create(front, uvs.AsVector128().AsUInt32()));
    }
}
