/*
 * Pins down which life cycle hooks run, in what order and when. Watch puts a Probe on an object,
 * each probe writes its hooks into the shared journal, and Expect compares the journal with a line
 * of "name.hook" entries and empties it. Adding a component to an active object runs create and
 * enable at once, while start, update and late wait for a Step. That is why some tests step once
 * and clear the journal before the part that matters.
 */
namespace Engine.Tests;

public sealed class LifeCycleTests : EngineTest
{
    private readonly List<string> _journal = [];

    [Fact]
    public void A_tree_is_created_parents_first_when_it_stands_and_inactive_parts_at_their_first_activation()
    {
        // A dormant tree holds back its hooks and cannot be found until Wake. The child is watched
        // before the root, to show that the order follows the tree and not the order of adding.
        var root = SceneObject.CreateDormant("root");
        var hidden = new SceneObject("hidden", root) { Active = false };
        Watch(hidden);
        Watch(new SceneObject("child", root));
        Watch(root);
        Assert.Null(Scene.Find("child"));
        Expect("");

        root.Wake();
        Expect("root.create child.create root.enable child.enable");
        Step();
        Expect("root.start child.start root.update child.update root.late child.late");
        // Create was held back for the inactive part and now runs inside the setter, without a
        // Step.
        hidden.Active = true;
        Expect("hidden.create hidden.enable");
    }

    [Fact]
    public void Enabling_follows_the_component_and_all_parents_and_start_comes_once()
    {
        var parent = new SceneObject("parent");
        var probe = Watch(new SceneObject("a", parent));
        Step();
        _journal.Clear();

        // Only the first of these three lines changes whether the probe is effectively enabled:
        // when the parent returns, the component itself is off. Hence a single disable and no
        // update.
        parent.Active = false;
        probe.Enabled = false;
        parent.Active = true;
        Step();
        Expect("a.disable");
        probe.Enabled = true;
        parent.Active = false;
        parent.Active = true;
        Step();
        Expect("a.enable a.disable a.enable a.update a.late");
    }

    [Fact]
    public void An_object_that_hides_itself_when_created_is_never_enabled()
    {
        var node = new SceneObject("a");
        // The action is set before Add, since Add itself runs create. Enable must then see that
        // the object has become inactive.
        node.Add(new Probe("a", _journal) { On = { ["create"] = () => node.Active = false } });
        Step();
        Expect("a.create");
    }

    [Fact]
    public void A_destroyed_object_is_missing_at_once_and_its_hooks_end_with_the_frame()
    {
        var parent = new SceneObject("parent");
        var killer = Watch(new SceneObject("killer"));
        var victim = Watch(new SceneObject("victim", new SceneObject("branch", parent)));
        // Never activated, so never created, and it must get no destroy hook either.
        Watch(new SceneObject("never", victim.Object) { Active = false });
        Step();
        _journal.Clear();

        killer.On["update"] = () =>
        {
            parent.Find("branch")!.Destroy();
            // The victim is already going with its branch; destroying it twice must still give one
            // disable and one destroy.
            victim.Object.Destroy();
            Assert.True(victim.IsMissing());
            Assert.Equal(0, parent.ChildCount);
            Assert.Null(Scene.FindComponents<Probe>().Find(probe => probe != killer));
            // The name is free at once: the lookup returns the new branch, not the one that is
            // waiting for the end of the frame.
            Assert.Same(new SceneObject("branch", parent), parent.Find("branch"));
        };
        Step();
        // The victim would have updated after the killer in this frame, but gets only its two
        // closing hooks, after the late updates.
        Expect("killer.update killer.late victim.disable victim.destroy");
    }

    [Fact]
    public void Destroying_at_once_runs_the_hooks_inside_the_call_and_never_again()
    {
        var probe = Watch(new SceneObject("a"));
        probe.Destroy();
        Assert.Null(probe.Object.Get<Probe>());
        // Destroy has only marked the probe; DestroyNow runs the waiting hooks inside the call,
        // and the object's own end must not repeat them.
        probe.DestroyNow();
        Expect("a.create a.enable a.disable a.destroy");
        probe.Object.Destroy();
        Step();
        Expect("");
    }

    [Fact]
    public void What_is_put_under_a_destroyed_parent_goes_too()
    {
        var parent = new SceneObject("parent");
        var late = Watch(new SceneObject("late"));
        parent.Destroy();
        // The parent is marked but not yet gone, so what joins it now has to share its fate.
        late.Object.SetParent(parent);
        Step();
        Expect("late.create late.enable late.disable late.destroy");
        Assert.Empty(Scene.Roots);
    }

    [Fact]
    public void A_throwing_hook_stops_no_other_and_runs_again()
    {
        Watch(new SceneObject("a")).On["update"] = () => throw new InvalidOperationException();
        Watch(new SceneObject("b"));
        Step(2);
        Assert.Equal(2, TakeExceptions().Length);
        Assert.Equal(2, _journal.Count(entry => entry == "b.update"));
    }

    [Fact]
    public void Updates_follow_the_settable_order_and_then_age()
    {
        var probes = "abc".Select(name => Watch(new SceneObject($"{name}"))).ToList();
        Step();
        _journal.Clear();
        // A lower number goes first, in late updates as well; a and b share the same order and
        // keep their age.
        probes[2].UpdateOrder = -1;
        Step();
        Expect("c.update a.update b.update c.late a.late b.late");
    }

    [Fact]
    public void A_parked_object_is_missing_and_its_handles_and_timers_stay_so_after_reuse()
    {
        var pool = new SceneObject("pool");
        var unit = new SceneObject("unit");
        var part = Watch(new SceneObject("part", unit));
        var handle = new Handle(part);
        // The delay belongs to this use of the unit. The Step(1) after Unpark passes 0.5 seconds,
        // yet the unit must survive.
        unit.DestroyAfter(0.5);
        Step();
        _journal.Clear();

        unit.Park(pool);
        Step();
        Assert.True(part.IsMissing() && unit.Active);
        Assert.Null(Scene.Find("part"));
        Assert.Equal(SceneObject.ParkingPlace, unit.Position);

        unit.Unpark();
        Clock.Step(1);
        // Parking and unparking raise neither disable nor enable, and no update came while parked.
        Expect("part.update part.late");
        Assert.True(part.Exists() && handle.IsMissing);

        unit.Park(pool);
        // A parked object still belongs to its pool and is destroyed with it.
        pool.DestroyNow();
        Expect("part.disable part.destroy");
    }

    [Fact]
    public void Quitting_takes_the_focus_first()
    {
        Watch(new SceneObject("a"));
        _journal.Clear();
        GameLoop.Shutdown();
        Expect("a.focus=False a.quit a.disable a.destroy");
    }

    /// <summary>
    /// A step is 0.02 seconds, so 0.06 holds three and 0.01 none. Ten seconds would hold 500, but
    /// five is the limit, and the empty second frame must not catch up on the rest.
    /// </summary>
    [Theory]
    [InlineData(0.01, 0)]
    [InlineData(0.06, 3)]
    [InlineData(10, 5)]
    public void Fixed_steps_come_fifty_a_second_and_at_most_five_a_frame(double frame, int expected)
    {
        var counter = new SceneObject("a").Add<FixedCounter>();
        Clock.Step(frame);
        Clock.Step(0);
        Assert.Equal(expected, counter.Steps);
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        var counter = new SceneObject("a").Add<FixedCounter>();
        counter.Repeat(() => { }, 0, 0);
        Timer.Start(0, () => { }, _ => { }, looped: true);
        Step(10);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(10);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private Probe Watch(SceneObject node) => node.Add(new Probe(node.Name, _journal));

    /// <summary>
    /// Emptying the journal makes each call check only what has happened since the last one.
    /// </summary>
    private void Expect(string hooks)
    {
        Assert.Equal(hooks, string.Join(' ', _journal));
        _journal.Clear();
    }

    private sealed class FixedCounter : Component
    {
        public int Steps { get; private set; }

        protected internal override void OnFixedUpdate() => Steps++;
    }
}
