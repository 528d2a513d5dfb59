namespace Client;

/// <summary>
/// The near fog over one block of tiles, and its shadow: one mesh, with a quad for each tile that is fogged or next to fog.
/// </summary>
internal sealed class FogQuadGrid
{
    /// <summary>Tiles along a block.</summary>
    public const int FogGridSize = 10;

    private const int Points = FogGridSize + 1, Height = 8, SortingOrder = 4000;

    private static readonly List<int> s_triangles = [];

    private (int x, int y) m_corner;

    /// <summary>The objects take the materials of their parents.</summary>
    public FogQuadGrid(SceneObject fogParent, SceneObject shadowParent) => (Fog, Shadow) = (Make(fogParent), Make(shadowParent));

    public Mesh Mesh { get; } = new() { Name = "fog_grid" };

    public MeshRenderer Fog { get; }

    public MeshRenderer Shadow { get; }

    public void MoveTo((int x, int y) block)
    {
        const int TileSize = PosHelper.TIlE_BASE_SIZE;
        m_corner = (block.x * FogGridSize, block.y * FogGridSize);
        Span<Vertex> vertices = stackalloc Vertex[Points * Points];
        foreach (var (i, j) in new FogBlock(0, 0, Points))
        {
            var uv = new Vector2(m_corner.x + i, m_corner.y + j) / FogSystemMediator.TilesInRow;
            vertices[(i * Points) + j] = new Vertex(new Vector3(i, 0, j) * TileSize, Color.White, uv);
        }

        Mesh.SetVertices(vertices);
        Fog.Object.Position = Shadow.Object.Position = new Vector3(m_corner.x * TileSize, Height, m_corner.y * TileSize);
        RefreshTriangles();
    }

    public void RefreshTriangles()
    {
        s_triangles.Clear();
        foreach (var (i, j) in new FogBlock(0, 0, FogGridSize))
        {
            var first = (i * Points) + j;
            if (new FogBlock(m_corner.x + i - 1, m_corner.y + j - 1, 3).CountFog(withTemp: true) > 0)
                s_triangles.AddRange(first, first + 1, first + Points, first + 1, first + Points + 1, first + Points);
        }

        Mesh.SetTriangles(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(s_triangles));

        // The shader lays the fog on the ground, so that it hides the very tiles that a tap finds there.
        const float Side = FogGridSize * PosHelper.TIlE_BASE_SIZE;
        Mesh.Bounds = new Bounds(new Vector3(Side, -Height, Side) / 2, new Vector3(Side, Height, Side));
    }

    private MeshRenderer Make(SceneObject parent)
    {
        var made = new SceneObject("fog_grid");
        made.SetParent(parent);
        var renderer = made.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial, renderer.SortingOrder) = (Mesh, parent.Get<Renderer>()!.SharedMaterial, SortingOrder);
        return renderer;
    }
}
