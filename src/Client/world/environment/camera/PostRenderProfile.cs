namespace Client;

/// <summary>One of each effect of the world's camera, with its settings.</summary>
public sealed class PostRenderProfile : DataAsset
{
    public MountainFogBorderEffect m_mountainFogBorder = new();
    public CloudShadowMovingEffect m_cloudShadowMoving = new();
    public DynamicResolutionEffect m_dynamicResolution = new();
}

/// <summary>What the effects of one camera share.</summary>
public sealed record PostRenderContext(PostRenderProfile profile, Camera camera, RenderTextureCapture renderTextureCapture);

/// <summary>An effect of the world's camera. It is off until the graphics settings switch it on.</summary>
public abstract class PostRenderComponentBase
{
    public PostRenderContext context { get; private set; } = null!;

    public bool enabled { get; set; }

    public virtual void Init(PostRenderContext context) => this.context = context;

    public virtual void OnDestroy()
    {
    }

    public abstract void OnLateUpdate();
}

/// <summary>Lets mist lie around the mountains, and gives shaders a copy of the depth in each frame.</summary>
[Serializable]
public sealed class MountainFogBorderEffect : PostRenderComponentBase
{
    private bool m_hasDepthTexture;

    public override void Init(PostRenderContext context)
    {
        base.Init(context);
        Switch(m_hasDepthTexture = context.camera.DepthTexture);
    }

    public override void OnLateUpdate()
    {
        if (context.camera.DepthTexture != (enabled && m_hasDepthTexture))
            Switch(!context.camera.DepthTexture);
    }

    private void Switch(bool isOn) => ShaderGlobals.SetKeyword("_ENABLEDEPTHTEXTURE", context.camera.DepthTexture = isOn);
}
