namespace Client;

/// <summary>A part of a template that depends on where the terrain puts it.</summary>
public interface ITerrainPlaced
{
    void OnPlaced(TerrainTileBrief tile, int lod);
}

/// <summary>Shows records of the terrain. Scenery is drawn at once, as fields of sprites; templates are loaded.</summary>
public abstract class TerrainPiece : Component
{
    private static readonly string[] s_instancedGroups =
        Array.ConvertAll(["Canyon", "Edge", "Gate", "Gateside", "Mountain", "Mountainside"], group => $"PF_Group_{group}_");

    /// <summary>The size of what stands between the things of a wood or a meadow.</summary>
    private const float Young = 0.36f;

    /// <summary>Where it stands around each of them.</summary>
    private static readonly Vector3[] s_between = [new(4.4f, 0, -1.4f), new(1.1f, 0, 4.7f), new(-4.4f, 0, 1.9f), new(-1.7f, 0, -4.4f)];

    private readonly Dictionary<Vector3, Loaded> m_objects = [];
    private readonly HashSet<Loaded> m_awaited = [];

    /// <summary>For mountains and hills; what grows; what covers the ground; and the last two once more, for what stands between.</summary>
    [NotCopied]
    public SpriteField[] Fields { get; private set; } = [];

    /// <summary>Nothing that has been put here is still to come.</summary>
    public bool HasLoaded => m_awaited.Count == 0;

    protected static TerrainManager Terrain => TerrainManager.Instance!;

    /// <summary>Something has been put here, and all of it has loaded.</summary>
    protected bool Stands => m_objects.Count > 0 && HasLoaded;

    /// <summary>A place holds one template. The record is not kept: it belongs to a pool.</summary>
    public void AddObject(TerrainTileObjectData record)
    {
        if (Scenery.Find(record.m_prefab_id) is { } scenery)
            Plant(scenery, record);
        else if (!m_objects.ContainsKey(record.m_pos))
            Load(record);
    }

    public virtual void UpdateGrove(float x, float z, float radius) =>
        Array.ForEach(Fields, field => field.RemoveWithin(new Vector3(x, 0, z), radius));

    public void ClearAll() => RemoveAll(_ => true);

    internal static TPiece Make<TPiece>(SceneObject root, string name) where TPiece : TerrainPiece, new()
    {
        var made = Assets.Instantiate("TerrainPiece");
        made.Name = name;
        made.SetParent(root);
        var piece = made.Add<TPiece>();
        piece.Fields = [.. made.GetAllInChildren<SpriteField>(includeInactive: true)];
        piece.Fields[3].Around = piece.Fields[4].Around = s_between;
        return piece;
    }

    protected SceneObject? ShownAt(Vector3 place) => m_objects.GetValueOrDefault(place)?.Shown;

    /// <summary>Also gives up what is still loading there.</summary>
    protected void RemoveAll(Func<Vector3, bool> isUnwanted)
    {
        Array.ForEach(Fields, field => field.RemoveAll(isUnwanted));
        foreach (var (place, loaded) in m_objects)
        {
            if (!isUnwanted(place))
                continue;

            loaded.IsDeprecated = true;
            m_awaited.Remove(loaded);
            CoreUtils.assetService.Destroy(loaded.Shown.OrNull());
            GPUInstancingManager.Instance?.ReleaseDrawInstanced(loaded.Instanced);
            m_objects.Remove(place);
        }
    }

    private void Plant(Scenery scenery, TerrainTileObjectData record)
    {
        if (Terrain.Woodland.Thin(scenery, record.m_pos) is not { } thing || Terrain.IsCleared(scenery, record.m_pos)
            || Terrain.Countries.PictureOf(thing, record.m_pos) is not { } picture)
            return;

        var field = thing.Kind switch { <= SceneryKind.Hill => 0, SceneryKind.Drift => 2, _ => 1 };
        Fields[field].Add(picture, record.m_pos, record.m_scale.X);
        if (thing.Kind is SceneryKind.Grove or SceneryKind.Drift)
            Fields[field + 2].Add(picture, record.m_pos, record.m_scale.X * Young);
    }

    private static bool IsCanGraphicsDraw(string id) => Array.Exists(s_instancedGroups, id.Contains);

    private void Load(TerrainTileObjectData record)
    {
        var loaded = m_objects[record.m_pos] = new Loaded();
        m_awaited.Add(loaded);
        var (id, place, turn, scale) = (record.m_prefab_id, record.m_pos, record.m_rot_y, record.m_scale);
        var (flow, lod) = (record.m_river_flow_direction ? 1 : -1, record.m_lod);
        if (GraphicManager.QualitySetData.OpenGPUInstance && IsCanGraphicsDraw(id))
            CoreUtils.assetService.LoadAssetAsync<SceneObject>(id, DrawInstanced, Object);
        else
            CoreUtils.assetService.Instantiate(id, Show, loaded);

        void DrawInstanced(IAsset asset)
        {
            m_awaited.Remove(loaded);
            if (!loaded.IsDeprecated && asset.asset() is SceneObject group)
            {
                loaded.Instanced = GPUInstancingManager.Instance?.CreateDrawInstanced(
                    group, place, group.LocalAngles with { Y = turn }, scale * group.LocalScale);
            }
        }

        void Show(SceneObject shown)
        {
            m_awaited.Remove(loaded);
            if (loaded.IsDeprecated || Object.IsMissing() || Terrain.Tiles.TileAt(place.X, place.Z) is not { } tile)
            {
                CoreUtils.assetService.Destroy(shown);
                return;
            }

            shown.SetParent(Object.Parent);
            (loaded.Shown, shown.Position, shown.Angles, shown.LocalScale) = (shown, place, new Vector3(0, turn, 0), scale);
            shown.Get<LevelDetailMapGround>()?.OffsetPos = new Vector2((int)(place.X / 60) % 6, (int)(place.Z / 60) % 6);
            shown.Get<WaterFlow>()?.SetFlowDirection(flow);
            shown.GetAllInChildren<AdorningRot>().ForEach(ornament => ornament.UpdateAdorningRotation(turn));
            shown.GetAllInChildren<ITerrainPlaced>().ForEach(part => part.OnPlaced(tile, lod));
        }
    }

    private sealed class Loaded : IAssetInstance
    {
        public bool IsDeprecated { get; set; }

        public SceneObject? Shown { get; set; }

        public GPUObject? Instanced { get; set; }
    }
}

/// <summary>The groves of a square near the view's middle.</summary>
public sealed class TerrainPlane : TerrainPiece;

/// <summary>The ground, the relief and the undergrowth of a square near the view's middle.</summary>
public sealed class TerrainLargePlane : TerrainPiece;

/// <summary>The far tiles in and around the camera's footprint.</summary>
public sealed class TerrainDynamicPlane : TerrainPiece
{
    private const float Margin = 1.5f * MapTiles.TileWidth;

    /// <summary>Half a tile, as far as its middle may lie outside, and what a free hand may take away from it.</summary>
    private const float Uncovered = (MapTiles.TileWidth / 2) + FreeHand.Farthest;

    private Rect m_covered;

    /// <summary>Nothing below the tiles can be seen.</summary>
    public bool HidesGround => Stands && Covers(WorldMainCamera.Instance!.viewCenter, Uncovered);

    /// <summary>Every tile that can be seen from over that place has its middle in what was laid out last.</summary>
    public bool CoversView(Vector2 center) => Covers(center, Margin / 2);

    /// <param name="center">What the camera looks at, or will look at when it has flown there.</param>
    public void UpdatePiece(Vector2 center)
    {
        m_covered = Footprint(center, Margin);
        Array.ForEach(Fields, static field => field.Clear());
        RemoveAll(place => !m_covered.Contains(new Vector2(place.X, place.Z)));
        foreach (var record in Terrain.GetMapDataTile(m_covered))
        {
            if (m_covered.Contains(new Vector2(record.m_pos.X, record.m_pos.Z)))
                AddObject(record);
        }
    }

    public override void UpdateGrove(float x, float z, float radius)
    {
        base.UpdateGrove(x, z, radius);
        for (var tileX = MathF.Floor((x - radius) / MapTiles.TileWidth); tileX * MapTiles.TileWidth <= x + radius; tileX++)
        {
            for (var tileZ = MathF.Floor((z - radius) / MapTiles.TileWidth); tileZ * MapTiles.TileWidth <= z + radius; tileZ++)
            {
                var middle = new Vector3(tileX + 0.5f, 0, tileZ + 0.5f) * MapTiles.TileWidth;
                ShownAt(middle)?.Get<TileModel>()?.scenery.RemoveWithin(new Vector3(x, 0, z), radius);
            }
        }
    }

    private bool Covers(Vector2 center, float margin) =>
        Footprint(center, margin) is var seen && m_covered.Contains(seen.Min) && m_covered.Contains(seen.Max);

    /// <summary>The ground between the screen's near edge and the ends of its far one.</summary>
    private static Rect Footprint(Vector2 center, float margin)
    {
        var (world, camera) = (WorldMainCamera.Instance!, WorldMainCamera.Instance!.GetCamera());
        var (left, right) = (world.GetTouchTerrainPos(camera, 0, camera.PixelHeight),
            world.GetTouchTerrainPos(camera, camera.PixelWidth, camera.PixelHeight));
        var near = world.GetTouchTerrainPos(camera, 0, 0).Z;
        var ahead = center - world.viewCenter;
        return new Rect(left.X + ahead.X - margin, near + ahead.Y - margin, right.X - left.X + (2 * margin), right.Z - near + (2 * margin));
    }
}
