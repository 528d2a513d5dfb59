namespace Client;

/// <summary>The frames, mask and materials of one kind of figure: the data asset "(its template)_spriteAni_config".</summary>
public sealed class SpriteAniConfig : DataAsset
{
    public const string Suffix = "_spriteAni_config";

    private const int Facings = 5, IdleFrames = 4, MotionFrames = 8;
    private const float IdleRate = 0.25f;

    public string m_name = "";

    /// <summary>By <see cref="SpriteAniBase.ENMU_SPRITE_STATE"/>. A state that the figure lacks has no directions.</summary>
    public SpriteStateGroup[] m_state = [];

    /// <summary>Where it takes its owner's colour.</summary>
    public Texture? m_mask;

    /// <summary>On a crowded screen, it rests for fewer frames than this after each blow.</summary>
    public int m_atk_additional_num = 8;

    /// <summary>The effects of a blow: those that may be chosen, the one from afar and the one from near by.</summary>
    public string[] m_enable_particle_path = [];
    public string m_attach_particle_path_big = "", m_attach_particle_path_small = "";

    /// <summary>The frame and state in which that effect starts, and its chance.</summary>
    public int m_attach_particle_trigger_frame = -1, m_attach_particle_trigger_state = -1;
    public float m_attach_particle_trigger = 1;
    public Material? m_fade_out_mat, m_normal_mat, m_citizen_mat;

    /// <summary>The longest wait before the first step, in seconds, which spreads the steps of a crowd over frames.</summary>
    public float m_playing_random_offset = 0.016f;

    /// <summary>Stretches the time between frames.</summary>
    public float m_anim_scale = 1;

    private readonly Dictionary<Color, PropertyBlock> m_values = [];

    /// <summary>Fills the frames and the mask from the atlas <see cref="m_name"/>, which has these states.</summary>
    public SpriteAniBase.ENMU_SPRITE_STATE[] DrawnStates
    {
        get;
        set
        {
            field = value;
            m_mask = Assets.Get<Texture>($"{m_name}_mask");
            m_state = [.. Enum.GetValues<SpriteAniBase.ENMU_SPRITE_STATE>().Select(state => value.Contains(state) ? Drawn(state) : new())];
        }
    } = [];

    /// <summary>The mask and an owner's colour as the shader takes them, one block for all such figures.</summary>
    public PropertyBlock ValuesFor(Color owner)
    {
        if (m_values.TryGetValue(owner, out var values))
            return values;

        values = m_values[owner] = new PropertyBlock();
        values.SetColor("_Color_G", owner);
        values.SetTexture("_Mask", m_mask);
        return values;
    }

    private SpriteStateGroup Drawn(SpriteAniBase.ENMU_SPRITE_STATE state)
    {
        var isIdle = state == SpriteAniBase.ENMU_SPRITE_STATE.IDLE;
        var group = new SpriteStateGroup { m_direction = [.. Enumerable.Range(0, Facings).Select(Facing)] };
        if (isIdle)
            group.m_update_rate = IdleRate;
        return group;

        SpriteGroup Facing(int facing) => new()
        {
            m_sprite_array =
            [
                .. Enumerable.Range(0, isIdle ? IdleFrames : MotionFrames)
                    .Select(frame => Assets.Require<Sprite>($"{m_name}[{state.ToString().ToLowerInvariant()}_{facing}_{frame}]")),
            ],
        };
    }

    public sealed class SpriteStateGroup
    {
        /// <summary>From looking away, round the left side, to looking at the viewer.</summary>
        public SpriteGroup[] m_direction = [];

        /// <summary>Seconds a frame.</summary>
        public float m_update_rate = 0.1f;
    }

    public sealed class SpriteGroup
    {
        public Sprite[] m_sprite_array = [];
    }
}
