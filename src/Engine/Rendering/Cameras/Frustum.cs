using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>The six planes around what a camera sees, one in each lane, so that a shape is tested against all at once.</summary>
public readonly struct Frustum
{
    private readonly Vector256<float> _x;
    private readonly Vector256<float> _y;
    private readonly Vector256<float> _z;
    private readonly Vector256<float> _offset;

    public Frustum(in Matrix4x4 viewProjection)
    {
        _x = Planes(viewProjection.X);
        _y = Planes(viewProjection.Y);
        _z = Planes(viewProjection.Z);
        _offset = Planes(viewProjection.W);
    }

    /// <summary>Whether a box in the world may be in view.</summary>
    public bool Sees(in Bounds bounds) => Sees(bounds, Matrix4x4.Identity);

    /// <summary>Whether a box in an object's space may be in view.</summary>
    public bool Sees(in Bounds local, in Matrix4x4 localToWorld)
    {
        var half = local.Size / 2;
        var reach = Vector256.Abs(Along(localToWorld.X * half.X))
            + Vector256.Abs(Along(localToWorld.Y * half.Y))
            + Vector256.Abs(Along(localToWorld.Z * half.Z));
        return Reaches(Vector4.Transform(local.Center, localToWorld), reach);
    }

    /// <summary>Whether the rectangle with that corner and those sides may be in view.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal bool SeesQuad(Vector4 corner, Vector4 right, Vector4 up) =>
        Reaches(corner, Vector256.MaxNative(Along(right), Vector256<float>.Zero) + Vector256.MaxNative(Along(up), Vector256<float>.Zero));

    // In clip space the inside is -w <= x, y, z <= w.
    private static Vector256<float> Planes(Vector4 row) =>
        Vector256.Create(row.W + row.X, row.W - row.X, row.W + row.Y, row.W - row.Y, row.W + row.Z, row.W - row.Z, 0, 0);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector256<float> Along(Vector4 vector) => _x * vector.X + _y * vector.Y + _z * vector.Z;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool Reaches(Vector4 point, Vector256<float> reach) =>
        Vector256.GreaterThanOrEqualAll(Along(point) + _offset + reach, Vector256<float>.Zero);
}
