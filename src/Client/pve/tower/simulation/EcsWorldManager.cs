namespace Client;

/// <summary>Owns the simulated world of the battle that is under way.</summary>
public sealed class EcsWorldManager : MonoSingleton<EcsWorldManager>
{
    private EcsWorld? m_world;
    private EcsSystem[] m_systems = [];

    public void CreateWorld()
    {
        m_world = new EcsWorld();
        var shared = new TDSharedData();
        m_systems =
        [
            new HealthSystem(m_world, shared), new MoveToSystem(m_world, shared), new AISeekSystem(m_world, shared),
            new AIAttackSystem(m_world, shared), new BulletMoveToSystem(m_world, shared),
        ];
    }

    /// <summary>One step.</summary>
    public void UpdateWorld()
    {
        foreach (var system in m_systems)
            system.Run();
    }

    public void DestroyWorld() => (m_world, m_systems) = (null, []);

    /// <returns>The entity's id; −1 without a battle.</returns>
    public long AddEntity(out EcsEntity e)
    {
        e = m_world?.NewEntity() ?? EcsEntity.Null;
        return e.Id;
    }

    public EcsEntity GetEntity(long id) => m_world != null && (ulong)id < (ulong)m_world.Count ? new EcsEntity(m_world, (int)id) : EcsEntity.Null;

    /// <summary>False, without a value, for an unknown entity and for one that lacks the component.</summary>
    public bool TryGetEntityComponent<T>(long id, out T? component) where T : struct => TryGetEntityComponent(GetEntity(id), out component);

    /// <inheritdoc cref="TryGetEntityComponent{T}(long, out T?)"/>
    public static bool TryGetEntityComponent<T>(EcsEntity e, out T? component) where T : struct
    {
        component = e.Has<T>() ? e.Get<T>() : null;
        return component.HasValue;
    }

    protected override void Clear() => DestroyWorld();
}
