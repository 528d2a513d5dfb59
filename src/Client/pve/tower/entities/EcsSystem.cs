/*
 * Gives a rule its world, the shared data and helpers that build filters, while the subclass puts
 * its work in Run. The helpers turn component types into bits of one mask, so an entity matches
 * when it has the listed kinds and lacks TLacking.
 */
namespace Client;

/// <summary>One rule of the simulation, run once a step.</summary>
public abstract class EcsSystem(EcsWorld world, TDSharedData shared)
{
    protected EcsWorld World { get; } = world;

    protected TDSharedData Shared { get; } = shared;

    public abstract void Run();

    protected EcsFilter With<T1, T2>() where T1 : struct where T2 : struct => new(World, Bits<T1, T2>());

    protected EcsFilter With<T1, T2, T3>() where T1 : struct where T2 : struct where T3 : struct =>
        new(World, Bits<T1, T2>() | EcsWorld.BitOf<T3>());

    protected EcsFilter WithBut<T1, TLacking>() where T1 : struct where TLacking : struct =>
        new(World, EcsWorld.BitOf<T1>(), EcsWorld.BitOf<TLacking>());

    protected EcsFilter WithBut<T1, T2, T3, TLacking>() where T1 : struct where T2 : struct where T3 : struct where TLacking : struct =>
        new(World, Bits<T1, T2>() | EcsWorld.BitOf<T3>(), EcsWorld.BitOf<TLacking>());

    /// <summary>
    /// A kind is one bit, so combining loses nothing: kinds with the indexes 0 and 2 give 1 | 4 =
    /// 5.
    /// </summary>
    private static ulong Bits<T1, T2>() where T1 : struct where T2 : struct => EcsWorld.BitOf<T1>() | EcsWorld.BitOf<T2>();
}
