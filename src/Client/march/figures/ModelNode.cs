using static Client.SpriteAniBase;

namespace Client;

/// <summary>A figure that is a solid model. Its clips are named after its object: "_move", "_attack" and "_die".</summary>
public sealed class ModelNode : TroopNode
{
    private const float TurnDegreesPerSecond = 90;

    /// <summary>Where it carries the object that is bound to it.</summary>
    public SceneObject? m_bindObjPos;
    public string m_skillParticleName = "";
    public SceneObject? m_skillParticleDummy;

    private SceneObject? m_bindObj;
    private Handle m_skillParticle;
    private bool m_isCasting, m_isRotating;

    /// <summary>Its place and its yaw in the world while it is away from its anchor, whose child it stays.</summary>
    private (Vector3 Position, float Yaw) m_pose;

    private Animation? Clips => Get<Animation>();

    public override void InitDummy(TroopNodeDummy dummy)
    {
        base.InitDummy(dummy);
        m_isRotating = false;
    }

    public override void ChangeMoveState(MOVE_STATE state, bool isMoveAtk = false)
    {
        if (MoveState == MOVE_STATE.UNBOUND || state == MOVE_STATE.NUMBER)
            return;

        if (MoveState == MOVE_STATE.STATIC)
            m_pose = (Object.Position, Object.Angles.Y);
        if (state == MOVE_STATE.CHASE && m_dummy == null)
            Log.Error("UnitNoTex: chase dummy is null");
        (MoveState, m_isRotating) = (state, state == MOVE_STATE.CHASE);
        if (state == MOVE_STATE.STATIC && m_dummy != null)
            (Object.LocalPosition, Object.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        SetSpriteState(state == MOVE_STATE.CHASE ? ENMU_SPRITE_STATE.MOVE : m_cur_sprite_logical_state);
    }

    public void PutOnAnchor()
    {
        if (m_dummy != null)
            Object.Position = m_pose.Position = m_dummy.Object.Position;
    }

    /// <summary>It has a clip for walking only, and its skill is not interrupted.</summary>
    public void SetSpriteState(ENMU_SPRITE_STATE state)
    {
        if (Clips is not { } clips || m_isCasting)
            return;

        if (state != ENMU_SPRITE_STATE.MOVE)
            clips.Stop();
        else if (!clips.IsPlaying)
            clips.Play($"{Object.Name}_move");
    }

    public void SetBindGameObject(SceneObject? bound)
    {
        m_bindObj = bound;
        SyncBindObjPos(isForced: true);
    }

    public void SyncBindObjPos(bool isForced)
    {
        if ((isForced || m_isCasting) && m_bindObj.Exists() && m_bindObjPos.Exists())
            m_bindObj.Position = m_bindObjPos.Position;
    }

    /// <summary>The clip must end with the event <see cref="SkillAniEnd"/>.</summary>
    public void PlaySkillAni() => m_isCasting = Clips?.Play($"{Object.Name}_attack", fromSeconds: 0) == true;

    public void SkillAniEnd()
    {
        SyncBindObjPos(isForced: true);
        m_isCasting = false;
        Clips?.Stop();
        SetSpriteState(m_cur_sprite_logical_state);
    }

    public void TriggerSkillEffect()
    {
        ClearSkillEffect();
        if (m_skillParticleDummy.Exists())
            FigureEffects.Attach(m_skillParticleName, m_skillParticleDummy, effect => m_skillParticle = new Handle(effect));
    }

    public void ClearSkillEffect() => CoreUtils.assetService?.Destroy(m_skillParticle.As<SceneObject>());

    /// <summary>A model has one effect only, that of its skill.</summary>
    public override void SetLevelupEffect(string effect) => base.SetLevelupEffect(m_skillParticleName);

    public override void PlayDeadParticle() => Clips?.Play($"{Object.Name}_die", fromSeconds: 0);

    public override void UpdateLod()
    {
        Object.LocalScale = new Vector3(LevelDetailScalerManager.instance?.unitModelScale ?? 1);
        SyncBindObjPos(isForced: true);
    }

    /// <summary>Its death begins in its ordinary pose, so that is how one that has died comes back.</summary>
    protected override void OnEnable()
    {
        Clips?.Stop();
        Clips?.Sample($"{Object.Name}_die", 0);
        base.OnEnable();
    }

    protected override void OnSpawnAction()
    {
        (m_bindObj, m_isCasting, m_isRotating, MoveState) = (null, false, false, MOVE_STATE.STATIC);
        base.OnSpawnAction();
    }

    protected override void OnLateUpdate()
    {
        if (MoveState == MOVE_STATE.CHASE && m_dummy != null)
            Chase(m_dummy.Object, Time.UnscaledDelta);
        if (MoveState != MOVE_STATE.STATIC)
            (Object.Position, Object.Angles) = (m_pose.Position, m_euler with { Y = m_pose.Yaw });
        SyncBindObjPos(isForced: false);
    }

    private void Chase(SceneObject anchor, float seconds)
    {
        var (angle, turn) = (GetAngle180(Common.DegreeToVector2(m_pose.Yaw), anchor.Forward.XZ()), TurnDegreesPerSecond * seconds);
        m_isRotating &= turn <= MathF.Abs(angle);
        m_pose.Yaw += Math.Clamp(angle, -turn, turn);
        if (m_pose.Position != anchor.Position)
            m_pose.Position = Vectors.MoveTowards(m_pose.Position, anchor.Position, ChaseSpeed * seconds);
        else if (!m_isRotating)
            ChangeMoveState(MOVE_STATE.STATIC);
    }
}
