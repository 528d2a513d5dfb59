/*
 * Fills triangles into a grid of samples and keeps the nearest depth at each, with the triangle's
 * number if owners are asked for. The constructor sets every sample to endlessly far and unowned,
 * then Fill is called once per triangle. Both parts are indexed by y * Width + x, and a smaller
 * depth is nearer.
 */
namespace Content;

/// <summary>For each sample of a picture, the nearest triangle and its depth.</summary>
internal sealed class DepthMap
{
    public const int Empty = -1;

    /// <param name="memory">Has room for the map.</param>
    /// <param name="width">In samples.</param>
    /// <param name="height">The same.</param>
    /// <param name="hasOwners">Whether it is asked for the triangles, not only for their depths.</param>
    public DepthMap(DrawingMemory memory, int width, int height, bool hasOwners)
    {
        (Width, Height) = (width, height);
        Depths = memory.Take<float>(width * height);
        Owners = memory.Take<int>(hasOwners ? width * height : 0);
        Depths.Span.Fill(float.MaxValue);
        Owners.Span.Fill(Empty);
    }

    public int Width { get; }

    public int Height { get; }

    public DrawingMemory.Part<float> Depths { get; }

    public DrawingMemory.Part<int> Owners { get; }

    public void Fill(Vector3 a, Vector3 b, Vector3 c, int owner)
    {
        // Sorts the corners by Y, so that a to c is the long edge and b divides the other side.
        if (a.Y > b.Y)
            (a, b) = (b, a);
        if (b.Y > c.Y)
            (b, c) = (c, b);
        if (a.Y > b.Y)
            (a, b) = (b, a);
        var plane = Vector3.Cross(b - a, c - a);
        // A triangle seen edge-on covers no samples, and its slopes would divide by almost zero.
        if (Math.Abs(plane.Z) < 1e-5f)
            return;

        var depths = Depths.Span;
        var owners = Owners.Span;
        var (slopeX, slopeY) = (-plane.X / plane.Z, -plane.Y / plane.Z);
        var bottom = Math.Min(Height, FirstAfter(c.Y));
        for (var y = Math.Max(0, FirstAfter(a.Y)); y < bottom; y++)
        {
            var middle = y + 0.5f;
            // A row's middle lies from a.Y up to but not at c.Y, so the edge chosen here is never
            // level and Crossing does not divide by zero.
            var (one, other) = (Crossing(a, c, middle), middle < b.Y ? Crossing(a, b, middle) : Crossing(b, c, middle));
            var (left, right) = (Math.Max(0, FirstAfter(Math.Min(one, other))), Math.Min(Width, FirstAfter(Math.Max(one, other))));
            var depth = a.Z + (left + 0.5f - a.X) * slopeX + (middle - a.Y) * slopeY;
            for (var index = y * Width + left; index < y * Width + right; index++, depth += slopeX)
            {
                // At equal depth the earlier triangle stays.
                if (depth >= depths[index])
                    continue;
                depths[index] = depth;
                // Without owners their span is empty, so this skips the write.
                if (index < owners.Length)
                    owners[index] = owner;
            }
        }
    }

    /// <summary>The depth at a point; endless outside the map.</summary>
    public float DepthAt(float x, float y) =>
        x >= 0 && y >= 0 && x < Width && y < Height ? Depths[(int)y * Width + (int)x] : float.MaxValue;

    /// <summary>
    /// The first sample whose middle is at or after the edge: 2.5 gives 2, 2.6 gives 3. As it
    /// serves both as start and as excluded end, triangles that share an edge neither overlap nor
    /// leave a gap.
    /// </summary>
    private static int FirstAfter(float edge) => (int)MathF.Ceiling(edge - 0.5f);

    private static float Crossing(Vector3 from, Vector3 to, float y) => from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y);
}
