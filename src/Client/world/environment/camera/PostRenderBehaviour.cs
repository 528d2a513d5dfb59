namespace Client;

/// <summary>The effects of the world's camera, which the graphics settings switch, and the still picture behind windows.</summary>
public sealed class PostRenderBehaviour : MonoSingleton<PostRenderBehaviour>
{
    public PostRenderProfile m_profile = null!;

    /// <summary>The seconds for which frames must come late before the world gets fewer pixels.</summary>
    private const float Patience = 3;

    /// <summary>A picture that is no wider has no pixels to spare, however large the desktop shows its texts.</summary>
    private const int FullHdWidth = 1920;

    private PostRenderContext m_context = null!;
    private float m_lateFor;

    internal event Action? PictureTaken;

    private PostRenderComponentBase[] Effects =>
        [m_profile.m_mountainFogBorder, m_profile.m_cloudShadowMoving, m_profile.m_dynamicResolution];

    public void SetEnabledDynamicResolution(bool isEnabled) => m_profile.m_dynamicResolution.enabled = isEnabled;

    public void SetEnabledCloudShadowMoving(bool isEnabled) => m_profile.m_cloudShadowMoving.enabled = isEnabled;

    public void SetEnabledMountainFogBorder(bool isEnabled) => m_profile.m_mountainFogBorder.enabled = isEnabled;

    /// <summary>Whether the world may be drawn with as many pixels as the desktop counts, on a picture of that many real ones.</summary>
    internal static bool HasPixelsToSpare(float width) => Screen.DisplayScale > 1 && width > FullHdWidth;

    /// <summary>Draws the world, or the field that stands in its place, once into a new texture, which the caller destroys.</summary>
    public Texture GetPreviousRT()
    {
        var picture = (FindProxy<TDBattleProxy>()?.TdCamera.OrNull() ?? m_context.camera).TakePicture();
        PictureTaken?.Invoke();
        return picture;
    }

    protected override void Init() => m_context = new PostRenderContext(m_profile, Get<Camera>()!, new RenderTextureCapture());

    protected override void OnStart()
    {
        Array.ForEach(Effects, effect => effect.Init(m_context));
        Object.Add<ShadowPass>();
    }

    protected override void OnLateUpdate()
    {
        m_profile.m_mountainFogBorder.OnLateUpdate();
        m_profile.m_cloudShadowMoving.OnLateUpdate();
        m_profile.m_dynamicResolution.OnLateUpdate();
        FollowFrameRate(m_context.camera, m_profile.m_dynamicResolution);
    }

    protected override void Clear() => Array.ForEach(Effects, effect => effect.OnDestroy());

    /// <summary>
    /// Where frames come late on a dense screen, the world is drawn with as many pixels as the desktop counts. With fewer it would blur
    /// under sharp windows. Once it has been needed it stays, or the picture would change with every busy moment.
    /// </summary>
    private void FollowFrameRate(Camera camera, DynamicResolutionEffect resolution)
    {
        var isLate = HasPixelsToSpare(Screen.Width * Screen.Density) && camera.LayerMask != 0 && !Time.IsLoading && !FramePace.IsResting
            && resolution.DynamicRTScale < 1 && DetectionFPS.GetInstance() is { isVaild: true };
        m_lateFor = isLate ? m_lateFor + Time.Delta : 0;
        camera.IsCoarse = resolution.enabled && (camera.IsCoarse || m_lateFor > Patience);
    }

    private sealed class ShadowPass : ImageEffect
    {
        // Behind a full-screen window there is nothing to lie on.
        protected override Material? Prepare(Camera camera) =>
            camera.LayerMask != 0 ? Instance?.m_profile.m_cloudShadowMoving.Render() : null;
    }
}
