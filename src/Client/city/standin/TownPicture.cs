namespace Client;

/// <summary>Puts up the sprites of a <see cref="TownPlan"/> and, while it exists, keeps the world camera near them.</summary>
public sealed class TownPicture : Component
{
    private const float CellSize = 0.1f;
    private const float FlyInMilliseconds = 1500;

    /// <summary>How far the view may be dragged from the middle, in client units.</summary>
    private const float Roaming = 1.2f;

    private static readonly Vector3 s_viewAngles = new(45, 0, 0);

    public MeshRenderer ground = null!;

    /// <summary>The parent of all pieces, turned as a city's grid is.</summary>
    public SceneObject grid = null!;

    /// <summary>Hidden originals that hold the materials and the sorting.</summary>
    public SpriteRenderer building = null!, road = null!, tree = null!;


    public void Show(TownPlan plan)
    {
        grid.DestroyChildren();
        var land = TownLand.Of(plan.Civilisation);
        ground.SharedMaterial = Assets.Require<Material>(land.Ground);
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

    protected override void OnCreate()
    {
        if (WorldMainCamera.Instance is not { } camera)
            return;

        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        (camera.worldMinX, camera.worldMaxX, camera.worldMinY, camera.worldMaxY) = (-Roaming, Roaming, -Roaming, Roaming);
        camera.customMaxDxf = camera.getCameraDxf("city_bound") * 1.2f;
        camera.AllowTouchWhenMovingOrZooming = true;
        camera.ViewTerrainPos(0, -0.2f, WorldMainCamera.INVALID_FLOAT_VALUE);
        camera.SetCameraDxf(camera.customMaxDxf, WorldMainCamera.INVALID_FLOAT_VALUE);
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
