namespace Client;

/// <summary>A figure that belongs to an anchor: it stands on it, or walks after it.</summary>
public abstract class TroopNode : LevelDetailBase
{
    /// <summary>The type of the standard-bearer beside a captain.</summary>
    public const int Escort = 9999;

    /// <summary>The template of its doubles, where that is not its own.</summary>
    public string m_clone_to_prefab = "";

    /// <summary>Take the place of the thresholds at those graphics levels.</summary>
    public float[]? m_graph_mid_lod_array, m_graph_high_lod_array;

    /// <summary>It catches up at this many times its formation's speed, but never slower than the limit.</summary>
    public float m_chase_move_speed = 1.5f, m_real_chase_move_speed_lower_limit = 1;

    /// <summary>Its rotation in the world when it is bound.</summary>
    public Vector3 m_euler;

    protected TroopNodeDummy? m_dummy;
    protected SpriteAniBase.ENMU_SPRITE_STATE m_cur_sprite_logical_state = SpriteAniBase.ENMU_SPRITE_STATE.MOVE;

    private Handle m_levelup_effect;

    public enum MOVE_STATE
    {
        STATIC,
        CHASE,

        /// <summary>Let go for good.</summary>
        UNBOUND,

        /// <summary>No state: it lets a figure stand that has caught up during a fight on the move.</summary>
        NUMBER = 4,
    }

    public enum CHASE_MODE
    {
        /// <summary>On a curve, facing the way that it goes.</summary>
        ROTATE_SPRITE,

        /// <summary>In a straight line, turning to face as its anchor does.</summary>
        ORIGIN_SPRITE,
        ORIGIN_MODEL,
    }

    /// <summary>The kind of soldier or the hero that it shows.</summary>
    [NotCopied]
    public int NodeType { get; set; } = -1;

    public string cloneToPrefab => m_clone_to_prefab;

    public MOVE_STATE MoveState { get; protected set; }

    /// <summary>In units a second.</summary>
    public float ChaseSpeed { get; protected set; } = 1;

    public TroopNodeDummy? Dummy => m_dummy;

    public virtual void SetDummy(TroopNodeDummy dummy) => m_dummy = dummy;

    /// <summary>Stands it on an anchor.</summary>
    public virtual void InitDummy(TroopNodeDummy dummy)
    {
        (m_dummy, MoveState) = (dummy, MOVE_STATE.STATIC);
        Object.SetParent(dummy.Object);
        (Object.LocalPosition, Object.Angles) = (Vector3.Zero, m_euler);
    }

    public virtual void SetMoveSpeedForce(float speed)
    {
    }

    public void SetMoveSpeed(float speed) => ChaseSpeed = MathF.Max(m_real_chase_move_speed_lower_limit, m_chase_move_speed * speed);

    /// <param name="state">One that is unbound takes no other.</param>
    /// <param name="isMoveAtk">Whether its formation fights on the move.</param>
    public abstract void ChangeMoveState(MOVE_STATE state, bool isMoveAtk = false);

    /// <summary>What it does whenever it stands.</summary>
    public virtual void SetSpriteLoigicalState(SpriteAniBase.ENMU_SPRITE_STATE state) => m_cur_sprite_logical_state = state;

    public abstract void PlayDeadParticle();

    /// <summary>It carries one such effect at a time.</summary>
    public virtual void SetLevelupEffect(string effect)
    {
        if (!m_levelup_effect.IsMissing)
            return;

        FigureEffects.Attach(effect, Object, made =>
        {
            CoreUtils.assetService.Destroy(m_levelup_effect.As<SceneObject>());
            m_levelup_effect = new Handle(made);
        });
    }

    public virtual void FadeIn()
    {
    }

    public virtual void FadeOut()
    {
    }

    public virtual void SetChaseMode(CHASE_MODE mode)
    {
    }

    public virtual void PlaySpriteAniOnce(SpriteAniBase.ENMU_SPRITE_STATE state)
    {
    }

    /// <summary>The angle between two directions on the ground, in degrees; negative where the second lies to the left.</summary>
    public static float GetAngle180(Vector2 from, Vector2 to) =>
        float.RadiansToDegrees(MathF.Atan2((from.Y * to.X) - (from.X * to.Y), Vector2.Dot(from, to)));

    protected override void OnCreate()
    {
        base.OnCreate();
        m_lod_array = GraphicManager.GraphicLevel switch
        {
            CoreUtils.GraphicLevel.MEDIUM => m_graph_mid_lod_array,
            CoreUtils.GraphicLevel.HIGH => m_graph_high_lod_array,
            _ => null,
        } ?? m_lod_array;
    }

    protected override void OnDespawnAction()
    {
        if (m_levelup_effect.As<SceneObject>() is { } effect && effect.Parent == Object)
            CoreUtils.assetService.Destroy(effect);
        m_levelup_effect = default;
        base.OnDespawnAction();
    }
}
