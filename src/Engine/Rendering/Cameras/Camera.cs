namespace Engine;

/// <summary>
/// Draws the scene as seen along its object's +z, to the window or into a texture. Screen points are logical pixels and viewport points
/// run from 0 to 1, both from the bottom left; their z is the distance in front of the camera.
/// </summary>
public sealed partial class Camera : Component
{
    public const string MainTag = "MainCamera";

    /// <summary>The running camera whose object is tagged "MainCamera".</summary>
    public static Camera? Main => FrameRenderer.Cameras.Find(static camera => camera.Object.Tag == MainTag);

    public bool Orthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>The vertical angle that a perspective camera sees, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>A narrower picture shows as much from side to side as one of this aspect, and so more from top to bottom.</summary>
    public float LeastAspect { get; set; }

    public float NearClip { get; set; } = 0.3f;

    public float FarClip { get; set; } = 1000;

    public ClearMode Clear { get; set; }

    public Color Background { get; set; } = Color.Black;

    /// <summary>Cameras of lower order draw first.</summary>
    public float Order { get; set; }

    /// <summary>A bit for each of the <see cref="Layers"/> that it draws.</summary>
    public int LayerMask { get; set; } = Layers.Everything;

    /// <summary>The <see cref="LayerMask"/> as names between spaces, for templates.</summary>
    public string VisibleLayers
    {
        get => string.Join(' ', Enumerable.Range(0, 32).Where(layer => (LayerMask >> layer & 1) != 0).Select(Layers.NameOf)).TrimEnd();
        set => LayerMask = Layers.Mask(value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>Where it draws in place of the window.</summary>
    public RenderTexture? TargetTexture { get; set; }

    /// <summary>
    /// Draws one pixel for each logical one and enlarges the picture. On a dense screen that spares the graphics card most of its work.
    /// </summary>
    public bool IsCoarse { get; set; }

    /// <summary>Whether transparent shaders and image effects get the depth of the opaque things as "_CameraDepthTexture".</summary>
    public bool DepthTexture { get; set; }

    public int PixelWidth => TargetTexture?.Width ?? Screen.Width;

    public int PixelHeight => TargetTexture?.Height ?? Screen.Height;

    public Vector2 PixelSize => new(PixelWidth, PixelHeight);

    public float Aspect => PixelWidth / (float)PixelHeight;

    /// <summary>From the world to a space in which the camera looks along -z. The object's scale plays no part.</summary>
    public Matrix4x4 ViewMatrix =>
        Matrix4x4.CreateTranslation(-Object.Position)
        * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation))
        * Matrix4x4.CreateScale(1, 1, -1);

    /// <summary>From that space to clip space, whose depth runs from -1 to 1.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get
        {
            var (sum, range) = (FarClip + NearClip, FarClip - NearClip);
            var sides = Matrix4x4.CreateScale(new Vector3(Vector2.One / HalfView(1), 1));
            return Orthographic
                ? sides with { M33 = -2 / range, M43 = -sum / range }
                : sides with { M33 = -sum / range, M34 = -1, M43 = -2 * FarClip * NearClip / range, M44 = 0 };
        }
    }

    /// <summary>For a point behind the camera z is 0 or less.</summary>
    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        var local = Object.InverseTransformDirection(world - Object.Position);
        var half = HalfView(local.Z);
        return new Vector3(half.Y == 0 ? Vector2.Zero : local.XY() / half * 0.5f + new Vector2(0.5f), local.Z);
    }

    /// <inheritdoc cref="WorldToViewportPoint"/>
    public Vector3 WorldToScreenPoint(Vector3 world) => WorldToViewportPoint(world) * new Vector3(PixelSize, 1);

    public Vector3 ViewportToWorldPoint(Vector3 viewport) =>
        Object.Position + Object.TransformDirection(LocalPoint(viewport.XY(), viewport.Z));

    public Vector3 ScreenToWorldPoint(Vector3 screen) => ViewportToWorldPoint(screen / new Vector3(PixelSize, 1));

    /// <summary>The ray from the near plane through a point of the picture. Its direction has length 1.</summary>
    public Ray ViewportPointToRay(Vector2 viewport) => new(
        ViewportToWorldPoint(new Vector3(viewport, NearClip)),
        Object.TransformDirection(Orthographic ? Vector3.UnitZ : Vector3.Normalize(LocalPoint(viewport, 1))));

    /// <inheritdoc cref="ViewportPointToRay"/>
    public Ray ScreenPointToRay(Vector2 screen) => ViewportPointToRay(screen / PixelSize);

    /// <summary>Half the width and height that it sees at a distance.</summary>
    public Vector2 HalfView(float distance) =>
        new Vector2(Aspect, 1) * Math.Max(1, LeastAspect / Aspect)
        * (Orthographic ? OrthographicSize : distance * MathF.Tan(FieldOfView * Mathf.DegreesToRadians / 2));

    private Vector3 LocalPoint(Vector2 viewport, float distance) => new((viewport * 2 - Vector2.One) * HalfView(distance), distance);
}
