using static Client.SpriteAniBase;

namespace Client;

// How a figure follows its anchor.
public sealed partial class SpriteNode
{
    private const float TurnDegreesPerSecond = 360;

    /// <summary>From this far behind, it catches up within a second.</summary>
    private const float FarBehind = 12;

    /// <summary>Within so many steps of its anchor, a curve turns into a straight line.</summary>
    private const float NearSteps = 8;

    private static bool s_isPutDebugLog;

    public float m_rotation_scale = 1;

    /// <summary>How sharply it can turn on a curve, in degrees a second.</summary>
    public float m_chase_rot_speed = 20;

    private CHASE_MODE m_chase_mode = CHASE_MODE.ORIGIN_SPRITE;
    private Vector2 m_current_unit_direction, m_current_sprite_direction;
    private bool m_isMoveAtk, m_waitStatic, m_isRotating;

    /// <summary>Where it stood when it was let go. Its next step starts there, wherever its formation has been put meanwhile.</summary>
    private Vector3? m_releasedAt;

    /// <summary>In these states the anchor of a figure without a carrier turns without a word.</summary>
    private bool IsKeptUpright =>
        MoveState == MOVE_STATE.STATIC && m_cur_sprite_logical_state is ENMU_SPRITE_STATE.FIGHT or ENMU_SPRITE_STATE.FIREFIGHTING;

    public override void InitDummy(TroopNodeDummy dummy)
    {
        base.InitDummy(dummy);
        m_releasedAt = null;
    }

    public override void SetMoveSpeedForce(float speed) => ChaseSpeed = speed;

    public override void SetChaseMode(CHASE_MODE mode) => m_chase_mode = mode;

    public override void ChangeMoveState(MOVE_STATE state, bool isMoveAtk = false)
    {
        if (MoveState == MOVE_STATE.UNBOUND)
            return;

        switch (state)
        {
            case MOVE_STATE.UNBOUND:
                MoveState = state;
                if (m_dummy is { IsRunning: true })
                    Object.SetParent(null, keepWorld: true);
                SetSpriteState(m_cur_sprite_logical_state);
                break;
            case MOVE_STATE.CHASE:
                (MoveState, m_isMoveAtk) = (state, isMoveAtk);
                if (m_dummy is { IsRunning: true })
                    m_releasedAt ??= Object.Position;
                SetSpriteState(ENMU_SPRITE_STATE.MOVE);
                m_isRotating |= m_chase_mode == CHASE_MODE.ORIGIN_SPRITE;
                break;
            case MOVE_STATE.STATIC:
                Stand();
                break;
            default:
                if (m_waitStatic)
                {
                    m_isMoveAtk = false;
                    Stand();
                }

                break;
        }

        Wake();
    }

    private static Vector2 Turned(Vector2 from, Vector2 to, float mostDegrees) => from == Vector2.Zero
        ? to
        : TroopHelp.Rotated(from, -Math.Clamp(GetAngle180(from, to), -mostDegrees, mostDegrees));

    private void ResetMove()
    {
        (MoveState, m_chase_mode, ChaseSpeed) = (MOVE_STATE.STATIC, CHASE_MODE.ORIGIN_SPRITE, 1);
        (m_isMoveAtk, m_waitStatic, m_isRotating, m_releasedAt) = (false, false, false, null);
        m_cur_sprite_logical_state = ENMU_SPRITE_STATE.MOVE;
    }

    /// <summary>In a fight on the move it rides on its anchor and goes on walking, until it is told to stand.</summary>
    private void Stand()
    {
        if (m_dummy == null)
            return;

        InitDummy(m_dummy);
        Face(m_current_unit_direction = m_dummy.Object.Forward.XZ());
        m_waitStatic = m_isMoveAtk;
        MoveState = m_isMoveAtk ? MOVE_STATE.CHASE : MOVE_STATE.STATIC;
        SetSpriteState(m_isMoveAtk ? ENMU_SPRITE_STATE.MOVE : m_cur_sprite_logical_state);
    }

    private void Face(Vector2 direction) => sprite.SetDirection(GetAngle180(Vector2.UnitY, m_current_sprite_direction = direction));

    private void StepMove(float seconds)
    {
        if (IsKeptUpright)
            Object.Angles = m_euler;
        if (!m_isRotating && MoveState != MOVE_STATE.CHASE)
            return;

        if (m_dummy?.Object is not { } anchor)
        {
            if (!s_isPutDebugLog)
                Log.Error($"{(m_isRotating ? "ChaseModeOriginSpriteDir" : "ChaseModeOriginSprite")} 1 {Object.Name}");
            s_isPutDebugLog = true;
            return;
        }

        if (m_isRotating)
        {
            var (goal, turn) = (anchor.Forward.XZ(), TurnDegreesPerSecond * seconds);
            m_isRotating = turn <= MathF.Abs(GetAngle180(m_current_sprite_direction, goal));
            Face(Turned(m_current_sprite_direction, goal, turn * m_rotation_scale));
        }

        if (MoveState == MOVE_STATE.CHASE)
            Chase(anchor, seconds);
    }

    /// <summary>It reckons from its anchor: far from the map's origin, a short step is lost in the rounding of world positions.</summary>
    private void Chase(SceneObject anchor, float seconds)
    {
        Object.SetParent(anchor, keepWorld: true);
        var way = m_releasedAt is { } start ? anchor.Position - start : -Vector3.TransformNormal(Object.LocalPosition, anchor.LocalToWorld);
        if (m_releasedAt != null)
            (Object.Angles, m_releasedAt) = (m_euler, null);

        if (way == Vector3.Zero || (m_chase_mode == CHASE_MODE.ORIGIN_SPRITE ? StraightStep(way, seconds) : CurvedStep(way, seconds))
            is not { } step)
            Stand();
        else
            Object.LocalPosition = anchor.InverseTransformDirection(step - way) / anchor.WorldScale;
    }

    private Vector3 StraightStep(Vector3 way, float seconds)
    {
        var distance = way.Length();
        if (distance > FarBehind)
            ChaseSpeed = MathF.Max(ChaseSpeed, distance);
        return way * MathF.Min(ChaseSpeed * seconds / distance, 1);
    }

    /// <returns>Null when it has arrived.</returns>
    private Vector3? CurvedStep(Vector3 way, float seconds)
    {
        var (distance, length, turn) = (way.Length(), ChaseSpeed * seconds, m_chase_rot_speed * seconds);
        if (length <= 0 || length >= distance)
            return null;

        var (straight, isNear) = (way.XZ().Normalized(), distance <= length * NearSteps);
        var facing = isNear && Object.GetInParents<Troop>() is { State: ENMU_FORMATION_STATE.MOVE } troop
            ? troop.Object.Forward.XZ()
            : straight;
        m_current_unit_direction = isNear ? straight : Turned(m_current_unit_direction, straight, turn);
        Face(Turned(m_current_sprite_direction, facing, turn));
        return new Vector3(m_current_unit_direction.X, 0, m_current_unit_direction.Y) * length;
    }
}
