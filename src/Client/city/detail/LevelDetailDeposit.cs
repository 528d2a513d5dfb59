namespace Client;

/// <summary>A map object that scales as a city does, fades in when it leaves its pool and fades out before it returns.</summary>
public sealed class LevelDetailDeposit : LevelDetailCity
{
    /// <summary>The seconds of a whole fade.</summary>
    public float m_fadein_time = 1, m_fade_out_time = 2;

    /// <summary>Shown only at the nearest level.</summary>
    public SceneObject? m_ground_object;

    /// <summary>1 while it fades in, -1 while it fades out.</summary>
    private int m_direction;

    /// <summary>The flag of an alliance's building, which stands beside the body.</summary>
    private List<SpriteRenderer>? m_banner;

    /// <summary>The opacity. A fade goes on from it.</summary>
    public float m_fade_value { get; private set; }

    public void FadeIn() => m_direction = 1;

    public void FadeOut() => m_direction = -1;

    public override void UpdateLod()
    {
        if (IsLodChanged())
            UpdateGroundObject();
        base.UpdateLod();
    }

    protected override void OnUpdate()
    {
        if (m_direction == 0)
            return;

        var opacity = m_fade_value + (m_direction * Time.Delta / (m_direction > 0 ? m_fadein_time : m_fade_out_time));
        if (m_direction > 0 ? opacity >= 1 : opacity <= 0)
            m_direction = 0;
        SetOpacity(Math.Clamp(opacity, 0, 1));
    }

    protected override void OnSpawnAction()
    {
        SetOpacity(m_fade_value);
        FadeIn();
        base.OnSpawnAction();
        UpdateGroundObject();
    }

    protected override void OnDespawnAction()
    {
        m_direction = 0;
        SetOpacity(0);
        base.OnDespawnAction();
    }

    private void SetOpacity(float opacity)
    {
        m_fade_value = opacity;
        m_tile_collide?.SetTargetAlpha(opacity);
        m_banner ??= Object.Find("alliance")?.GetAllInChildren<SpriteRenderer>(includeInactive: true) ?? [];
        m_banner.ForEach(part => part.Color = part.Color with { A = opacity });
    }

    private void UpdateGroundObject() => m_ground_object?.SetActive(GetCurrentLodLevel() == 0);
}
