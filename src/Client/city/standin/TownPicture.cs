namespace Client;

/// <summary>Puts up the sprites of a <see cref="TownPlan"/> and, while it exists, holds the main camera on them.</summary>
public sealed class TownPicture : Component
{
    private const float CellSize = 0.1f;
    private const float CameraDistance = 20;
    private const float FlyInSeconds = 2;
    private const float FlyInFrom = 1.3f;

    /// <summary>Half the height of the view for each cell from the middle to the wall: both gates fit, and the land before them.</summary>
    private const float ViewPerCell = 0.07f;

    private static readonly Vector3 s_viewAngles = new(45, 0, 0);
    private static readonly Vector3 s_viewCentre = new(0, 0, -0.22f);

    public MeshRenderer ground = null!;

    /// <summary>The parent of all pieces, turned as a city's grid is.</summary>
    public SceneObject grid = null!;

    /// <summary>Hidden originals that hold the materials and the sorting.</summary>
    public SpriteRenderer building = null!, road = null!, tree = null!;

    private Camera? m_camera;
    private (Vector3 Position, Quaternion Rotation, bool Orthographic) m_cameraBefore;
    private float m_viewSize;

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

        m_viewSize = plan.HalfSide * ViewPerCell;
        Zoom(1);
    }

    public void FlyIn()
    {
        Zoom(FlyInFrom);
        Tween.Number(FlyInFrom, 1, FlyInSeconds, Zoom, this).SetEase(Ease.OutCubic);
    }

    protected override void OnCreate()
    {
        m_camera = Camera.Main;
        if (m_camera == null)
            return;

        m_cameraBefore = (m_camera.Object.Position, m_camera.Object.Rotation, m_camera.Orthographic);
        m_camera.Orthographic = true;
        m_camera.Object.Angles = s_viewAngles;
        m_camera.Object.Position = Object.Position + s_viewCentre - m_camera.Object.Forward * CameraDistance;
    }

    protected override void OnDestroy()
    {
        if (m_camera.Exists())
            (m_camera.Object.Position, m_camera.Object.Rotation, m_camera.Orthographic) = m_cameraBefore;
    }

    private void Zoom(float factor) => m_camera.OrNull()?.OrthographicSize = m_viewSize * factor;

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
