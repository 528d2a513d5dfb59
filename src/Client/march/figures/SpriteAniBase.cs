namespace Client;

/// <summary>Plays the frames of a figure by its state and facing, in its owner's colour. Its template's name finds its frames.</summary>
public partial class SpriteAniBase : ObjectPoolItemLogic
{
    private const float ShortestFrame = 0.033f;
    private const int Sector = 45, Sectors = 8;

    public SpriteRenderer m_sprite_render = null!;
    public SpriteRenderer? m_shadow_sprite_render;

    /// <summary>Told whenever other frames begin.</summary>
    public Action? ChangeSpriteArraysDelegate;

    protected SpriteAniConfig? m_config;
    protected Sprite[] m_cur_sprite = [];
    protected bool m_loop = true;
    protected bool m_isSampleMode;
    protected string m_attach_particle_path = "";
    protected int m_attach_particle_trigger_frame = -1, m_attach_particle_trigger_state = -1;
    protected float m_attach_particle_trigger = 1;

    private int m_atk_additional_num_real;
    private int m_cur_additional_frame;

    public enum ENMU_SPRITE_STATE
    {
        IDLE,
        MOVE,
        FIGHT,
        RUN,
        WORK,
        CARRY,
        BUILD,
        FIREFIGHTING,
        HIDE,
        NUM,
    }

    [NotCopied]
    public ENMU_FORMATION_STATE FormationState { get; set; } = ENMU_FORMATION_STATE.FIGHT;

    public ENMU_SPRITE_STATE CurState { get; private set; }

    public int CurFrame { get; protected set; }

    /// <summary>0 to 7, clockwise from +z.</summary>
    public int CurFullDirection { get; private set; }

    /// <summary>The facing that is drawn, 0 to 4; those to the right are mirrored.</summary>
    public int CurDirection { get; private set; }

    public SpriteAniConfig? Config => m_config;

    public bool IsSampleMode => m_isSampleMode;

    /// <summary>Its place with the <see cref="FigureTicker"/>; below 0 while it rests.</summary>
    internal int BeatSlot { get; set; } = -1;

    protected static bool IsCrowded => FigureTicker.IsCrowded;

    /// <summary>The middle of the sector in which an angle lies.</summary>
    public static int ConvertToSpriteDirection(float angle) => (int)(angle + (Sector / 2f)) / Sector * Sector;

    /// <summary>The state that it is in already goes on as it is.</summary>
    public void SetState(ENMU_SPRITE_STATE state, bool loop = true) => SetState(state, 0, loop);

    public void SetState(ENMU_SPRITE_STATE state, int startFrame, bool loop)
    {
        if (state == CurState)
            return;

        (CurState, m_loop, CurFrame) = (state, loop, startFrame);
        PlanRest();
        SetSpriteArray();
    }

    /// <param name="angle">Degrees clockwise from +z.</param>
    /// <param name="rotate">Whether the picture is turned by what the angle has beyond its sector's middle.</param>
    public void SetDirection(float angle, bool rotate = false)
    {
        angle = ((angle % 360) + 360) % 360;
        var middle = ConvertToSpriteDirection(angle);
        m_sprite_render.FlipX = middle is > 0 and < 180;
        m_shadow_sprite_render?.FlipX = !m_sprite_render.FlipX;
        if (rotate)
            m_sprite_render.Object.Angles = m_sprite_render.Object.Angles with { Y = angle - middle };

        var index = DirectionToIndex(middle);
        if (index == CurDirection)
            return;

        CurDirection = index;
        SetSpriteArray();
    }

    public int DirectionToIndex(int degrees)
    {
        CurFullDirection = degrees / Sector % Sectors;
        return Math.Min(CurFullDirection, Sectors - CurFullDirection);
    }

    /// <summary>Takes up the frames of its state and facing. A state that it lacks keeps those that it has.</summary>
    public void SetSpriteArray()
    {
        if (m_config == null)
            return;

        if (Frames(CurState) is { Length: > 0 } frames)
            m_cur_sprite = frames;
        Schedule(m_config.m_anim_scale);
        ChangeSpriteArraysDelegate?.Invoke();
    }

    public int GetFrameCount(ENMU_SPRITE_STATE state) => Frames(state).Length;

    public float GetUpdateRate(ENMU_SPRITE_STATE state) => Group(state)?.m_update_rate ?? 0;

    /// <summary>For all figures of its kind, each from its next change of state or facing on.</summary>
    public void SetUpdateRate(ENMU_SPRITE_STATE state, float rate)
    {
        Group(state)?.m_update_rate = rate;
        if (state == CurState)
            Schedule();
    }

    /// <summary>Chooses the effect of its blows, if it is one of those that its kind allows.</summary>
    public void SetParticleParams(string particle, int state, int frame)
    {
        if (m_config?.m_enable_particle_path.Contains(particle) == true)
            (m_attach_particle_path, m_attach_particle_trigger_state, m_attach_particle_trigger_frame) = (particle, state, frame);
    }

    public void SetCurLodForParticle(int lod)
    {
        if ((lod < 2 ? m_config?.m_attach_particle_path_small : m_config?.m_attach_particle_path_big) is { Length: > 0 } particle)
            m_attach_particle_path = particle;
    }

    /// <summary>In the simple mode its blows have no effects.</summary>
    public void SetSampleMode(bool isSimple) => m_isSampleMode = isSimple;

    public virtual void UpdateAnimation()
    {
        if (m_cur_sprite.Length == 0)
            return;

        var isAtEnd = CurFrame == m_cur_sprite.Length - 1;
        var thinsOut = CurState == ENMU_SPRITE_STATE.FIGHT && IsCrowded;
        if (isAtEnd && thinsOut)
        {
            if (m_cur_additional_frame < m_atk_additional_num_real - 1 && Frames(ENMU_SPRITE_STATE.IDLE) is { Length: > 0 } idle)
            {
                m_sprite_render.Sprite = idle[m_cur_additional_frame++ % idle.Length];
                return;
            }

            PlanRest();
        }

        if (!isAtEnd || m_loop || thinsOut)
            CurFrame = CurFrame + 1 < m_cur_sprite.Length ? CurFrame + 1 : 0;
        m_sprite_render.Sprite = m_cur_sprite[CurFrame];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var key = Object.Name.Replace("(Clone)", "");
        m_config = TroopLodMgr.Instance?.GetSpriteAniConfig(key) ?? Assets.Get<SpriteAniConfig>(key + SpriteAniConfig.Suffix);
        if (m_config == null)
            Log.Error($"{Object.Name} {key} get sprite ani config is null");
        m_cur_sprite = Frames(ENMU_SPRITE_STATE.IDLE);
    }

    protected override void OnEnable()
    {
        if (m_config == null)
            return;

        m_attach_particle_trigger_frame = m_config.m_attach_particle_trigger_frame;
        m_attach_particle_trigger_state = m_config.m_attach_particle_trigger_state;
        m_attach_particle_trigger = m_config.m_attach_particle_trigger;
        CurFrame = Dice.Range(0, GetFrameCount(ENMU_SPRITE_STATE.IDLE));
        m_cur_additional_frame = 0;
        m_sprite_render.Sprite = m_cur_sprite.ElementAtOrDefault(CurFrame);
        Schedule();
        WearOwnMaterial();
    }

    protected override void OnDisable()
    {
        FigureTicker.Instance?.StopAnimating(this);
        EndFade();
    }

    protected override void OnRunningChanged()
    {
        if (IsRunning)
            Schedule();
        else
            FigureTicker.Instance?.StopAnimating(this);
    }

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Spwan, OnSpawnAction);
        AddAction(ObjectPoolItemActionType.DeSpwan, OnDespawnAction);
    }

    /// <summary>A figure from the pool keeps nothing of its last life: it stands, whole and opaque.</summary>
    protected virtual void OnSpawnAction()
    {
        SetState(ENMU_SPRITE_STATE.IDLE);
        EndFade();
        SetAlpha(1);
        OnEnable();
        (CurFrame, FormationState, m_isSampleMode) = (0, ENMU_FORMATION_STATE.IDLE, false);
    }

    protected virtual void OnDespawnAction()
    {
        OnDisable();
        (CurFrame, FormationState) = (0, ENMU_FORMATION_STATE.IDLE);
    }

    protected Sprite[] Frames(ENMU_SPRITE_STATE state) =>
        Group(state)?.m_direction is { } facings && CurDirection < facings.Length ? facings[CurDirection].m_sprite_array : [];

    /// <summary>Whether the step from that frame has reached or left the one at which a blow has its effect.</summary>
    protected bool HasStruck(int frameBefore) => (int)CurState == m_attach_particle_trigger_state && !m_isSampleMode
        && CurFrame >= m_attach_particle_trigger_frame && frameBefore <= m_attach_particle_trigger_frame;

    protected void PlayAttackParticle()
    {
        if (m_attach_particle_path.Length > 0 && Get<SpriteNode>()?.Dummy is { } anchor && FigureEffects.IsInView(Object))
            FigureEffects.Play(m_attach_particle_path, Object.Position, anchor.Object.Angles.Y, this);
    }

    private SpriteAniConfig.SpriteStateGroup? Group(ENMU_SPRITE_STATE state) =>
        (uint)state < m_config?.m_state.Length ? m_config.m_state[(int)state] : null;

    private void PlanRest() =>
        (m_cur_additional_frame, m_atk_additional_num_real) = (0, Dice.Range(0, (m_config?.m_atk_additional_num ?? 0) + 1));

    private void Schedule(float stretch = 1)
    {
        if (m_config == null || !IsRunning)
            return;

        var interval = MathF.Max(ShortestFrame, GetUpdateRate(CurState)) * stretch;
        FigureTicker.Instance?.Animate(this, Dice.Range(0, m_config.m_playing_random_offset), interval);
    }
}
