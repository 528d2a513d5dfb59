namespace Client;

public enum CloudState
{
    None,
    FadeIn,
    Life,
    FadeOut,
    Destroy,
}

/// <summary>One cloud, which fades in, grows, drifts and fades out as its manager steps it.</summary>
public sealed class Cloud : Component
{
    public const float FadeOutSeconds = 1.5f;

    /// <summary>Units a second, to its own right.</summary>
    public float m_speed;

    public float m_lifeTime, m_transparency;

    /// <summary>It grows from the share <see cref="m_scale"/> of <see cref="m_scaleRate"/> to the whole.</summary>
    public float m_scale, m_scaleRate, m_scaleSpeed;

    /// <summary>It grows to the right, not from its middle.</summary>
    public bool m_needAdjustScalePos;

    private float m_stateTime, m_stateMaxTime;

    public CloudState m_state { get; private set; }

    public bool isDestroy => m_state == CloudState.Destroy;

    public void SetFadeIn(float seconds) => Enter(CloudState.FadeIn, seconds);

    /// <summary>One that is not fully there yet fades from what it has.</summary>
    public void SetFadeOut(float seconds)
    {
        if (isDestroy)
            return;

        m_transparency = Get<SpriteRenderer>()!.Color.A;
        Enter(CloudState.FadeOut, seconds);
    }

    public void UpdateCloud()
    {
        if (m_state is CloudState.None or CloudState.Destroy)
            return;

        var share = Math.Min(1, (m_stateTime += Time.Delta) / m_stateMaxTime);
        var opacity = m_state switch { CloudState.FadeIn => share, CloudState.FadeOut => 1 - share, _ => 1 };
        var sprite = Get<SpriteRenderer>()!;
        sprite.Color = sprite.Color.WithAlpha(opacity * Math.Min(m_transparency, 1));
        Object.Position += Object.Right * (Math.Max(0, m_speed) * Time.Delta);
        UpdateScale();
        if (share == 1)
            Enter(m_state + 1, m_state == CloudState.FadeIn ? m_lifeTime : FadeOutSeconds);
        else if (m_state == CloudState.Life && IsOffScreen(WorldMainCamera.Instance!.m_Camera))
            m_state = CloudState.Destroy;
    }

    private void Enter(CloudState state, float seconds) => (m_state, m_stateTime, m_stateMaxTime) = (state, 0, seconds);

    private void UpdateScale()
    {
        if (m_scale >= 1)
            return;

        var growth = Math.Min(1 - m_scale, m_scaleSpeed * Time.Delta);
        Object.LocalScale = new Vector3(m_scaleRate * (m_scale += growth));
        if (m_needAdjustScalePos)
            Object.Position += Vector3.UnitX * (growth * m_scaleRate * m_scaleRate);
    }

    private bool IsOffScreen(Camera camera)
    {
        var nearness = camera.NearClip * MathF.Cos(float.DegreesToRadians(camera.FieldOfView / 2))
            / (camera.Object.Position.Y - Object.Position.Y);
        return !Common.IsInViewPort(camera, Object.Position, m_scaleRate * 0.5f * nearness);
    }
}
