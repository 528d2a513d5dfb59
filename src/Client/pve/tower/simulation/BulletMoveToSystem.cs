/*
 * Flies each bullet one step towards its stored goal and, on arrival, adds its harm to the target.
 * It runs last in a step, so HealthSystem takes that harm off in the next.
 */
namespace Client;

/// <summary>Bullets fly to where their target was, and hit it wherever it is by then.</summary>
public sealed class BulletMoveToSystem : EcsSystem
{
    private readonly EcsFilter m_bullets;

    /// <summary>
    /// The last type is the one that must be absent: units with a goal and a target have health,
    /// bullets do not.
    /// </summary>
    public BulletMoveToSystem(EcsWorld world, TDSharedData shared) : base(world, shared) =>
        m_bullets = WithBut<MoveToComponent, PosValueComponent, AttackTargetComponent, HealthValueComponent>();

    public override void Run()
    {
        foreach (var id in m_bullets.Pass())
        {
            var (to, speed) = (World.Get<MoveToComponent>(id).ToPos, World.Get<SpeedValueComponent>(id).Speed);
            if (TDUtils.Walk(ref World.Get<PosValueComponent>(id).Pos, to, speed))
                Hit(id, World.Get<AttackTargetComponent>(id).TargetId);
        }
    }

    private void Hit(int id, int target)
    {
        // Distance is not tested again. If the target has died meanwhile, the harm is lost and the
        // bullet is spent all the same.
        if (World.Has<HealthValueComponent>(target) && World.Get<HealthValueComponent>(target).HP > 0)
            World.Get<HarmValueComponent>(target).Harm += World.Get<HarmValueComponent>(id).Harm;

        World.Get<DeathComponent>(id).DisposeTick = Shared.Tick + HealthSystem.StepsToDispose;
        // Taking the goal away drops the bullet from the filter, so it hits once. Its harm has to
        // be read before these removals.
        World.Remove<MoveToComponent>(id);
        World.Remove<HarmValueComponent>(id);
        World.Remove<SpeedValueComponent>(id);
        World.Remove<AttackTargetComponent>(id);
    }
}
