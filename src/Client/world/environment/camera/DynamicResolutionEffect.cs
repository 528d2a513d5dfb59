namespace Client;

/// <summary>Chooses a smaller size to draw the world at while the frame rate falls short, and keeps a texture of that size.</summary>
[Serializable]
public sealed class DynamicResolutionEffect : PostRenderComponentBase
{
    /// <summary>The seconds between two decisions.</summary>
    public float m_frameUpdateTime = 0.2f;

    private const float SlowShare = 0.7f, ReducedScale = 0.7f, LeastScale = 0.6f;

    private (float Scale, Vector2 Screen) m_madeFor;
    private float m_frameUpdateTick;

    public float DynamicRTScale { get; set; } = 1;

    /// <summary>Null at the full size.</summary>
    public RenderTexture? TargetTexture { get; private set; }

    public override void OnLateUpdate()
    {
        if (!enabled)
        {
            DynamicRTScale = 1;
        }
        else if ((m_frameUpdateTick += Time.Delta) >= m_frameUpdateTime)
        {
            m_frameUpdateTick = 0;
            DynamicRTScale = (DetectionFPS.GetInstance()?.frameRate ?? 0) < SlowShare * Time.TargetFrameRate ? ReducedScale : 1;
        }
    }

    public void ComputeRT()
    {
        var wanted = (Scale: DynamicRTScale = Math.Clamp(DynamicRTScale, LeastScale, 1), Screen: context.camera.PixelSize);
        if (wanted == m_madeFor)
            return;

        ReleaseRT();
        var size = (m_madeFor = wanted).Screen * wanted.Scale;
        if (wanted.Scale < 1)
            TargetTexture = context.renderTextureCapture.Get((int)size.X, (int)size.Y, "Post-Render ImageEffect");
    }

    public void ReleaseRT()
    {
        if (TargetTexture != null)
            context.renderTextureCapture.Release(TargetTexture);
        (TargetTexture, m_madeFor) = (null, default);
    }

    public override void OnDestroy() => ReleaseRT();
}
