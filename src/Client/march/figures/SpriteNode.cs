using static Client.SpriteAniBase;

namespace Client;

/// <summary>A figure of sprites. It chooses what its <see cref="SpriteAniBase"/> shows, and minds its size and its shadow.</summary>
public sealed partial class SpriteNode : TroopNode
{
    /// <summary>Shown at its level 0.</summary>
    public SceneObject? m_shadow_sprite;

    /// <summary>Shown from its level 1 on.</summary>
    public NodeShadow? m_shadow_lod1;

    /// <summary>Its size beside other figures.</summary>
    public float m_unitScale = 1;
    public string m_die_particle = "";

    private float m_spriteAniOnceTime;

    public SpriteNode() => m_euler = new Vector3(45, 0, 0);

    [NotCopied]
    public SpriteAniBase sprite { get; private set; } = null!;

    internal bool IsAwake { get; set; }

    /// <summary>Its place among the figures that are shown; below 0 while it is not.</summary>
    internal int ShownSlot { get; set; } = -1;

    /// <summary>The formation that it rides with while it stands. Whoever turns that, or moves its anchor, must wake it.</summary>
    internal SceneObject? Carrier { get; set; }

    protected override bool IsToldByOwner => true;

    /// <summary>What a standard-bearer carries by night.</summary>
    private DayNightParticle? Torch => NodeType == Escort ? Object.Find("light")?.Get<DayNightParticle>() : null;

    /// <summary>From a frame of its own, so that a row does not move in step. A single play is not interrupted.</summary>
    public void SetSpriteState(ENMU_SPRITE_STATE state)
    {
        if (m_spriteAniOnceTime <= 0 && state != sprite.CurState)
            sprite.SetState(state, Dice.Range(0, sprite.GetFrameCount(state)), loop: true);
    }

    public override void SetSpriteLoigicalState(ENMU_SPRITE_STATE state)
    {
        base.SetSpriteLoigicalState(state);
        if (IsKeptUpright)
            Wake();
    }

    public override void PlaySpriteAniOnce(ENMU_SPRITE_STATE state)
    {
        sprite.SetState(state, loop: false);
        m_spriteAniOnceTime = sprite.GetUpdateRate(state) * sprite.GetFrameCount(state);
        Wake();
    }

    public void PlaySpriteAniOnceEnd() => sprite.SetState(m_cur_sprite_logical_state);

    public override void PlayDeadParticle()
    {
        if (!sprite.IsSampleMode)
            FigureEffects.Play(m_die_particle, Object.Position, m_dummy?.Object.Angles.Y ?? 0);
    }

    public override void FadeIn()
    {
        sprite.FadeIn();
        if (m_shadow_lod1 is { Object.ActiveInHierarchy: true })
            m_shadow_lod1.FadeIn();
    }

    public override void FadeOut()
    {
        sprite.Fadeout();
        m_shadow_lod1?.Fadeout();
        Torch?.StopParticle();
    }

    /// <summary>A crowd has no shadows.</summary>
    public override void UpdateLod()
    {
        Resize();
        var (isShown, isNear) = (!FigureTicker.IsCrowded, GetCurrentLodLevel() == 0);
        m_shadow_sprite?.SetActive(isShown && isNear);
        m_shadow_lod1?.Object.SetActive(isShown && !isNear);
    }

    internal void Wake()
    {
        sprite.m_sprite_render.Dismount();
        FigureTicker.Instance?.Wake(this);
    }

    /// <returns>Whether it needs the next frame too.</returns>
    internal bool Step(float seconds)
    {
        StepMove(seconds);
        if (m_spriteAniOnceTime > 0 && (m_spriteAniOnceTime -= seconds) <= 0)
            PlaySpriteAniOnceEnd();
        if (m_spriteAniOnceTime > 0 || m_isRotating || MoveState == MOVE_STATE.CHASE)
            return true;
        if (Carrier == null || MoveState != MOVE_STATE.STATIC)
            return IsKeptUpright;

        Resize();
        Object.Angles = m_euler;
        sprite.m_sprite_render.Ride(Carrier, FigureTicker.Instance!.UnitScale);
        return false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        sprite = Get<SpriteAniBase>()!;
    }

    protected override void OnRunningChanged()
    {
        FigureTicker.Instance?.SetShown(this, IsRunning);
        if (!IsRunning)
            return;

        OnUpdateLod();
        Wake();
    }

    protected override void OnSpawnAction()
    {
        ResetMove();
        (m_dummy, Carrier, NodeType, m_spriteAniOnceTime) = (null, null, -1, 0);
        base.OnSpawnAction();
    }

    protected override void OnDespawnAction()
    {
        Torch?.DestroyParticle();
        base.OnDespawnAction();
    }

    private void Resize() => Object.LocalScale = new Vector3(m_unitScale * (LevelDetailScalerManager.instance?.unitScale ?? 1));
}
