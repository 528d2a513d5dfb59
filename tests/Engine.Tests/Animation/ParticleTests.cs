/*
 * Runs emitters and trails on one scene object and checks how many particles or points are alive,
 * how old they are and where they are drawn. The expected counts follow from rate, bursts and
 * cycle length over frames of a tenth of a second. Several tests also switch off or park the
 * object, because an effect that is shown or reused has to begin without remains of its former
 * run.
 */
namespace Engine.Tests;

public class ParticleTests : AnimationTest
{
    private readonly SceneObject _object;

    public ParticleTests() => _object = new SceneObject("effect");

    /// <summary>
    /// A cycle lasts one second by default, and a life of 100 keeps every particle alive. One cycle
    /// gives 10 + 5 + 2 = 17. Looping for 2.5 seconds gives 25 by rate, three bursts of 5 and two
    /// of 2, which is 44. A delay of 1 leaves 1.5 seconds: 15 + 10 + 2 = 27.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 200, 17)]
    [InlineData(true, 0, 200, 44)]
    [InlineData(true, 1, 200, 27)]
    [InlineData(true, 0, 12, 12)]
    public void EmitsItsRateAndBurstsInEachCycle(bool loop, float delay, int limit, int expected)
    {
        var emitter = _object.Add(new ParticleEmitter
        {
            Rate = 10, Bursts = Bursts.Parse("0: 5, 0.55: 2"), Life = 100, Loop = loop, Delay = delay, MaxParticles = limit,
        });
        Run(2.5);
        Assert.Equal(expected, emitter.Count);
    }

    [Fact]
    public void PlaysUntilItsLastParticleDiesAndStartsAnewWhenShownOrReused()
    {
        var emitter = _object.Add(new ParticleEmitter { Bursts = Bursts.Parse("3"), Duration = 0.2f, Loop = false, Life = 1 });
        Run(0.8);
        // Emitting ends after 0.2 seconds, but the particles live for one second, so the emitter
        // still counts as playing at 0.8.
        Assert.True(emitter is { IsPlaying: true, IsEmitting: false });
        Run(0.5);
        Assert.False(emitter.IsPlaying);

        _object.SetActive(false);
        _object.SetActive(true);
        Run(0.3);
        Assert.Equal(3, emitter.Count);

        _object.Park(null);
        _object.Unpark();
        Run(0.1);
        // An age of 0 after one frame shows that these three were born in it and do not come from
        // before the parking.
        Assert.Equal((3, 0), (emitter.Count, emitter.Particles[0].Age));
    }

    [Fact]
    public void StoppingReachesTheEmittersBelowAndLetsParticlesLive()
    {
        var top = _object.Add<ParticleEmitter>();
        var below = new SceneObject("sparks", _object).Add(new ParticleEmitter { Rate = 10, Life = 5 });
        Run(0.5);
        top.Stop();
        Run(1);
        // The five from the first half second live for 5 seconds and stay, but none are added.
        // Restarting discards them, so one frame at rate 10 leaves just one.
        Assert.Equal(5, below.Count);
        top.Restart();
        Run(0.1);
        Assert.Equal(1, below.Count);
    }

    [Theory]
    [InlineData(false, 50)]
    [InlineData(true, 10)]
    public void ParticlesMoveInTheObjectsUnitsAndStayBehindInWorldSpace(bool worldSpace, float x)
    {
        _object.LocalPosition = new Vector3(10, 0, 0);
        _object.LocalScale = new Vector3(2);
        var emitter = _object.Add(new ParticleEmitter
        {
            Bursts = Bursts.Parse("1"), Loop = false, Life = 9, Speed = 3, Direction = Vector3.UnitY, Size = 4, WorldSpace = worldSpace,
        });
        // The particle is born in this frame with age 0, so the second after the move counts in
        // full: speed 3 at scale 2 makes 6 upwards. In world space it keeps the birthplace at x
        // 10.
        Run(0.1);
        _object.LocalPosition = new Vector3(50, 0, 0);
        Run(1);

        var quad = new Vertex[4];
        emitter.WriteQuads(quad, Vector3.UnitX, Vector3.UnitY);
        // Size 4 at scale 2 is 8 wide, so the corners lie 4 from the centre, the first at the
        // lower left and the third at the upper right.
        Assert.Equal(0, Vector3.Distance(new Vector3(x - 4, 6 - 4, 0), quad[0].Position), 1e-3);
        Assert.Equal(0, Vector3.Distance(new Vector3(x + 4, 6 + 4, 0), quad[2].Position), 1e-3);
    }

    [Fact]
    public void ATrailForgetsOldPointsAndItsTimeInThePool()
    {
        var trail = _object.Add(new Trail { Lifetime = 0.5f });
        Tween.LocalMoveX(_object, 20, 2).SetEase(Ease.Linear);
        Run(1.5);
        // A lifetime of 0.5 holds about five frames' worth of points; the range leaves room for
        // those at both ends.
        Assert.InRange(trail.PointCount, 5, 7);
        _object.Park(null);
        _object.Unpark();
        Assert.Equal(0, trail.PointCount);
    }

    [Fact]
    public void RunningEffectsAllocateNothing()
    {
        // No life exceeds one second, so births and deaths are in balance before the measuring
        // begins after five seconds.
        _object.Add(new ParticleEmitter { Rate = 50, Life = new FloatRange(0.5f, 1), Direction = Vector3.UnitY, Speed = 1, Spread = 20 });
        _object.Add<Trail>();
        Tween.LocalMoveX(_object, 20, 2).PingPong();
        AssertFramesAllocateNothing();
    }
}
