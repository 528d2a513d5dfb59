/*
 * Checks how the light and the night flag follow the server time, and when a change is announced.
 * The constructor boots the client, gives the four light settings easy intensities, replaces the
 * server time with _time and records the DayNightChange notifications. A test sets _time, calls
 * Start and lets the clock run, then compares the light in Shown with the changes received.
 */
namespace Client.Tests;

public sealed class DayNightTests : ClientTest
{
    /// <summary>
    /// A whole multiple of 2400, so _time alone tells the place in the cycle.
    /// </summary>
    private const long CycleStart = 2400 * 700_000L;

    private readonly GameEventGlobalMediator _mediator;
    private readonly List<Notification> _changes;
    private long _time;

    public DayNightTests()
    {
        Boot();

        // Each setting has its number for an intensity.
        BuildingLightingColor.Instance!.m_org_direction_intensity = [1, 2, 3, 4];
        _mediator = GlobalBehaviourManger.Instance.AddGlobalMeditor<GameEventGlobalMediator>();
        // The time stands still until a test changes _time, although Clock.Run goes on with the
        // frames.
        _mediator.DayNight.ServerTime = () => CycleStart + _time;
        _changes = Listen(CmdConstant.DayNightChange);
    }

    /// <summary>
    /// A blended intensity is rounded to one decimal so that it can be compared exactly.
    /// </summary>
    private static (double Light, bool IsNight) Shown => (Math.Round(Lighting.Sun!.Intensity, 1), DayNightManager.Instance!.isNight);

    /// <summary>
    /// At 58 the light is 1.3, between the intensities 1 and 2, because that blend has already
    /// begun.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true, 1)]
    [InlineData(58, 1, true, 1.3)]
    [InlineData(1797, 5, false, 3)]
    [InlineData(2398, 7, false, 3)]
    public void TheCycleBeginsWhereTheServerTimeStands(long time, int step, bool isDay, double light)
    {
        _time = time;
        Assert.Equal(0, _mediator.GetCurrLightIndex());

        Start();

        Assert.Equal(step, _mediator.GetCurrLightIndex());
        Assert.Equal((light, !isDay), Shown);
        Assert.Equal(isDay, Assert.Single(_changes).BodyAs<bool>());
    }

    [Fact]
    public void OnlyANewStepIsAnnouncedUntilTheMediatorIsRemoved()
    {
        _time = 1798;
        Start();

        // Running on at 1798 announces nothing more, 1800 brings the second change, and after the
        // removal the jump to 60 goes unnoticed.
        Clock.Run(4.1);
        _time = 1800;
        Clock.Run(4.1);
        GlobalBehaviourManger.Instance.RemoveAllGlobalMediator();
        _time = 60;
        Clock.Run(4.1);

        Assert.Equal((4, true), Shown);
        Assert.Equal(2, _changes.Count);
    }

    [Fact]
    public void TheGuideChoosesTheLightAndHandsItBack()
    {
        GuideProxy.IsLightingGuideControl = true;
        _time = 1900;
        Start();
        Clock.Run(3);

        Facade.SendNotification(CmdConstant.SwitchDayNight, 2);
        Assert.Equal((2, false), Shown);
        GuideProxy.IsLightingGuideControl = false;
        // The 7 is ignored once the guide has let go: the light comes from the time again, and
        // 1900 is night.
        Facade.SendNotification(CmdConstant.SwitchDayNight, 7);

        Assert.Equal((4, true), Shown);
    }

    [Fact]
    public void AJumpOfTheTimeOverABlendChangesTheLightWithoutALeap()
    {
        _time = 100;
        Start();

        _time = 1900;
        Clock.Run(2.1);
        // Shortly after the jump the light has hardly left 2, and three seconds later it has
        // reached 4.
        Assert.InRange(Shown.Light, 2, 2.3);
        Clock.Run(3);

        Assert.Equal((4, true), Shown);
    }

    [Fact]
    public void DuskGoesOnFromALightThatStillCatchesUp()
    {
        _time = 100;
        Start();

        _time = 1796;
        Clock.Run(2.1);
        _time = 1798;
        Clock.Run(2);
        Assert.InRange(Shown.Light, 2.6, 2.8);
        Clock.Run(3);

        Assert.Equal(4, Shown.Light);
    }

    /// <summary>
    /// Init goes out before the first tick, and one frame passes before the light is read.
    /// </summary>
    private void Start()
    {
        Facade.SendNotification(CmdConstant.DayNightInit);
        Facade.SendNotification(CmdConstant.DayNightTimeTick);
        Step();
    }
}
