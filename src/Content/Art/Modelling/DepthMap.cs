using System.Buffers;

namespace Content;

/// <summary>For each sample of a picture, the nearest triangle and its depth.</summary>
internal sealed class DepthMap : IDisposable
{
    public const int Empty = -1;

    public DepthMap(int width, int height)
    {
        (Width, Height) = (width, height);
        Depths = ArrayPool<float>.Shared.Rent(width * height);
        Owners = ArrayPool<int>.Shared.Rent(width * height);
        Depths.AsSpan(0, width * height).Fill(float.MaxValue);
        Owners.AsSpan(0, width * height).Fill(Empty);
    }

    public int Width { get; }

    public int Height { get; }

    public float[] Depths { get; }

    public int[] Owners { get; }

    public void Fill(Vector3 a, Vector3 b, Vector3 c, int owner)
    {
        if (a.Y > b.Y)
            (a, b) = (b, a);
        if (b.Y > c.Y)
            (b, c) = (c, b);
        if (a.Y > b.Y)
            (a, b) = (b, a);
        var plane = Vector3.Cross(b - a, c - a);
        if (Math.Abs(plane.Z) < 1e-5f)
            return;

        var (slopeX, slopeY) = (-plane.X / plane.Z, -plane.Y / plane.Z);
        var bottom = Math.Min(Height, FirstAfter(c.Y));
        for (var y = Math.Max(0, FirstAfter(a.Y)); y < bottom; y++)
        {
            var middle = y + 0.5f;
            var (one, other) = (Crossing(a, c, middle), middle < b.Y ? Crossing(a, b, middle) : Crossing(b, c, middle));
            var (left, right) = (Math.Max(0, FirstAfter(Math.Min(one, other))), Math.Min(Width, FirstAfter(Math.Max(one, other))));
            var depth = a.Z + (left + 0.5f - a.X) * slopeX + (middle - a.Y) * slopeY;
            for (var index = y * Width + left; index < y * Width + right; index++, depth += slopeX)
            {
                if (depth >= Depths[index])
                    continue;
                Depths[index] = depth;
                Owners[index] = owner;
            }
        }
    }

    /// <summary>The depth at a point; endless outside the map.</summary>
    public float DepthAt(float x, float y) =>
        x >= 0 && y >= 0 && x < Width && y < Height ? Depths[(int)y * Width + (int)x] : float.MaxValue;

    public void Dispose()
    {
        ArrayPool<float>.Shared.Return(Depths);
        ArrayPool<int>.Shared.Return(Owners);
    }

    private static int FirstAfter(float edge) => (int)MathF.Ceiling(edge - 0.5f);

    private static float Crossing(Vector3 from, Vector3 to, float y) => from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y);
}
