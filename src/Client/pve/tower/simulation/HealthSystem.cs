namespace Client;

/// <summary>Takes what was done since the last step from the health, and marks the dead.</summary>
public sealed class HealthSystem : EcsSystem
{
    /// <summary>The steps after which the dead could be cleared away.</summary>
    internal const int StepsToDispose = 10;

    private readonly EcsFilter m_harmed;

    public HealthSystem(EcsWorld world, TDSharedData shared) : base(world, shared) =>
        m_harmed = With<HealthValueComponent, HarmValueComponent>();

    public override void Run()
    {
        foreach (var id in m_harmed.Pass())
        {
            ref var health = ref World.Get<HealthValueComponent>(id).HP;
            health = Math.Max(0, health - World.Get<HarmValueComponent>(id).Harm);
            World.Remove<HarmValueComponent>(id);
            if (health > 0)
                continue;

            World.Get<DeathComponent>(id).DisposeTick = Shared.Tick + StepsToDispose;
            World.Remove<MoveToComponent>(id);
            World.Remove<SeekTargetComponent>(id);
            World.Remove<AttackTargetComponent>(id);
        }
    }
}
