namespace Client;

/// <summary>The effects of the world's camera, which the graphics settings switch, and the still picture behind windows.</summary>
public sealed class PostRenderBehaviour : MonoSingleton<PostRenderBehaviour>
{
    public PostRenderProfile m_profile = null!;

    private PostRenderContext m_context = null!;

    internal event Action? PictureTaken;

    private PostRenderComponentBase[] Effects =>
        [m_profile.m_mountainFogBorder, m_profile.m_cloudShadowMoving, m_profile.m_dynamicResolution];

    public void SetEnabledDynamicResolution(bool isEnabled) => m_profile.m_dynamicResolution.enabled = isEnabled;

    public void SetEnabledCloudShadowMoving(bool isEnabled) => m_profile.m_cloudShadowMoving.enabled = isEnabled;

    public void SetEnabledMountainFogBorder(bool isEnabled) => m_profile.m_mountainFogBorder.enabled = isEnabled;

    /// <summary>Draws the world once into a new texture, which the caller destroys.</summary>
    public Texture GetPreviousRT()
    {
        var picture = m_context.camera.TakePicture();
        PictureTaken?.Invoke();
        return picture;
    }

    protected override void Init() => m_context = new PostRenderContext(m_profile, Get<Camera>()!, new RenderTextureCapture());

    protected override void OnStart()
    {
        Array.ForEach(Effects, effect => effect.Init(m_context));
        Object.Add<ShadowPass>();
    }

    // The resolution is never lowered: the world would blur under sharp windows.
    protected override void OnLateUpdate()
    {
        m_profile.m_mountainFogBorder.OnLateUpdate();
        m_profile.m_cloudShadowMoving.OnLateUpdate();
    }

    protected override void Clear() => Array.ForEach(Effects, effect => effect.OnDestroy());

    private sealed class ShadowPass : ImageEffect
    {
        protected override Material? Prepare(Camera camera) => Instance?.m_profile.m_cloudShadowMoving.Render();
    }
}
