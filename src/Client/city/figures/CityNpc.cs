/*
 * Shows one figure in a city and moves it in a straight line between two points. Init binds a unit
 * to the figure; SetState, usually reached through the static SetNpcStatus, then places and turns
 * it, times the step, and picks the load icon and the sprite state. OnUpdate moves it along until
 * the step's time is cleared, which the state machines poll through IsStop before they give the
 * next order. FadeOut, Remove and a despawn all end in ReleaseUnit, which lets go of the unit.
 */
using static Client.SpriteAniBase;

namespace Client;

/// <summary>
/// One figure of a city. Told a status, it takes one straight step or stands and works; where to go is its machine's business. Points are
/// the world's x and z.
/// </summary>
public sealed class CityNpc : ObjectPoolItemLogic
{
    public const string Template = "citizen";

    /// <summary>The two ends of a patrol's beat.</summary>
    public readonly List<Vector2> WorldPaths = new(2);

    /// <summary>At its feet; the unit rides on it.</summary>
    public TroopNodeDummy? m_unit_dummy;

    /// <summary>By <see cref="ENMU_CARRY_RESOURCE_TYPE"/>.</summary>
    public SceneObject[] m_resource_icon = [];
    public float carry_resoruce_forward_offset = 0.025f, carry_resoruce_up_offset = 0.063f;
    public SceneObject? m_footprint_gameobject;

    private const string BuildParticle = "build_3010", FireParticle = "build_3012", FigureLayer = "CityBuildSprite";
    private const int BuildFrame = 2, FireFrame = 3;
    private const float FadeOutSeconds = 0.35f;

    /// <summary>Forward and up, while it carries away from the viewer.</summary>
    private static readonly Vector2 s_offsetFromBehind = new(0.065f, 0.01f);
    private static readonly Vector3 s_iconAngles = new(45, 0, 0);

    private Vector2 m_start_pos, m_target_pos;
    /// <summary>
    /// Seconds walked so far and seconds the whole step takes; a time of zero marks the step as
    /// finished.
    /// </summary>
    private float m_move_timer, m_move_time, m_move_speed = 1;
    private bool m_has_footprints = true;
    private TroopNode? m_unit;
    private SceneObject? m_shownIcon;

    /// <summary>
    /// The values up to HIDE are cast to ENMU_SPRITE_STATE by number, so their order must agree
    /// with that enum.
    /// </summary>
    public enum ENUM_CITY_NPC_STATUS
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
        DEAD,
        NUMBER,
    }

    /// <summary>
    /// The number is the index into m_resource_icon, so the icons must be in this order. NONE is 5
    /// and shows nothing as long as the array holds at most five icons.
    /// </summary>
    public enum ENMU_CARRY_RESOURCE_TYPE
    {
        FOOD,
        WOOD,
        STONE,
        GOLD,
        BUCKET,
        NONE,
        NUM,
    }

    public ENUM_CITY_NPC_STATUS m_state { get; private set; }

    public SpriteAniBase? m_animation_base { get; private set; }

    public Vector2 GroundPoint => Object.Position.XZ();

    private bool IsMoving => m_state is ENUM_CITY_NPC_STATUS.MOVE or ENUM_CITY_NPC_STATUS.RUN or ENUM_CITY_NPC_STATUS.CARRY;

    public static void InitCityNPC(CityNpc? figure, SceneObject? unit, Color color) => figure.OrNull()?.Init(unit, color);

    public static void SetCityNpcShowFootprint(CityNpc? figure, bool isShown) => figure.OrNull()?.SetUnitFootprintsActive(isShown);

    /// <summary>
    /// The default speed of 0 suits only statuses that stand still; for a moving one SetState warns
    /// and uses 1.
    /// </summary>
    public static void SetNpcStatus(CityNpc? figure, ENUM_CITY_NPC_STATUS status, Vector2 current, Vector2 target, float speed = 0,
        ENMU_CARRY_RESOURCE_TYPE carried = ENMU_CARRY_RESOURCE_TYPE.NONE) =>
            figure.OrNull()?.SetState(status, current, target, speed, carried);

    public static void ResetNpcPosition(CityNpc? figure) => figure.OrNull()?.ResetPos();

    /// <summary>
    /// DEAD and NUMBER lie beyond HIDE and fall back to IDLE.
    /// </summary>
    public static ENMU_SPRITE_STATE GetUnitSpriteState(ENUM_CITY_NPC_STATUS status) =>
        status <= ENUM_CITY_NPC_STATUS.HIDE ? (ENMU_SPRITE_STATE)status : ENMU_SPRITE_STATE.IDLE;

    /// <summary>
    /// Also true right after an order to walk to the spot where the figure stands, since a way of
    /// length 0 takes 0 seconds.
    /// </summary>
    public bool IsStop() => m_move_time <= 0;

    /// <summary>
    /// All or nothing: if the object, either component or the dummy is missing, the first one found
    /// missing is logged and the figure stays as it was.
    /// </summary>
    public void Init(SceneObject? unitObject, Color color)
    {
        var (unit, animation) = (unitObject?.Get<TroopNode>(), unitObject?.Get<SpriteAniBase>());
        if (unit == null || animation == null || m_unit_dummy == null)
        {
            var missing = unitObject == null ? "gameObject" : unit == null ? "TroopNode"
                : animation == null ? "SpriteAniBase" : "TroopNodeDummy";
            Log.Error($"CityNpc Init {missing} Null");
            return;
        }

        (m_unit, m_animation_base, unit.NodeType) = (unit, animation, 0);
        m_unit_dummy.Bind(unit);
        (unit as SpriteNode)?.UpdateLod();
        // Has the animation call back to place the load icon, until ReleaseUnit unhooks it.
        animation.ChangeSpriteArraysDelegate = AnimChangeSpriteArrays;
        animation.FadeIn(isCitizen: true, color);
        animation.SetSpriteSortingLayers(FigureLayer, 0);
        SetResSortingOrder(FigureLayer, 0);
        SetUnitState(ENUM_CITY_NPC_STATUS.IDLE);
    }

    /// <summary>
    /// The wish is kept in m_has_footprints while a footprint object is set, so SetState can apply
    /// it again when the figure starts or stops moving.
    /// </summary>
    public void SetUnitFootprintsActive(bool isShown) => m_footprint_gameobject?.SetActive((m_has_footprints = isShown) && IsMoving);

    /// <summary>It faces the target whatever it does, and walks there if the status is one of moving.</summary>
    public void SetState(ENUM_CITY_NPC_STATUS status, Vector2 current, Vector2 target, float speed, ENMU_CARRY_RESOURCE_TYPE carried)
    {
        (m_state, m_start_pos, m_target_pos) = (status, current, target);
        PutAt(current);
        // The angle is measured from the z axis: a way of (0, 1) gives 0 degrees and (1, 0) gives
        // 90. With no way to go, the figure keeps the direction it had.
        if (target - current is var way && way != Vector2.Zero)
            Object.Angles = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)), 0);
        if (IsMoving)
        {
            // Dividing by a speed of 0 would give a step that never ends, so 1 stands in for it.
            if (speed == 0)
                Log.Warning("Square : invalid move_speed");
            m_move_speed = speed == 0 ? 1 : speed;
            (m_move_timer, m_move_time) = (0, way.Length() / m_move_speed);
        }

        ShowIcon(carried);
        SetUnitFootprintsActive(m_has_footprints);
        // Must stay last, because DEAD destroys the object in here.
        SetUnitState(status);
    }

    /// <summary>Goes on to its target from wherever it has been put.</summary>
    public void ResetPos()
    {
        (m_start_pos, m_move_timer) = (GroundPoint, 0);
        // The speed of the last walk still holds: 0.3 units left at 0.15 take 2 seconds. A figure
        // that is not moving gets 0 and so counts as stopped.
        m_move_time = IsMoving ? Vector2.Distance(m_start_pos, m_target_pos) / m_move_speed : 0;
        m_unit?.ChangeMoveState(TroopNode.MOVE_STATE.STATIC);
    }

    /// <summary>
    /// Without an animation, or if it does not start to fade, the figure goes at once.
    /// </summary>
    public void FadeOut()
    {
        if (m_animation_base?.Fadeout() != true)
        {
            Remove();
            return;
        }

        // Detached, so that it finishes fading where it stands even if its parent moves or goes
        // away meanwhile.
        Object.SetParent(null, keepWorld: true);
        Timer.Start(FadeOutSeconds, Remove, owner: Object);
    }

    /// <summary>Gives the unit back to its pool, and goes.</summary>
    public void Remove()
    {
        // Comes before the destruction, while the dummy that holds the unit is still there.
        ReleaseUnit();
        CoreUtils.assetService.Destroy(Object);
    }

    public void SetResSortingOrder(string layer, int order)
    {
        // Icons without a SpriteRenderer are passed over.
        foreach (var icon in m_resource_icon.Select(icon => icon.Get<SpriteRenderer>()).OfType<SpriteRenderer>())
            (icon.SortingLayer, icon.SortingOrder) = (layer, order);
    }

    /// <summary>
    /// Runs from ShowIcon and from the animation's callback, since the offset depends on sprite
    /// state and direction. The offset's X becomes local z and its Y becomes local y.
    /// </summary>
    public void AnimChangeSpriteArrays()
    {
        var offset = m_animation_base is { CurState: ENMU_SPRITE_STATE.CARRY, CurDirection: 0 }
            ? s_offsetFromBehind
            : new Vector2(carry_resoruce_forward_offset, carry_resoruce_up_offset);
        m_shownIcon?.LocalPosition = new Vector3(0, offset.Y, offset.X);
    }

    protected override void OnUpdate()
    {
        if (!IsMoving || IsStop())
            return;

        // IsStop has ruled out a time of zero. With a time of 2 seconds, a timer of 0.5 gives a
        // share of 0.25; from 1 on the target itself is used, so a long frame cannot overshoot.
        var share = m_move_timer / m_move_time;
        PutAt(share >= 1 ? m_target_pos : m_start_pos + ((m_target_pos - m_start_pos) * share));
        (m_move_time, m_move_timer) = (share >= 1 ? 0 : m_move_time, m_move_timer + Time.Delta);
    }

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Spwan, () => Enabled = true);
        // Unlike Remove, this does not destroy the object, which can be spawned again.
        AddAction(ObjectPoolItemActionType.DeSpwan, () =>
        {
            ReleaseUnit();
            Enabled = false;
        });
    }

    /// <summary>The unit does not chase its anchor, as a march's does: it rides on it, and so shows every status at once.</summary>
    private void SetUnitState(ENUM_CITY_NPC_STATUS status)
    {
        if (status == ENUM_CITY_NPC_STATUS.DEAD)
        {
            // Has to happen before Remove clears m_unit.
            if (m_unit is { IsRunning: true })
                m_unit.PlayDeadParticle();
            Remove();
            return;
        }

        // The number passed, 6 here and 7 for FIREFIGHTING, equals the sprite state that is set
        // below.
        if (status is ENUM_CITY_NPC_STATUS.BUILD)
            m_animation_base?.SetParticleParams(BuildParticle, (int)status, BuildFrame);
        if (status is ENUM_CITY_NPC_STATUS.FIREFIGHTING)
            m_animation_base?.SetParticleParams(FireParticle, (int)status, FireFrame);
        m_unit?.SetSpriteLoigicalState(GetUnitSpriteState(status));
        m_unit?.ChangeMoveState(TroopNode.MOVE_STATE.STATIC);
    }

    private void ShowIcon(ENMU_CARRY_RESOURCE_TYPE carried)
    {
        m_shownIcon = (int)carried < m_resource_icon.Length ? m_resource_icon[(int)carried] : null;
        foreach (var icon in m_resource_icon)
            icon.SetActive(icon == m_shownIcon);
        m_shownIcon?.Angles = s_iconAngles;
        AnimChangeSpriteArrays();
    }

    /// <summary>
    /// Keeps the height; the point's Y is the world's z.
    /// </summary>
    private void PutAt(Vector2 point) => Object.Position = new Vector3(point.X, Object.Position.Y, point.Y);

    private void ReleaseUnit()
    {
        // Unhooked while the reference is still held, so the animation no longer calls into this
        // figure once it is let go.
        m_animation_base?.ChangeSpriteArraysDelegate = null;
        (m_unit, m_animation_base) = (null, null);
        m_unit_dummy?.DestroyUnit();
    }
}
