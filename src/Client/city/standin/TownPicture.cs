namespace Client;

/// <summary>
/// Puts up the sprites of a <see cref="TownPlan"/> on the land and, while it exists, keeps the world camera within sight of them.
/// </summary>
public sealed class TownPicture : Component
{
    private const float CellSize = 0.1f;
    private const float FlyInMilliseconds = 1500;

    /// <summary>
    /// In client units: how far the view may be dragged from within the town, and the room that the town clears of groves.
    /// </summary>
    private const float Roaming = 1.2f, Clearing = 8;

    /// <summary>The zoom from which the town is one sprite.</summary>
    private const float AfarDxf = 420;

    private static readonly Vector3 s_viewAngles = new(45, 0, 0);

    public SpriteRenderer afar = null!;

    /// <summary>The parent of all pieces, turned as a city's grid is.</summary>
    public SceneObject grid = null!;

    /// <summary>Hidden originals that hold the materials and the sorting.</summary>
    public SpriteRenderer building = null!, road = null!, tree = null!;

    private float m_dxf;

    public void Show(TownPlan plan, Vector3 place)
    {
        if (place != Object.Position)
            MoveTo(place);
        grid.DestroyChildren();
        var land = TownLand.Of(plan.Civilisation);
        afar.Sprite = Assets.Get<Sprite>($"city_map[city_{plan.Civilisation}_{plan.Age}]");
        var mask = Assets.Get<Texture>(plan.Mask);
        foreach (var piece in plan.Buildings().Concat(plan.WallRing()))
            Put(building, piece).Properties.SetTexture("_Mask", mask);
        foreach (var piece in plan.Roads())
            Put(road, piece);
        foreach (var piece in land.Trees(plan))
            Put(tree, piece);
    }

    public void FlyIn()
    {
        if (WorldMainCamera.Instance is { } camera)
            camera.SetCameraDxf(camera.getCameraDxf("city_age"), FlyInMilliseconds);
    }

    /// <summary>The farther out, the farther the view may roam; so zooming in always leads home.</summary>
    protected override void OnLateUpdate()
    {
        if (WorldMainCamera.Instance is not { } camera || m_dxf == (m_dxf = camera.getCurrentCameraDxf()))
            return;

        var reach = Roaming + (Math.Max(0, m_dxf - HUDUI.CityDxf) / 8);
        var (home, side) = (Object.Position, MapTiles.WorldWidth * MapTiles.TileWidth);
        (camera.worldMinX, camera.worldMaxX) = (Math.Max(0, home.X - reach), Math.Min(side, home.X + reach));
        (camera.worldMinY, camera.worldMaxY) = (Math.Max(0, home.Z - reach), Math.Min(side, home.Z + reach));
        grid.SetActive(m_dxf < AfarDxf);
        afar.Object.SetActive(m_dxf >= AfarDxf);
        afar.Object.LocalScale = new Vector3(Math.Max(1, m_dxf / 2000));
    }

    protected override void OnDestroy() => TerrainManager.Instance?.RemoveCity(nameof(TownPicture));

    private void MoveTo(Vector3 place)
    {
        (Object.Position, m_dxf) = (place, 0);
        TerrainManager.Instance?.AddCity(nameof(TownPicture), place.X, place.Z, Clearing);
        if (WorldMainCamera.Instance is not { } camera)
            return;

        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.AllowTouchWhenMovingOrZooming = true;
        camera.SetCameraDxf(camera.getCameraDxf("city_bound") * 1.2f, WorldMainCamera.INVALID_FLOAT_VALUE);
        OnLateUpdate();
        camera.ViewTerrainPos(place.X, place.Z - 0.2f, WorldMainCamera.INVALID_FLOAT_VALUE);
    }

    private SpriteRenderer Put(SpriteRenderer original, TownPlan.Piece piece)
    {
        var copy = original.Object.Copy(grid);
        copy.LocalPosition = new Vector3(piece.Place.X, 0, piece.Place.Y) * CellSize;
        copy.LocalScale = new Vector3(piece.Scale);
        copy.Angles = s_viewAngles;
        copy.SetActive(true);

        var renderer = copy.Get<SpriteRenderer>()!;
        renderer.Sprite = Assets.Get<Sprite>(piece.Sprite);
        return renderer;
    }
}
