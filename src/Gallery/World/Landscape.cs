/*
 * Computes the island from pure functions of a point, so that meshes, colours and the placing of
 * objects agree without a stored map. Everything rests on Hash, which gives fixed values at whole
 * coordinates; Noise blends them, and height and woods are sums and cuts of that noise at several
 * scales. The ground mesh is cut into square chunks that sample the same functions and therefore
 * meet at their edges.
 */
namespace Gallery;

/// <summary>The lie of the sample scene's island, made from noise: heights, woods, and the meshes that show them.</summary>
internal static class Landscape
{
    /// <summary>From the middle to the edge of the map.</summary>
    public const float Reach = 160;

    /// <summary>Above this height there are mountains, below 0 there is water.</summary>
    public const float TreeLine = 0.42f;

    private const float Beach = 0.05f;
    /// <summary>
    /// A chunk is 32 * 1.25 = 40 units wide, so the map of 320 units takes 8 by 8 chunks. Reach
    /// should stay a multiple of 40 / 2, or the last chunks stick out.
    /// </summary>
    private const int ChunkCells = 32;
    private const float CellSize = 1.25f;

    private static readonly Color s_meadow = Color.Parse("#9cc36c");
    private static readonly Color s_woodland = Color.Parse("#569e6c");
    private static readonly Color s_highland = Color.Parse("#a9ab7c");

    public static float HeightAt(Vector2 point)
    {
        // The weights add up to 1, so hills stays between 0 and 1.
        var hills = Noise(point / 38) * 0.62f + Noise(point / 15) * 0.27f + Noise(point / 6) * 0.11f;
        // The tenth power leaves the middle alone and sinks the rim: halfway out it takes about
        // 0.001, at Reach it takes 1. As hills - 0.27 is at most 0.73, the edge is under water
        // everywhere. The cap of 1.1 stops the fall in the corners at about 2.6.
        return hills - 0.27f - MathF.Pow(Math.Min(point.Length() / Reach, 1.1f), 10);
    }

    /// <summary>From 0 in the open to 1 deep in a wood.</summary>
    public static float WoodsAt(Vector2 point) => Mathf.InverseLerp(0.4f, 0.85f, Noise(point / 13 + new Vector2(71, 19)));

    /// <summary>
    /// Both ends are excluded, so the strip of beach up to 0.05 counts as not buildable.
    /// </summary>
    public static bool IsLowland(Vector2 point) => HeightAt(point) is > Beach and < TreeLine;

    /// <summary>The ground, in pieces that can be left out when they are not in view.</summary>
    public static IEnumerable<Mesh> BuildGround()
    {
        for (var z = -Reach; z < Reach; z += ChunkCells * CellSize)
        {
            for (var x = -Reach; x < Reach; x += ChunkCells * CellSize)
                yield return BuildChunk(new Vector2(x, z));
        }
    }

    /// <summary>A faceted peak of radius 1: rock below, snow on top.</summary>
    public static Mesh BuildMountain()
    {
        const int Sides = 7;
        // Corners are not shared between faces, so each face keeps its own normal and looks flat.
        // That is also why the indices simply count up: 7 sides of 3 triangles make 63.
        var vertices = new List<Vertex>();
        var top = new Vector3(0.05f, 1.15f, 0);
        for (var side = 0; side < Sides; side++)
        {
            Face("#9a9888", Ring(side, 1, 0), Ring(side, 0.33f, 0.75f), Ring(side + 1, 1, 0));
            Face("#aaa798", Ring(side + 1, 1, 0), Ring(side, 0.33f, 0.75f), Ring(side + 1, 0.33f, 0.75f));
            Face("#ffffff", Ring(side, 0.33f, 0.75f), top, Ring(side + 1, 0.33f, 0.75f));
        }

        var mesh = new Mesh { Name = "mountain" };
        mesh.SetVertices([.. vertices]);
        mesh.SetTriangles([.. Enumerable.Range(0, vertices.Count)]);
        mesh.RecalculateNormals();
        return mesh;

        void Face(string color, params Vector3[] corners) =>
            vertices.AddRange(corners.Select(corner => new Vertex(corner, Color.Parse(color), Vector2.Zero)));

        static Vector3 Ring(int side, float radius, float height)
        {
            // Height twists the ring, so the upper one, at 0.75, is turned by 0.45 of a side
            // against the base.
            var (sin, cos) = MathF.SinCos((side + height * 0.6f) * MathF.Tau / Sides);
            // Side 7 wraps to side 0 and gets the same roughness, from 0.8 to 1.15, which closes
            // the ring.
            var rough = 0.8f + 0.35f * Hash(side % Sides, (int)(height * 10));
            return new Vector3(cos * radius * rough, height / rough, sin * radius * rough);
        }
    }

    private static Mesh BuildChunk(Vector2 corner)
    {
        // One more vertex than cells in each direction, 33 for 32 cells, so neighbouring chunks
        // repeat their common edge.
        const int Row = ChunkCells + 1;
        var vertices = new Vertex[Row * Row];
        var triangles = new List<int>();
        for (var i = 0; i < vertices.Length; i++)
        {
            var point = corner + new Vector2(i % Row, i / Row) * CellSize;
            var height = HeightAt(point);
            // The mesh itself is flat; the height travels in the second texture coordinate, for
            // the material to use.
            vertices[i] = new Vertex(new Vector3(point.X, 0, point.Y), ColorAt(point, height), Vector2.Zero, new Vector2(height, 0));
            // The last column and row only close cells and start none. Each other vertex starts a
            // cell of two triangles that share the diagonal from i to i + Row + 1.
            if (i % Row < ChunkCells && i / Row < ChunkCells)
                triangles.AddRange(i, i + Row, i + Row + 1, i, i + Row + 1, i + 1);
        }

        var mesh = new Mesh { Name = "ground" };
        mesh.SetVertices(vertices);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }

    private static Color ColorAt(Vector2 point, float height)
    {
        var grass = Color.Lerp(s_meadow, s_woodland, WoodsAt(point) * 0.8f + Noise(point / 2.7f) * 0.25f);
        // Highland begins to show at 0.36 and has taken over at 0.46, on both sides of the tree
        // line.
        return Color.Lerp(grass, s_highland, Mathf.InverseLerp(TreeLine - 0.06f, TreeLine + 0.04f, height));
    }

    private static float Noise(Vector2 point)
    {
        var (x, y) = (Mathf.FloorToInt(point.X), Mathf.FloorToInt(point.Y));
        var share = point - new Vector2(x, y);
        // Smooths the share to 3t² - 2t³, so 0.25 becomes about 0.156. The slope is zero at whole
        // coordinates, which hides the grid.
        share *= share * (new Vector2(3) - 2 * share);
        var lower = float.Lerp(Hash(x, y), Hash(x + 1, y), share.X);
        var upper = float.Lerp(Hash(x, y + 1), Hash(x + 1, y + 1), share.X);
        return float.Lerp(lower, upper, share.Y);
    }

    private static float Hash(int x, int y)
    {
        // Relies on integer overflow wrapping round, also for negative coordinates. There is no
        // seed, so changing a constant changes the whole island.
        var bits = (uint)(x * 374_761_393 + y * 668_265_263 + 977_000_011);
        bits = (bits ^ bits >> 13) * 1_274_126_177;
        // Keeps the low 16 bits, which gives 0 to 1 with both ends possible.
        return ((bits ^ bits >> 16) & 0xFFFF) / 65535f;
    }
}
