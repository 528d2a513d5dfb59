/*
 * Draws a square of land as a stack of layers. OnPlaced works everything out: the quad's corners,
 * the choice between flat quad and cut mesh, and a draw state for each layer. Submit then only
 * tests the view and hands these over, so nothing is drawn before the first placing. A later
 * change of shape shows once the tile is placed again.
 */
namespace Client;

/// <summary>
/// A square of a tile's ground around its object, with the water and woods of the tile's shape, in each of its countries.
/// </summary>
public sealed class TileGround : Drawable, ITerrainPlaced
{
    public float side = MapTiles.TileWidth;

    /// <summary>Another shape than the tile's; empty for that.</summary>
    public string shape = "";

    private const string IdPrefix = "Tile-";

    /// <summary>Along a tile's side, when the shader bends it.</summary>
    private const int Squares = 6;

    /// <summary>
    /// Corners go round the square, not row by row, so that the four vertices outline one quad.
    /// </summary>
    private static readonly Vector2[] s_round = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    private static readonly Mesh s_squares = CutIntoSquares();

    [NotCopied]
    private readonly Vertex[] m_quad = new Vertex[4];

    [NotCopied]
    private DrawState[] m_layers = [];

    [NotCopied]
    private Matrix4x4? m_bentFrom;

    public void OnPlaced(TerrainTileBrief tile, int lod)
    {
        // The quad stays square to the world and its picture is turned instead, against the tile's
        // turn: at 90 degrees the tile's +X, +Z corner takes (0, 1) of the picture.
        var toShape = Matrix3x2.CreateRotation(float.DegreesToRadians(tile.m_tile_rot));
        foreach (var (index, corner) in s_round.Index())
        {
            var place = Object.Position + (new Vector3(corner.X - 0.5f, 0, corner.Y - 0.5f) * side);
            var fromMiddle = (place - tile.GetWorldPos()) / MapTiles.TileWidth;
            m_quad[index] = new Vertex(place, Color.White,
                Vector2.Transform(new Vector2(fromMiddle.X, fromMiddle.Z), toShape) + new Vector2(0.5f));
        }

        // Null means the flat quad. The mesh is centred on its origin, so it is scaled and turned
        // before it is moved, or it would swing about the world's origin.
        m_bentFrom = lod < FreeHand.FirstLevel ? null : Matrix4x4.CreateScale(side)
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(tile.m_tile_rot)) * Matrix4x4.CreateTranslation(Object.Position);
        m_layers = [.. TerrainManager.Instance!.Countries.LayersOf(tile)
            .Select((layer, index) => StateOf(tile, layer.Country, layer.Shares, index > 0))];
    }

    protected override void Submit(DrawList list)
    {
        // The shader can bend the mesh past its square, so the test allows twice the side.
        var reach = m_bentFrom == null ? side : 2 * side;
        if (!list.Frustum.Sees(new Bounds(Object.Position, new Vector3(reach, 0, reach))))
            return;

        foreach (ref readonly var layer in m_layers.AsSpan())
        {
            if (m_bentFrom is { } placement)
                list.AddMesh(layer, s_squares, placement);
            else
                m_quad.CopyTo(list.AddQuads(layer, 1));
        }
    }

    /// <summary>One unit wide, with the whole tile's picture.</summary>
    private static Mesh CutIntoSquares()
    {
        const int Points = Squares + 1;
        var (mesh, corners, triangles) = (new Mesh { Name = "tile_squares" }, new List<Vertex>(), new List<int>());
        for (var point = 0; point < Points * Points; point++)
        {
            var uv = new Vector2(point % Points, point / Points) / Squares;
            corners.Add(new Vertex(new Vector3(uv.X - 0.5f, 0, uv.Y - 0.5f), Color.White, uv));
            // Points of the last column and row start no square. Point 0 gives 0, 7, 8 and 0, 8,
            // 1.
            if (uv is { X: < 1, Y: < 1 })
                triangles.AddRange(point, point + Points, point + Points + 1, point, point + Points + 1, point + 1);
        }

        mesh.SetVertices([.. corners]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }

    /// <summary>
    /// Shares are indexed by world corner, +X adding 1 and +Z adding 2: a shape's corner that lands
    /// at +X, -Z reads share 1.
    /// </summary>
    private DrawState StateOf(TerrainTileBrief tile, string country, Vector4 shares, bool isOverAnother)
    {
        // The shader asks for the shares at the corners of the shape, which is turned.
        float ShareAt(int x, int z) => tile.PlaceOf(new Vector3(x, 0, z) * MapTiles.TileWidth) - tile.GetWorldPos() is var corner
            ? shares[(corner.X > 0 ? 1 : 0) + (corner.Z > 0 ? 2 : 0)]
            : 0;

        var properties = new PropertyBlock();
        properties.SetTexture("_Tile", Assets.Require<Texture>($"land_tile_{(shape.Length > 0 ? shape : tile.m_tile_id[IdPrefix.Length..])}"));
        properties.SetVector("_Corners", new Vector4(ShareAt(0, 0), ShareAt(1, 0), ShareAt(0, 1), ShareAt(1, 1)));
        return new DrawState(null,
            Assets.Require<Material>($"land_{country}_{(isOverAnother ? "frontier" : "tile")}")) { Properties = properties };
    }
}
