namespace Engine;

/// <summary>The camera's share of a frame: its draw list and its image effects.</summary>
public sealed partial class Camera
{
    private readonly List<Material> _effectMaterials = [];
    private DrawList? _list;
    private Mesh? _quad;

    internal DrawList DrawList => _list ??= new DrawList(this);

    internal List<Material> EffectMaterials => _effectMaterials;

    /// <summary>Covers clip space. Its normals are the rays from the camera to the corners of the far plane.</summary>
    internal Mesh EffectQuad => _quad ??= CreateEffectQuad();

    /// <summary>
    /// Draws the scene as it stands, inside the call, also if the camera is disabled. Without a graphics device it does nothing.
    /// </summary>
    public void Render()
    {
        if (GraphicsDevice.Current is not { } device)
            return;

        GameLoop.Rebuilder?.Rebuild();
        Prepare();
        device.DrawAtOnce(this);
    }

    /// <summary>Draws once, at the size of the screen, and gives the picture, which stays on the graphics card. The caller destroys it.</summary>
    public RenderTexture TakePicture() => TakePicture([this]);

    /// <summary>The same of all that the window shows.</summary>
    public static RenderTexture TakePictureOfScreen() =>
        TakePicture([.. FrameRenderer.Cameras.Where(camera => camera.TargetTexture == null).OrderBy(camera => camera.Order)]);

    internal void Prepare()
    {
        DrawList.Build(ViewMatrix, ProjectionMatrix);
        _effectMaterials.Clear();
        foreach (var component in Object.Components)
        {
            if (component is ImageEffect { IsRunning: true } effect)
                Guard.Run(static both => both.effect.AddTo(both.camera), (effect, camera: this));
        }

        if (_effectMaterials.Count > 0)
            AimEffectQuad();
    }

    protected override void OnRunningChanged()
    {
        FrameRenderer.Cameras.Remove(this);
        if (IsRunning)
            FrameRenderer.Cameras.Add(this);
    }

    protected override void OnDestroy() => _quad?.DestroyNow();

    private static RenderTexture TakePicture(Camera[] cameras)
    {
        var picture = new RenderTexture(Screen.Width, Screen.Height) { Name = "picture" };
        foreach (var camera in cameras)
        {
            var usualTarget = camera.TargetTexture;
            camera.TargetTexture = picture;
            try
            {
                camera.Render();
            }
            finally
            {
                camera.TargetTexture = usualTarget;
            }
        }

        return picture;
    }

    private static Mesh CreateEffectQuad()
    {
        var quad = new Mesh { Name = "image effect" };
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        quad.SetVertices(Array.ConvertAll(corners, corner => new Vertex(new Vector3(corner * 2 - Vector2.One, 0), Color32.White, corner)));
        quad.SetTriangles([0, 1, 2, 0, 2, 3]);
        return quad;
    }

    private void AimEffectQuad()
    {
        Span<Vector3> rays = stackalloc Vector3[4];
        for (var i = 0; i < rays.Length; i++)
            rays[i] = Object.TransformDirection(LocalPoint(EffectQuad.Vertices[i].Uv, FarClip));
        if (!rays.SequenceEqual(EffectQuad.Normals))
            EffectQuad.SetNormals(rays);
    }
}
