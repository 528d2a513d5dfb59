namespace Client.Tests;

public sealed class DayNightTests : ClientTest
{
    private const long CycleStart = 2400 * 700_000L;

    private readonly Lighting _lighting;
    private readonly GameEventGlobalMediator _mediator;
    private readonly List<Notification> _changes;
    private long _time;

    public DayNightTests()
    {
        Boot();
        _lighting = new SceneObject("light").Add<Lighting>();
        _mediator = GlobalBehaviourManger.Instance.AddGlobalMeditor<GameEventGlobalMediator>();
        _mediator.ServerTime = () => CycleStart + _time;
        _changes = Listen(CmdConstant.DayNightChange);
    }

    [Theory]
    [InlineData(0, 0, true, "1>1 0/57")]
    [InlineData(58, 1, true, "1>2 1/3")]
    [InlineData(1797, 5, false, "3>4 0/3")]
    [InlineData(2398, 7, false, "4>1 1/3")]
    public void TheCycleBeginsWhereTheServerTimeStands(long time, int step, bool isDay, string blend)
    {
        _time = time;
        Assert.Equal(0, _mediator.GetCurrLightIndex());

        Start();

        Assert.Equal(step, _mediator.GetCurrLightIndex());
        Assert.Equal([blend, $"night {!isDay}"], _lighting.Calls);
        Assert.Equal(isDay, Assert.Single(_changes).BodyAs<bool>());
    }

    [Fact]
    public void OnlyANewStepIsAnnouncedUntilTheMediatorIsRemoved()
    {
        _time = 1798;
        Start();
        _lighting.Calls.Clear();

        Clock.Run(4.1);
        _time = 1800;
        Clock.Run(4.1);
        GlobalBehaviourManger.Instance.RemoveAllGlobalMediator();
        _time = 60;
        Clock.Run(4.1);

        Assert.Equal(["night True"], _lighting.Calls);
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
        GuideProxy.IsLightingGuideControl = false;
        Facade.SendNotification(CmdConstant.SwitchDayNight, 7);

        Assert.Equal(["2>2 0/1677", "night False", "4>4 100/597", "night True"], _lighting.Calls);
    }

    private static void Start()
    {
        Facade.SendNotification(CmdConstant.DayNightInit);
        Facade.SendNotification(CmdConstant.DayNightTimeTick);
    }

    /// <summary>Each setting has its number for an intensity.</summary>
    private sealed class Lighting : Component, IDayNightLighting
    {
        public List<string> Calls { get; } = [];

        public IReadOnlyList<LightSetting> Settings { get; } =
            [.. Enumerable.Range(1, 4).Select(n => new LightSetting(default, default, n))];

        public void UpdateLighting(LightSetting from, LightSetting to, float updateTime, float passedTime) =>
            Calls.Add($"{from.Intensity}>{to.Intensity} {passedTime}/{updateTime}");

        public void SetIsNight(bool isNight) => Calls.Add($"night {isNight}");

        public void SetCameraFillBaseColor(Color color) => Calls.Add($"fill {color}");
    }
}
