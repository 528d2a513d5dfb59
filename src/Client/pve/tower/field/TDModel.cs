using static Client.SpriteAniBase.ENMU_SPRITE_STATE;

namespace Client;

/// <summary>How something of the tower defence looks while it is simulated: its side's colour, where it faces, and what it does.</summary>
public sealed class TDModel : Component
{
    /// <summary>Seen when it falls.</summary>
    public string m_fallEffect = "";

    /// <summary>A picture that points upwards, and is turned to where it flies.</summary>
    public SceneObject? m_missile;

    /// <summary>What a house looks like on the enemy's side, if it has a look of its own there.</summary>
    public Sprite? m_enemyLook;

    /// <summary>How far at most it is seen beside the place where it is, since a whole army may fight at one place.</summary>
    public float m_strays;

    private const float Ahead = 90;

    /// <summary>How far at most a figure is beside its place in the squad.</summary>
    private const float Disorder = 0.14f;

    private SpriteAniBase[] m_figures = [];
    private EcsEntity m_entity;
    private Vector3 m_lastPlace;

    private bool IsAlly => !m_entity.Has<CampComponent>() || m_entity.Get<CampComponent>().Camp == ETDCamp.MyCamp;

    /// <summary>Not every frame has a step of the simulation, so how far it has come since the last one tells nothing.</summary>
    private bool IsWalking => m_entity.Has<MoveToComponent>() && m_entity.Has<SpeedValueComponent>();

    public void Follow(EcsEntity entity)
    {
        (m_entity, m_lastPlace) = (entity, Object.LocalPosition);
        Wear(IsAlly);
    }

    /// <summary>Also for an army that the player holds and that is nobody yet.</summary>
    public void Wear(bool isAlly)
    {
        var colour = isAlly ? RS.blue : RS.red;
        m_figures = [.. Object.GetAllInChildren<SpriteAniBase>()];
        foreach (var figure in m_figures)
            figure.UpdateUnitColor(colour, 0);
        foreach (var sprite in Object.GetAllInChildren<MaskSprite>())
        {
            if (!isAlly && m_enemyLook != null)
                sprite.Get<SpriteRenderer>()!.Sprite = m_enemyLook;
            sprite.SetColor1(colour);
        }

        Face(isAlly ? Ahead : -Ahead);
    }

    public void Fall() => FigureEffects.Play(m_fallEffect, Object.Position, 0);

    protected override void OnCreate()
    {
        if (m_strays == 0)
            return;

        var aside = Within(m_strays);
        foreach (var part in Object.Children)
            part.LocalPosition += aside + Within(Disorder);

        static Vector3 Within(float reach) => new(Dice.Range(-reach, reach), 0, Dice.Range(-reach, reach));
    }

    protected override void OnLateUpdate()
    {
        if (m_entity.IsNull)
            return;

        var step = Object.LocalPosition - m_lastPlace;
        m_lastPlace = Object.LocalPosition;
        var isStriking = m_entity.Has<AttackTargetComponent>();
        if (isStriking)
            FaceTo(TargetPlace() - Object.LocalPosition);
        else
            FaceTo(step);
        var state = isStriking ? FIGHT : IsWalking ? MOVE : IDLE;
        foreach (var figure in m_figures)
        {
            // Each begins with another frame, so that they do not move in step.
            if (figure.CurState != state)
                figure.SetState(state, Dice.Range(0, figure.GetFrameCount(state)), loop: true);
        }
    }

    private Vector3 TargetPlace()
    {
        var target = new EcsEntity(m_entity.World, m_entity.Get<AttackTargetComponent>().TargetId);
        return target.Get<PosValueComponent>().Pos is var pos ? new Vector3(pos.X, 0, pos.Y) : default;
    }

    private void FaceTo(Vector3 way)
    {
        if (way != Vector3.Zero)
            Face(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
    }

    private void Face(float angle)
    {
        m_missile?.LocalAngles = m_missile.LocalAngles with { Z = -angle };
        foreach (var figure in m_figures)
            figure.SetDirection(angle);
    }
}
