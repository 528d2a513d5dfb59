namespace Client;

/// <summary>
/// A square of a tile's ground around its object, with the water and woods of the tile's shape, in each of its countries.
/// </summary>
public sealed class TileGround : Drawable, ITerrainPlaced
{
    public float side = MapTiles.TileWidth;

    private const string IdPrefix = "Tile-";

    private static readonly Vector2[] s_round = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    [NotCopied]
    private readonly Vertex[] m_quad = new Vertex[4];

    [NotCopied]
    private DrawState[] m_layers = [];

    public void OnPlaced(TerrainTileBrief tile, int lod)
    {
        var toShape = Matrix3x2.CreateRotation(float.DegreesToRadians(tile.m_tile_rot));
        foreach (var (index, corner) in s_round.Index())
        {
            var place = Object.Position + (new Vector3(corner.X - 0.5f, 0, corner.Y - 0.5f) * side);
            var fromMiddle = (place - tile.GetWorldPos()) / MapTiles.TileWidth;
            m_quad[index] = new Vertex(place, Color.White,
                Vector2.Transform(new Vector2(fromMiddle.X, fromMiddle.Z), toShape) + new Vector2(0.5f));
        }

        m_layers = [.. TerrainManager.Instance!.Countries.LayersOf(tile)
            .Select((layer, index) => StateOf(tile, layer.Country, layer.Shares, index > 0))];
    }

    protected override void Submit(DrawList list)
    {
        if (!list.Frustum.Sees(new Bounds(Object.Position, new Vector3(side, 0, side))))
            return;

        foreach (var layer in m_layers)
            m_quad.CopyTo(list.AddQuads(layer, 1));
    }

    private static DrawState StateOf(TerrainTileBrief tile, string country, Vector4 shares, bool isOverAnother)
    {
        // The shader asks for the shares at the corners of the shape, which is turned.
        float ShareAt(int x, int z) => tile.PlaceOf(new Vector3(x, 0, z) * MapTiles.TileWidth) - tile.GetWorldPos() is var corner
            ? shares[(corner.X > 0 ? 1 : 0) + (corner.Z > 0 ? 2 : 0)]
            : 0;

        var properties = new PropertyBlock();
        properties.SetTexture("_Tile", Assets.Require<Texture>($"land_tile_{tile.m_tile_id[IdPrefix.Length..]}"));
        properties.SetVector("_Corners", new Vector4(ShareAt(0, 0), ShareAt(1, 0), ShareAt(0, 1), ShareAt(1, 1)));
        return new DrawState(null,
            Assets.Require<Material>($"land_{country}_{(isOverAnother ? "frontier" : "tile")}")) { Properties = properties };
    }
}
