namespace Content;

// Shapes with flat faces. Faces show from both sides, so the order of their corners does not matter.
public sealed partial class Model
{
    /// <summary>A box whose foot is the middle of its bottom; its top is <paramref name="taper"/> times as wide.</summary>
    public void Box(Surface surface, Vector3 foot, Vector3 size, float taper = 1) =>
        Frustum(surface, foot, new(size.X, size.Z), new Vector2(size.X, size.Z) * taper, size.Y);

    /// <summary>A box whose top has another width and depth than its bottom: a hipped roof, a wedge, a pyramid.</summary>
    public void Frustum(Surface surface, Vector3 foot, Vector2 bottom, Vector2 top, float height)
    {
        Loft(surface, Ring(bottom / 2, 0), Ring(top / 2, height));

        Vector3[] Ring(Vector2 half, float y) =>
            [foot + new Vector3(-half.X, y, -half.Y), foot + new Vector3(half.X, y, -half.Y),
             foot + new Vector3(half.X, y, half.Y), foot + new Vector3(-half.X, y, half.Y)];
    }

    /// <summary>A square bar between two points.</summary>
    public void Beam(Surface surface, Vector3 from, Vector3 to, float width, float? depth = null)
    {
        using (Along(from, to))
            Box(surface, Vector3.Zero, new(width, Vector3.Distance(from, to), depth ?? width));
    }

    /// <summary>A ground plan (x, z) raised between two heights.</summary>
    public void Prism(Surface surface, Vector2[] plan, float bottom, float top) => Loft(
        surface, Array.ConvertAll(plan, at => new Vector3(at.X, bottom, at.Y)), Array.ConvertAll(plan, at => new Vector3(at.X, top, at.Y)));

    /// <summary>An upright outline (x, y) given thickness between two depths: a gable, a blade, a shield.</summary>
    public void Slab(Surface surface, Vector2[] outline, float front, float back) =>
        Loft(surface, Array.ConvertAll(outline, at => new Vector3(at, front)), Array.ConvertAll(outline, at => new Vector3(at, back)));

    /// <summary>A solid through rings of equally many corners, closed at both ends.</summary>
    public void Loft(Surface surface, params ReadOnlySpan<Vector3[]> rings)
    {
        BeginPart(surface);
        AddFace(rings[0]);
        AddFace(rings[^1]);
        for (var ring = 1; ring < rings.Length; ring++)
        {
            var (lower, upper) = (rings[ring - 1], rings[ring]);
            for (var side = 0; side < lower.Length; side++)
                AddFace(lower[side], lower[(side + 1) % lower.Length], upper[(side + 1) % lower.Length], upper[side]);
        }
    }

    /// <summary>One flat polygon, which may be concave.</summary>
    public void Face(Surface surface, params ReadOnlySpan<Vector3> corners)
    {
        BeginPart(surface);
        AddFace(corners);
    }

    /// <summary>A scope whose origin is <paramref name="from"/> and whose y axis points at <paramref name="to"/>.</summary>
    public Scope Along(Vector3 from, Vector3 to)
    {
        var up = Unit(to - from);
        var right = Unit(Vector3.Cross(up, Math.Abs(up.Z) > 0.99f ? Vector3.UnitY : Vector3.UnitZ));
        return With(Matrix4x4.CreateWorld(from, Vector3.Cross(up, right), up));
    }

    private void AddFace(params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Zero;
        for (var index = 2; index < corners.Length; index++)
            normal += Vector3.Cross(corners[index - 1] - corners[0], corners[index] - corners[0]);
        if (normal.LengthSquared() < 1e-14f)
            return;

        normal = Vector3.Normalize(normal);
        var across = Math.Abs(normal.Y) > 0.999f ? Vector3.UnitX : Vector3.Normalize(Vector3.Cross(Vector3.UnitY, normal));
        var up = Vector3.Cross(normal, across);
        var first = Corners.Count;
        foreach (var corner in corners)
            AddCorner(corner, normal, new(Vector3.Dot(corner, across), Vector3.Dot(corner, up)));
        CutEars(corners, normal, first);
    }

    private void CutEars(ReadOnlySpan<Vector3> corners, Vector3 normal, int first)
    {
        Span<int> open = stackalloc int[corners.Length];
        for (var index = 0; index < open.Length; index++)
            open[index] = index;
        while (open.Length >= 3)
        {
            var ear = 0;
            while (ear < open.Length - 1 && !IsEar(corners, open, ear, normal))
                ear++;
            AddTriangle(first + open[(ear + open.Length - 1) % open.Length], first + open[ear], first + open[(ear + 1) % open.Length]);
            open[(ear + 1)..].CopyTo(open[ear..]);
            open = open[..^1];
        }
    }

    private static bool IsEar(ReadOnlySpan<Vector3> corners, ReadOnlySpan<int> open, int ear, Vector3 normal)
    {
        var (a, b, c) = (corners[open[(ear + open.Length - 1) % open.Length]], corners[open[ear]], corners[open[(ear + 1) % open.Length]]);
        if (Turn(a, b, c) < 0)
            return false;
        foreach (var index in open)
        {
            var point = corners[index];
            if (point != a && point != b && point != c && Turn(a, b, point) >= 0 && Turn(b, c, point) >= 0 && Turn(c, a, point) >= 0)
                return false;
        }

        return true;

        float Turn(Vector3 from, Vector3 to, Vector3 point) => Vector3.Dot(Vector3.Cross(to - from, point - from), normal);
    }
}
