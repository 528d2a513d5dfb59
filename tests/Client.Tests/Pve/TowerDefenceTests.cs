/*
 * Runs the tower defence simulation step by step and reads health, position and components
 * straight from its entities. The constructor creates the world, Place turns a row of the army
 * table into an entity, and Run starts the ticking, after which further steps go through Step. Two
 * tests play the first stage with PlayFirstStage, and another reads the texts of a stage without
 * stepping at all.
 */
namespace Client.Tests;

/// <summary>The rules of the tower defence, with the armies of its table. One frame is one step.</summary>
public class TowerDefenceTests : ClientTest
{
    private const int Infantry = 1, Archers = 2, Castle = 3, Raiders = 4, Tower = 6;
    /// <summary>
    /// The health with which raiders and towers start; each blow or arrow in these tests takes 1
    /// from it.
    /// </summary>
    private const float Full = 10;

    /// <summary>
    /// The world has to exist before Place can add an entity to it.
    /// </summary>
    public TowerDefenceTests()
    {
        Boot();
        Facade.RegisterProxy(new TDBattleProxy());
        Simulation.CreateWorld();
    }

    private static EcsWorldManager Simulation => EcsWorldManager.Instance!;

    [Fact]
    public void Blows_of_one_step_add_up()
    {
        var raiders = Place(Raiders, 0.5f, isAlly: false);
        Place(Infantry, 0);
        Place(Infantry, 1);
        Run(steps: 3);

        // Both infantry strike in the same step: 10 - 2 = 8. If one blow replaced the other, 9
        // would be left.
        Assert.Equal(Full - 2, Health(raiders));
    }

    [Theory]
    [InlineData(6, Full)]
    [InlineData(5.99f, Full - 1)]
    public void A_castle_shoots_at_what_is_nearer_than_its_reach(float distance, float left)
    {
        Place(Castle, 0);
        var tower = Place(Tower, distance, isAlly: false);
        Run(steps: 30);

        // The reach of 6 is exclusive. At exactly 6 the tower keeps its 10, at 5.99 one arrow has
        // landed and 9 is left.
        Assert.Equal(left, Health(tower));
    }

    [Fact]
    public void An_arrow_hits_whoever_has_walked_on_but_does_nothing_to_the_dead()
    {
        Place(Archers, 0);
        var (walking, dying) = (Place(Raiders, 4.5f, isAlly: false), Place(Raiders, 20, isAlly: false));
        Run(steps: 6);
        // The target is moved while the arrow is on its way; the hit must follow the entity and
        // not the place that was aimed at.
        walking.Get<PosValueComponent>().Pos = new Vector2(-3, 3);
        Step(30);
        Assert.Equal(Full - 1, Health(walking));

        // A harm of 50 exceeds the health of 10, and the result must stop at 0. The same step
        // marks the entity as dead and takes away its seeking and moving.
        dying.Set(new HarmValueComponent { Harm = 50 });
        Step();
        Assert.Equal(0, Health(dying));
        Assert.True(dying.Has<DeathComponent>() && !dying.Has<SeekTargetComponent>() && !dying.Has<MoveToComponent>());
    }

    [Fact]
    public void Who_sees_nobody_marches_to_the_other_end()
    {
        var infantry = Place(Infantry, 12.95f);
        Run(steps: 10);

        // The comparison is exact, so the infantry has to stop on the end point and may not
        // overshoot it.
        Assert.Equal(TDUtils.RightPos, infantry.Get<PosValueComponent>().Pos);
    }

    /// <summary>It is his first battle of this kind, and he sends a squad every three seconds: to his own castle, the middle or the enemy's gate.</summary>
    [Theory]
    [InlineData(-9)]
    [InlineData(0)]
    [InlineData(10)]
    public void A_newcomer_who_keeps_sending_squads_wins(float x)
    {
        // Even squads are infantry and odd ones archers, all placed at the same x.
        var (_, enemy) = PlayFirstStage(seconds: 90, everyThreeSeconds: squad => Place(squad % 2 == 0 ? Infantry : Archers, x));

        Assert.Equal(0, Health(enemy));
    }

    [Fact]
    public void A_castle_that_nobody_defends_holds_out_for_a_minute()
    {
        var (own, _) = PlayFirstStage(seconds: 60, everyThreeSeconds: _ => { });

        Assert.True(Health(own) > 0);
    }

    [Fact]
    public void An_entry_of_a_stage_that_cannot_be_read_does_not_stop_the_rest()
    {
        // Place 1 of the pool holds -1 and place 2 does not exist, so entries that name them bring
        // no enemy.
        var stage = new TDStage(
            new() { mosterIdPool = [Raiders, -1] }, new() { enemySpawn = ["0*x*1", "1*2*2", "2*2*2", "0*1", "0*11.5*3.5"] },
            new() { enemySpawn = ["soon*0*3.5", "-1*0*1", "300*9*1", "100*0*0.5"] });

        Assert.Equal([(Raiders, Vector2.Zero), (Raiders, Vector2.Zero)], stage.CreateStageLevelLayout().Select(enemy => (enemy.configId, enemy.pos)));
        // Heights count from 3.5, so 0.5 becomes -3. The unreadable tick of the first entry
        // becomes 0 and the entry stays, whereas the negative tick and the unknown pool place 9
        // give no wave.
        Assert.Equal([(0L, 0f), (100, -3)], stage.CreateStageLevelWave().Select(wave => (wave.Tick, wave.Param.pos.Y)));
        Assert.Contains("CreateStageLevelLayout 2 0*x*1 convert fail", Logged);
        Assert.Contains("CreateStageLevelWave 1 soon*0*3.5 convert fail", Logged);
        Assert.Contains("CreateStageLevelWave 3 poolId 9 not get", Logged);
    }

    private static EcsEntity Place(int army, float x, bool isAlly = true) => Place(new CreateTDObjectData(army, new Vector2(x, 0), isAlly: isAlly));

    private static EcsEntity Place(CreateTDObjectData data)
    {
        Simulation.AddEntity(out var entity);
        TDUtils.InitComponent(entity, data);
        return entity;
    }

    /// <summary>Plays the stage of the tables until the time is over or a castle has fallen.</summary>
    private (EcsEntity Own, EcsEntity Enemy) PlayFirstStage(int seconds, Action<int> everyThreeSeconds)
    {
        var stage = TDStage.Find(1)!;
        var (own, enemy) = (Place(Castle, -12.5f), Place(Castle, 12.5f, isAlly: false));
        foreach (var data in stage.CreateStageLevelLayout())
            Place(data);
        var waves = new Queue<TickCmd>(stage.CreateStageLevelWave());
        // The castles and the layout are placed before the first step, so they take part from the
        // beginning.
        Run(steps: 1);
        // Sixty steps make a second, so 90 seconds are at most 5400 steps; the loop ends early
        // when either castle has no health left.
        for (var step = 0; step < seconds * 60 && Health(own) > 0 && Health(enemy) > 0; step++)
        {
            // Several waves may fall due in one step. Only the front of the queue is looked at, so
            // the waves have to come in order of their Tick.
            while (waves.TryPeek(out var next) && next.Tick <= step)
                Place(waves.Dequeue().Param);
            // The first squad comes at step 179 with number 0, the next at 359 with number 1,
            // which gives 30 squads in 90 seconds.
            if (step % 180 == 179)
                everyThreeSeconds(step / 180);
            Step();
        }

        return (own, enemy);
    }

    private static float Health(EcsEntity entity) => entity.Get<HealthValueComponent>().HP;

    /// <summary>
    /// BeginTick counts as the first step, so Run(30) adds 29 more.
    /// </summary>
    private void Run(int steps)
    {
        TickFrameManager.Instance!.BeginTick();
        Step(steps - 1);
    }
}
