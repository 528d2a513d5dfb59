/*
 * Builds curved solids and sheets from triangles whose corners carry normals, so that flat pieces
 * are lit as one round surface. Shapes turned about an axis go through Lathe, whose profile
 * decides which bends are smooth; spheres and free surfaces go through AddGrid, or through
 * AddFacets where flat faces are wanted. A shape calls BeginPart before it adds triangles, because
 * AddTriangle gives them to the latest part.
 */
namespace Content;

// Shapes that are shaded smoothly.
public sealed partial class Model
{
    /// <summary>
    /// A cosine: steps of a profile blend while their normals are less than about 53 degrees apart.
    /// The right-angled rim of a cylinder has cosine 0 and stays an edge.
    /// </summary>
    private const float SharpestSmoothBend = 0.6f;

    /// <summary>A profile of (radius, height), from the bottom up, turned about an upright. Sharp bends stay edges.</summary>
    public void Lathe(Surface surface, Vector3 foot, ReadOnlySpan<Vector2> profile, int sides = 0)
    {
        BeginPart(surface);
        sides = sides > 0 ? sides : Sides;
        var (girth, length) = (0f, 0f);
        // One girth serves the whole profile, so that u does not shift from ring to ring and slant
        // the pattern where the radius changes.
        foreach (var point in profile)
            girth = Math.Max(girth, point.X * 0.85f);
        for (var step = 0; step + 1 < profile.Length; step++)
        {
            // Each step adds two rings of its own, even at a point shared with the step before,
            // because a sharp bend needs two normals in one place.
            var first = Corners.Count;
            var stretch = Vector2.Distance(profile[step], profile[step + 1]);
            var (lower, upper) = (ProfileNormal(profile, step, step - 1), ProfileNormal(profile, step, step + 1));
            // The last side repeats the first one's position with u a full turn further on;
            // sharing corners would run the pattern backwards across the final quad.
            for (var side = 0; side <= sides; side++)
            {
                var angle = MathF.Tau * side / sides;
                var (sin, cos) = MathF.SinCos(angle);
                AddCorner(foot + Turned(profile[step]), Turned(lower), new(angle * girth, length));
                AddCorner(foot + Turned(profile[step + 1]), Turned(upper), new(angle * girth, length + stretch));
                // Corners come in pairs, lower then upper, so side 1 joins offsets 0, 2, 3 and 1.
                if (side > 0)
                    AddQuad(first + 2 * side - 2, first + 2 * side, first + 2 * side + 1, first + 2 * side - 1);

                Vector3 Turned(Vector2 point) => new(point.X * sin, point.Y, point.X * cos);
            }

            length += stretch;
        }
    }

    /// <summary>An upright cylinder, or a cone if its top has another radius.</summary>
    public void Cylinder(Surface surface, Vector3 foot, float radius, float height, float? topRadius = null, int sides = 0) =>
        Lathe(surface, foot, [new(0, 0), new(radius, 0), new(topRadius ?? radius, height), new(0, height)], sides);

    /// <summary>A cylinder or cone between two points.</summary>
    public void Rod(Surface surface, Vector3 from, Vector3 to, float radius, float? endRadius = null, int sides = 0)
    {
        using (Along(from, to))
            Cylinder(surface, Vector3.Zero, radius, Vector3.Distance(from, to), endRadius, sides);
    }

    /// <summary>A rod with round ends: a limb, a body, a branch.</summary>
    public void Capsule(Surface surface, Vector3 from, Vector3 to, float radius, float? endRadius = null)
    {
        var (end, length) = (endRadius ?? radius, Vector3.Distance(from, to));
        using var scope = Along(from, to);
        // The caps reach beyond both points by their radii. Their own bends are gentle enough to
        // blend: the first has a cosine of about 0.84.
        Lathe(surface, Vector3.Zero,
        [
            new(0, -radius), new(radius * 0.6f, -radius * 0.8f), new(radius * 0.92f, -radius * 0.4f), new(radius, 0),
            new(end, length), new(end * 0.92f, length + end * 0.4f), new(end * 0.6f, length + end * 0.8f), new(0, length + end),
        ]);
    }

    public void Ball(Surface surface, Vector3 centre, float radius) => Ellipsoid(surface, centre, new(radius));

    public void Ellipsoid(Surface surface, Vector3 centre, Vector3 radii)
    {
        BeginPart(surface);
        AddGrid(Sides, Sides / 2 + 1, (u, v) =>
        {
            var direction = OnSphere(u, v);
            // Dividing by the radii keeps the normal upright to a stretched surface: with radii
            // (2, 1, 1), direction (0.7, 0.7, 0) gives (0.35, 0.7, 0). No radius may be 0.
            return new(centre + direction * radii, direction / radii, new(u * MathF.Tau * radii.X, v * MathF.PI * radii.Y));
        });
    }

    /// <summary>An uneven ellipsoid: smooth for a crown or a cloud, with facets for a boulder.</summary>
    public void Lump(Surface surface, Vector3 centre, Vector3 radii, int seed, float roughness = 0.25f, bool facets = false)
    {
        var sides = facets ? 7 : Sides;
        Sheet(surface, sides, sides / 2 + 1, facets: facets, shape: (u, v) =>
        {
            var direction = OnSphere(u, v);
            // The noise is read by direction, not by u and v, so that the bulges agree at the
            // poles and where u = 1 meets u = 0, and the skin stays closed.
            var bulge = Noise.Smooth(direction.X * 2 + direction.Y * 1.3f + 9, direction.Z * 2 - direction.Y * 1.7f + 9, seed);
            return centre + direction * radii * (1 + roughness * (2 * bulge - 1));
        });
    }

    /// <summary>Any curved surface, given as a point for u and v from 0 to 1: a cloak, a sail, a hillside.</summary>
    public void Sheet(Surface surface, int columns, int rows, Func<float, float, Vector3> shape, bool facets = false)
    {
        BeginPart(surface);
        if (facets)
        {
            AddFacets(columns, rows, shape);
            return;
        }

        // The lengths of the two middle lines, in six chords each, turn u and v into model units
        // for the pattern.
        var size = new Vector2(Measure(share => shape(share, 0.5f)), Measure(share => shape(0.5f, share)));
        var (du, dv) = (0.3f / columns, 0.3f / rows);
        AddGrid(columns, rows, (u, v) =>
        {
            // The normal comes from points on both sides, so the middle is kept far enough inside
            // for both to lie within 0 to 1. With 10 columns, u = 0 compares 0 with 0.06. This
            // also steps off a pole, where all u give one point and no direction across.
            var (innerU, innerV) = (Math.Clamp(u, du, 1 - du), Math.Clamp(v, dv, 1 - dv));
            var across = shape(innerU + du, innerV) - shape(innerU - du, innerV);
            var normal = Vector3.Cross(across, shape(innerU, innerV + dv) - shape(innerU, innerV - dv));
            return new(shape(u, v), normal, new Vector2(u, v) * size);
        });

        static float Measure(Func<float, Vector3> line) =>
            Enumerable.Range(0, 6).Sum(step => Vector3.Distance(line(step / 6f), line((step + 1) / 6f)));
    }

    private void AddFacets(int columns, int rows, Func<float, float, Vector3> shape)
    {
        for (var row = 0f; row < rows; row++)
        {
            for (var column = 0f; column < columns; column++)
            {
                var (near, far) = (shape(column / columns, row / rows), shape((column + 1) / columns, (row + 1) / rows));
                // Four corners of a cell need not lie in one plane, so each half becomes a face
                // with its own normal.
                AddFace(near, shape((column + 1) / columns, row / rows), far);
                AddFace(near, far, shape(column / columns, (row + 1) / rows));
            }
        }
    }

    private void AddGrid(int columns, int rows, Func<float, float, ModelCorner> cornerAt)
    {
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var (corner, index) = (cornerAt((float)column / columns, (float)row / rows), Corners.Count);
                AddCorner(corner.Position, corner.Normal, corner.Uv);
                // A row holds columns + 1 corners. With 2 columns, corner 4 closes the quad 0, 1,
                // 4, 3.
                if (row > 0 && column > 0)
                    AddQuad(index - columns - 2, index - columns - 1, index, index - 1);
            }
        }
    }

    private void AddQuad(int a, int b, int c, int d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    private static Vector3 OnSphere(float u, float v)
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (ring, depth) = MathF.SinCos(v * MathF.PI);
        return new(ring * sin, -depth, ring * cos);
    }

    private static Vector2 ProfileNormal(ReadOnlySpan<Vector2> profile, int step, int neighbour)
    {
        var own = Outwards(profile[step + 1] - profile[step]);
        if (neighbour < 0 || neighbour + 1 >= profile.Length)
            return own;
        var other = Outwards(profile[neighbour + 1] - profile[neighbour]);
        // The step on the other side of the bend gets the same sum, so both shade alike there.
        // AddCorner brings it to unit length.
        return Vector2.Dot(own, other) > SharpestSmoothBend ? own + other : own;

        static Vector2 Outwards(Vector2 along) => along == Vector2.Zero ? along : Vector2.Normalize(new(along.Y, -along.X));
    }
}
