namespace Client;

/// <summary>
/// Has another camera draw into a texture that shrinks as the frame rate drops, and shows it through its material as "_SceneTex".
/// </summary>
public sealed class DynamicResolution : ImageEffect
{
    public Camera _sceneCam = null!;

    /// <summary>The share of the screen's size at the two frame rates, and beyond them.</summary>
    public float screenMaxRate = 1, screenMinRate = 0.6f;

    public int maxFrameRate = 30, minFrameRate = 20;

    /// <summary>A smaller change of the frame rate is passed over.</summary>
    public float frameRateStep = 2;

    private float m_preFrameRate = -10, m_sinceCheck;

    public RenderTexture? rt { get; private set; }

    public void FollowFrameRate(float frameRate)
    {
        if (Math.Abs(m_preFrameRate - frameRate) < frameRateStep)
            return;

        m_preFrameRate = frameRate;
        Resize(float.Lerp(screenMinRate, screenMaxRate, Math.Clamp((frameRate - minFrameRate) / (maxFrameRate - minFrameRate), 0, 1)));
    }

    protected override void OnStart() => Resize(1);

    protected override void OnUpdate()
    {
        if (DetectionFPS.GetInstance() is not { } detector || (m_sinceCheck += Time.Delta) < detector.ExactInterval)
            return;

        m_sinceCheck = 0;
        FollowFrameRate(detector.ExactFrameRate);
    }

    protected override void OnDestroy()
    {
        _sceneCam.OrNull()?.TargetTexture = null;
        RenderTexture.Return(rt);
    }

    private void Resize(float scale)
    {
        RenderTexture.Return(rt);
        var size = Vector2.Max(Vector2.One, new Vector2(Screen.Width, Screen.Height) * scale);
        _sceneCam.TargetTexture = rt = RenderTexture.Rent((int)size.X, (int)size.Y);
        Material?.SetTexture("_SceneTex", rt);
    }
}
