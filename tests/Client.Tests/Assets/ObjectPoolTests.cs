/*
 * Checks how pooled objects are parked, handed out again and finally destroyed. Most tests make an
 * object from a template, give it back through Service.Destroy and then read the count of the pool
 * or the state of the object. Time passes only when a test steps or runs the clock, so lifetimes
 * and the emptying of pools are checked without real waiting.
 */
namespace Client.Tests;

public sealed class ObjectPoolTests : AssetTest
{
    /// <summary>
    /// Asks the manager each time, so after ClearAllPool it does not hold on to a pool from before.
    /// </summary>
    private static ObjectPool Pool => ObjectPoolMgr.GetInstance().GetPool("Pooled");

    [Fact]
    public void An_object_given_back_rests_and_returns_with_its_actions()
    {
        var first = Make("Pooled");
        var (handle, item, moments) = (new Handle(first), first.Get<ObjectPoolItem>()!, new List<string>());
        // Each action notes its type and whether the object existed at that moment; the list later
        // proves the order around the callback.
        foreach (var type in Enum.GetValues<ObjectPoolItemActionType>())
            item.AddAction(type, () => moments.Add($"{type} {first.Exists()}"));
        first.SetParent(new SceneObject("army"));
        first.LocalScale = new Vector3(3);

        // A delayed and an immediate return overlap here, yet the object is parked once and
        // DeSpwan runs once.
        Service.Destroy(first, 5);
        Service.Destroy(first);

        Assert.Equal(1, Pool.avaliableCount);
        Assert.Equal("AddressAssetService", first.Parent!.Name);
        Assert.Equal((SceneObject.ParkingPlace, Vector3.One), (first.Position, first.LocalScale));
        // A parked object counts as missing although it is still active.
        Assert.True(first.IsMissing() && first.Active);

        Service.Instantiate("Pooled", again => moments.Add($"callback {again == first}"));
        Step();
        Assert.Equal(["DeSpwan True", "Spwan True", "callback True", "Complete True"], moments);
        // The handle was taken in the object's earlier life and stays missing, even though the
        // same object is in use again.
        Assert.True(handle.IsMissing);
    }

    [Fact]
    public void A_parked_object_that_others_destroyed_is_skipped()
    {
        var (first, second) = (Make("Pooled"), Make("Pooled"));
        Service.Destroy(first);
        Service.Destroy(second);
        // Destroyed behind the pool's back, so the pool may still hold it. The next request must
        // yield the first object, and the one after that a new object.
        second.Destroy();

        Assert.Same(first, Make("Pooled"));
        Assert.True(Make("Pooled").Exists());
    }

    [Fact]
    public void A_pool_takes_its_own_objects_only_also_after_it_was_cleared()
    {
        var made = Make("Pooled");
        // A foreign pool must leave the object alone, so it still exists afterwards.
        ObjectPoolMgr.GetInstance().GetPool("Other").DeSpawn(made, made.Get<ObjectPoolItem>()!, false);
        Assert.True(made.Exists());

        ObjectPoolMgr.GetInstance().ClearAllPool();
        Service.Destroy(made);
        Assert.Equal(1, Pool.avaliableCount);
    }

    [Fact]
    public void A_pool_is_emptied_a_minute_after_its_last_return_unless_it_has_spawned_since()
    {
        var (first, second) = (Make("Pooled"), Make("Pooled"));
        Service.Destroy(first);
        Service.Destroy(second);
        // Takes the object that was parked last, the second one, and leaves one. As this spawn
        // follows the last return, two minutes pass without the pool being emptied.
        Make("Pooled");
        Pass(120);
        Assert.Equal(1, Pool.avaliableCount);

        // This return starts the minute anew: after 59 seconds both are there, after 59 + 31 = 90
        // both are destroyed.
        Service.Destroy(second);
        Pass(59);
        Assert.Equal(2, Pool.avaliableCount);
        Pass(31);
        Assert.True(Pool.avaliableCount == 0 && first.IsDestroyed && second.IsDestroyed);
    }

    [Fact]
    public void An_effect_gives_itself_back_and_lives_as_long_the_next_time()
    {
        var spark = Make("Spark");
        // The spark is alive after 0.4 seconds and parked after 0.6. The second round proves that
        // a reused effect gets its full time again and not what was left of it.
        for (var round = 0; round < 2; round++)
        {
            Clock.Run(0.4);
            Assert.True(spark.Exists() && spark.ActiveInHierarchy);
            Clock.Run(0.2);
            Assert.True(spark.IsParked && !spark.Active);
            Assert.Same(spark, Make("Spark"));
        }
    }

    [Fact]
    public void Animators_rest_in_their_default_state()
    {
        var walker = Make("Walker");
        var (animator, leg) = (walker.Get<Animator>()!, walker.Find("leg")!);
        Step();
        Assert.Equal(1, leg.LocalPosition.X);

        Service.Destroy(walker);
        // The leg is already in the pose of the default state when the animator is off, so no
        // further step is needed to get it there.
        Assert.Equal((2, false), (leg.LocalPosition.X, animator.Enabled));

        Make("Walker");
        Assert.Equal(("Stand", true), (animator.CurrentState!.Name, animator.Enabled));
    }

    [Fact]
    public void The_warm_up_fills_pools_once_and_for_good()
    {
        Service.WarmupAllPoolItems();
        Service.WarmupAllPoolItems();
        // Far longer than the minute after which returned objects go, yet the three from the
        // warm-up remain. The second warm-up added none and logged nothing more.
        Pass(200);

        Assert.Equal(3, Pool.avaliableCount);
        Assert.Single(Logged, line => line.Contains("WarmupAllPoolItems complete"));
        Assert.Contains(Logged, line => line.Contains("Plain has instanceNum, but dont contain ObjectPoolItem"));
        Assert.True(Make("Pooled").Active);
        Assert.Equal(2, Pool.avaliableCount);
    }
}
