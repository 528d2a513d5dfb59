namespace Client;

/// <summary>Scales an icon of the map by the zoom, and fades it out where its curve falls to nothing.</summary>
public sealed class LevelDetailAutoScale : LevelDetailBase
{
    public bool IsExplore;
    public Curve m_scale_curve = Curve.Constant(1), m_scale_explore_curve = Curve.Constant(1);

    /// <summary>Something else needs its room: it stays faded out.</summary>
    public bool GivesWay;

    private const float SmallestScale = 0.1f, FadeSeconds = 0.2f;

    private SpriteRenderer? m_sprite;
    private Timer? m_fade;
    private float m_alpha, m_shownAt, m_shownScale;
    private bool m_isWanted;

    /// <summary>By the curve; one that is not shown keeps its last size on the screen.</summary>
    public float WantedScale => (IsExplore ? m_scale_explore_curve : m_scale_curve).Evaluate(LodDistance);

    public override void UpdateLod()
    {
        var scale = WantedScale;
        var isShown = Math.Abs(scale) >= SmallestScale;
        if (!isShown || !Object.Active || m_sprite is { Enabled: false })
            SetLogicActive(isShown && !GivesWay);
        if (isShown)
            (m_shownAt, m_shownScale) = (LodDistance, scale);

        // While it fades out it stays as large on the screen as it was, however fast the camera comes down.
        if (m_shownAt > 0)
            Object.LocalScale = new Vector3(m_shownScale * LodDistance / m_shownAt);
    }

    /// <summary>Fades the sprite in or out. An object without one is switched at once.</summary>
    public void SetLogicActive(bool isActive)
    {
        if (m_sprite == null)
        {
            Object.SetActive(isActive);
            return;
        }

        if (m_isWanted == isActive && (m_fade is { IsDone: false } || m_alpha == (isActive ? 1 : 0)) && (Object.Active || !isActive))
            return;

        CancelTimer();
        m_isWanted = isActive;
        if (isActive)
            SetViewActive(true);
        m_fade ??= Timer.Start(0, Fade, looped: true, owner: this);
    }

    public void ForceSetLogicActiveFalse()
    {
        CancelTimer();
        m_isWanted = false;
        SetAlpha(0);
        SetViewActive(false);
    }

    public void CancelTimer()
    {
        m_fade?.Cancel();
        m_fade = null;
    }

    public void SetAlpha(float alpha) => m_sprite?.Properties.SetColor("_Color", Color.White with { A = m_alpha = alpha });

    protected override void OnCreate()
    {
        base.OnCreate();
        m_sprite = Get<SpriteRenderer>();
        SetAlpha(0);
        m_sprite?.Enabled = false;
    }

    // A fade that is cut off ends where it was going, or the icon would return half seen.
    protected override void OnDisable()
    {
        CancelTimer();
        SetAlpha(m_isWanted ? 1 : 0);
        m_sprite?.Enabled = m_isWanted;
    }

    private void Fade()
    {
        SetAlpha(Math.Clamp(m_alpha + (Time.Delta / FadeSeconds * (m_isWanted ? 1 : -1)), 0, 1));
        if (m_alpha != (m_isWanted ? 1 : 0))
            return;

        CancelTimer();
        SetViewActive(m_isWanted);
    }

    private void SetViewActive(bool isActive)
    {
        m_sprite?.Enabled = isActive;
        if (isActive || Object.ChildCount > 0)
            Object.SetActive(isActive);
    }
}
