namespace Client;

/// <summary>Lays flat strips along lines, on the left of their direction. The texture's u runs along a strip, its v across.</summary>
public static class LinePolygon
{
    /// <summary>What u is everywhere on a solid line.</summary>
    private const float SolidU = 0.1f;

    /// <summary>Fills a mesh with a strip of twice the width.</summary>
    public static void CreateMesh(Mesh mesh, Vector2[] points, float width, Color color, float uvStep)
    {
        mesh.Clear();
        var uvs = new Vector2[points.Length * 2];
        if (CreateLineVerticies(points, width, uvStep, uvs) is not { } positions)
            return;

        var vertices = new Vertex[positions.Length];
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new Vertex(positions[i], color, uvs[i]);
        mesh.SetVertices(vertices);
        mesh.SetTriangles(CreateTriangles(points.Length));
    }

    /// <summary>Even corners lie on the line, odd ones on its other edge.</summary>
    /// <param name="points">In client units.</param>
    /// <param name="width">Half that of the strip.</param>
    /// <param name="uvStep">The length over which u grows by 1; 0 for a solid line.</param>
    /// <param name="uvs">Two for each point, to be filled.</param>
    /// <returns>Null for fewer than two points.</returns>
    public static Vector3[]? CreateLineVerticies(Vector2[] points, float width, float uvStep, Vector2[] uvs)
    {
        if (points.Length < 2)
            return null;

        var along = points[0].X == points[1].X ? points[0].Y : points[0].X;
        var positions = new Vector3[points.Length * 2];
        for (var i = 0; i < points.Length; i++)
        {
            var edge = points[i] + CalculateMidiumPoint(points, i) * (2 * width);
            (positions[2 * i], positions[2 * i + 1]) = (ConvertVector2ToVector3(points[i]), ConvertVector2ToVector3(edge));
            if (i > 0)
                along += Math.Abs(points[i].X - points[i - 1].X) + Math.Abs(points[i].Y - points[i - 1].Y);
            else if (uvStep > 0)
                along -= MathF.Floor(along / uvStep) * uvStep;

            var u = uvStep > 0 ? along / uvStep : SolidU;
            (uvs[2 * i], uvs[2 * i + 1]) = (new Vector2(u, 0), new Vector2(u, 1));
        }

        return positions;
    }

    public static int[] CreateTriangles(int pointCount)
    {
        var triangles = new int[Math.Max(0, pointCount - 1) * 6];
        for (var i = 0; i < pointCount - 1; i++)
            ((ReadOnlySpan<int>)[2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 2, 2 * i + 1, 2 * i + 3]).CopyTo(triangles.AsSpan(6 * i));
        return triangles;
    }

    public static Vector3 ConvertVector2ToVector3(Vector2 point) => new(point.X, 0, point.Y);

    /// <summary>From a point to where the edges of both its segments meet, for a distance of 1.</summary>
    private static Vector2 CalculateMidiumPoint(Vector2[] points, int index)
    {
        var before = LeftOf(points, Math.Max(index - 1, 0));
        var after = LeftOf(points, Math.Min(index, points.Length - 2));
        var spread = 1 + Vector2.Dot(before, after);

        // Where the line turns back on itself, the edges never meet.
        return spread < 0.01f ? before : (before + after) / spread;
    }

    private static Vector2 LeftOf(Vector2[] points, int segment)
    {
        var direction = (points[segment + 1] - points[segment]).Normalized();
        return new Vector2(-direction.Y, direction.X);
    }
}
