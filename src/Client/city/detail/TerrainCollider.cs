/*
 * Holds the size, scale and visibility of one thing in a city, while its manager decides about
 * them. The manager calls SetScale, reads the ground through GetGlobalRect and then calls Activate
 * or Deactivate. A change of place or scale only marks the rectangle as stale; it is worked out at
 * the next reading. Pool events take the thing off the manager's list and put it back, for which
 * it keeps its manager.
 */
namespace Client;

/// <summary>The ground that one thing of a city takes. Its manager scales it with the zoom, and hides it where there is no room.</summary>
public sealed class TerrainCollider : ObjectPoolItemLogic
{
    /// <summary>At scale 1.</summary>
    public Vector2 size = new(0.1f);

    /// <summary>Of two that overlap, the higher stays.</summary>
    public int m_priority;

    /// <summary>It slides to its parent's middle while the scale grows from the start to the end.</summary>
    public bool m_shift_pos;
    public float m_shift_pos_start_scale = 1, m_shift_pos_end_scale = 1;

    /// <summary>It joins its parent's manager by itself.</summary>
    public bool m_auto_registre;

    /// <summary>From afar the whole object is switched off, not only its sprite.</summary>
    public bool m_isModel;

    private const float SmallestScale = 0.1f;
    private const int LastModelLevel = 1, LastSpriteLevel = 2;

    private readonly RotateRect m_rect = new(Vector3.Zero, Vector2.One);
    /// <summary>
    /// The place at full distance from the parent's middle, from which ShiftPos always starts, so
    /// that shifts do not add up.
    /// </summary>
    private Vector3 m_init_local_pos;
    private TerrainColliderManager? m_tile_collide_manager;
    private SpriteRenderer? m_sprite_renderer;
    private bool m_rect_dirty = true;

    /// <summary>
    /// The manager's verdict. A model can be switched off by SetScale while this is still true.
    /// </summary>
    public bool m_is_active { get; private set; } = true;

    public bool IsSpriteShown => m_sprite_renderer?.Enabled == true;

    public static void ResetInitLocalPosS(TerrainCollider? collider) => collider.OrNull()?.ResetInitLocalPos();

    public void SetTileCollideManager(TerrainColliderManager? manager) => m_tile_collide_manager = manager;

    public TerrainColliderManager? GetTileColliderManager() => m_tile_collide_manager;

    public void ResetInitLocalPos() => m_init_local_pos = Object.LocalPosition;

    public void SetAlpha(float alpha) => m_sprite_renderer?.Color = m_sprite_renderer.Color with { A = alpha };

    public void Activate() => Show(true);

    public void Deactivate() => Show(false);

    public void ShiftPos(float scale)
    {
        var (start, end) = (m_shift_pos_start_scale, m_shift_pos_end_scale);
        // From 1 to 3, a scale of 2 gives 0.5, so half the distance is left. With start equal to
        // end the middle case is never reached, so nothing is divided by zero.
        var share = scale <= start ? 0 : scale < end ? (scale - start) / (end - start) : 1;
        (Object.LocalPosition, m_rect_dirty) = (m_init_local_pos * (1 - share), true);
    }

    /// <summary>
    /// The same instance is returned each time and changes with the next update, so a caller that
    /// needs the old edges must copy them.
    /// </summary>
    public RotateRect GetGlobalRect()
    {
        if (m_rect_dirty)
            m_rect.UpdateRect(Object.Position, CalSizeScaled());
        m_rect_dirty = false;
        return m_rect;
    }

    public Vector2 CalSizeScaled() => size * Object.LocalScale.XZ();

    public void SetScale(float scale, int cityLevel)
    {
        // A model disappears one level sooner than a sprite. It also has to respect the verdict
        // here, or scaling would switch a hidden one on again.
        if (m_isModel)
            Object.SetActive(m_is_active && scale >= SmallestScale && cityLevel <= LastModelLevel);
        else
            m_sprite_renderer?.Enabled = scale >= SmallestScale && cityLevel <= LastSpriteLevel;
        (Object.LocalScale, m_rect_dirty) = (new Vector3(scale), true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetInitLocalPos();
        m_sprite_renderer = Object.Find("sprite")?.Get<SpriteRenderer>();
        if (m_sprite_renderer == null)
            Log.Info("not find sprite " + Object.Name);
    }

    protected override void OnStart()
    {
        if (!m_auto_registre || Object.Parent?.Get<TerrainColliderManager>() is not { Enabled: true } manager)
            return;

        // Adding marks the manager as having something new, so the update that follows is let
        // through even at an unchanged scale.
        manager.Add(this);
        manager.Get<LevelDetailBase>()?.OnUpdateLod();
    }

    protected override void OnDestroy() => Leave();

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Spwan, Return);
        AddAction(ObjectPoolItemActionType.DeSpwan, Leave);
    }

    private void Return()
    {
        // The manager may have been destroyed while this lay in the pool.
        m_tile_collide_manager.OrNull()?.Add(this);
        m_rect_dirty = true;
    }

    private void Leave() => m_tile_collide_manager?.Remove(this);

    private void Show(bool isShown)
    {
        // The object is touched only when the verdict changes.
        if (m_is_active != isShown)
            Object.SetActive(m_is_active = isShown);
    }
}
