/*
 * Walks each unit that has a goal, a speed and no target one step, and drops the goal on arrival.
 * It runs before AISeekSystem, so it follows goals from earlier steps. Bullets stay out because
 * they carry a target.
 */
namespace Client;

/// <summary>Units walk while they have nobody to strike.</summary>
public sealed class MoveToSystem : EcsSystem
{
    private readonly EcsFilter m_walkers;

    public MoveToSystem(EcsWorld world, TDSharedData shared) : base(world, shared) =>
        m_walkers = WithBut<MoveToComponent, PosValueComponent, SpeedValueComponent, AttackTargetComponent>();

    public override void Run()
    {
        foreach (var id in m_walkers.Pass())
        {
            var (to, speed) = (World.Get<MoveToComponent>(id).ToPos, World.Get<SpeedValueComponent>(id).Speed);
            if (TDUtils.Walk(ref World.Get<PosValueComponent>(id).Pos, to, speed))
                World.Remove<MoveToComponent>(id);
        }
    }
}
