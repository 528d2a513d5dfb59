/*
 * Passes component calls on to its world under its id. Null has no world: Has answers false for
 * it, but Get, Set and Remove need a real entity.
 */
namespace Client;

/// <summary>One entity of a world, or none.</summary>
public readonly record struct EcsEntity(EcsWorld? World, int Id)
{
    public static readonly EcsEntity Null = new(null, -1);

    public bool IsNull => World == null;

    public bool Has<T>() where T : struct => World?.Has<T>(Id) == true;

    /// <inheritdoc cref="EcsWorld.Get{T}"/>
    public ref T Get<T>() where T : struct => ref World!.Get<T>(Id);

    /// <summary>
    /// Writes through the reference from Get, so a missing component is added.
    /// </summary>
    public void Set<T>(T component) where T : struct => Get<T>() = component;

    public void Remove<T>() where T : struct => World!.Remove<T>(Id);
}
