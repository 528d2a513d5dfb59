namespace Client;

/// <summary>
/// The cycle of day and night, in server time. Even steps hold one of the four light settings; odd ones blend into the next.
/// </summary>
internal sealed class DayNightCycle
{
    private const int NoStep = -1;
    private const int FirstNightStep = 5;
    private const int LightSettingCount = 4;
    private const double CheckSeconds = 2;
    private const float CatchUpSeconds = 3;

    /// <summary>Forcing the last step asks for the natural one to be applied again.</summary>
    private const int NaturalStep = 7;

    private static readonly int[] s_lighttingTime = [57, 3, 1677, 3, 57, 3, 597, 3];
    private static readonly int[] s_lightStepAccumTime = [.. s_lighttingTime.Select((_, step) => s_lighttingTime[..step].Sum())];
    private static readonly int s_loopTime = s_lighttingTime.Sum();

    private int m_shownStep = NoStep;
    private bool m_isInit;
    private Timer? m_timer;

    /// <summary>The server's Unix seconds. Tests put a clock of their own here.</summary>
    public Func<long> ServerTime { get; set; } = () => ServerTimeModule.Instance.GetServerTime();

    private static bool GuideControlsLight => GuideProxy.IsLightingGuideControl;

    public bool IsDay => m_shownStep < FirstNightStep;

    /// <summary>The step that the server time falls in, whichever is shown; 0 before the cycle has been initialised.</summary>
    public int CurrentStep => m_isInit ? StepAt(ServerTime() % s_loopTime) : 0;

    private static int StepAt(long timeInCycle) => Math.Max(0, Array.FindLastIndex(s_lightStepAccumTime, start => start <= timeInCycle));

    private static int SettingAfter(int step) => (step + 1) / 2 % LightSettingCount;

    /// <summary>Blends from whatever is shown: a new step is noticed late, and the guide's may come before the last has ended.</summary>
    private static void CatchUp(int step)
    {
        if (BuildingLightingColor.Instance is { } lights)
            DayNightManager.Instance?.BlendTo(lights.SettingAt(SettingAfter(step)), CatchUpSeconds);
    }

    public void Init()
    {
        if (m_isInit)
            return;

        m_isInit = true;
        AudioManager.Instance.ResetEnvironmentBgmState();
    }

    public void Start()
    {
        m_timer ??= Timer.Start(CheckSeconds, FollowServerTime, looped: true);
        FollowServerTime();
    }

    private void FollowServerTime()
    {
        if (!GuideControlsLight)
            Switch(NoStep);
    }

    public void Force(int step) => Switch(step);

    public void Stop()
    {
        m_timer?.Cancel();
        m_timer = null;
    }

    private void Switch(int forcedStep)
    {
        var serverTime = ServerTime();
        if (serverTime <= 0 || !m_isInit)
            return;

        var timeInCycle = serverTime % s_loopTime;
        var natural = StepAt(timeInCycle);
        var (step, passed) = GuideControlsLight && forcedStep != NoStep
            ? (forcedStep, 0)
            : (forcedStep is NoStep or NaturalStep ? natural : forcedStep, timeInCycle - s_lightStepAccumTime[natural]);
        var previous = m_shownStep;
        if (forcedStep == NoStep && step == previous)
            return;

        m_shownStep = step;
        var blends = step % 2 == 1;

        // After a sleep or a jump of the time, the blend that leads here has never run.
        var hasJumped = previous == NoStep || step != (previous + 1) % s_lighttingTime.Length;
        if (previous == NoStep || (forcedStep != NoStep && !blends))
            UpdateLighting(step, passed);
        else if (blends || hasJumped)
            CatchUp(step);
        if (!blends || hasJumped)
        {
            Log.Info("进入昼夜检查");
            DayNightManager.Instance?.SetIsNight(!IsDay);
        }

        Log.Info($"{IsDay} 昼夜交替 index:{step} passedTime:{passed}"
            + $"  轮询内:{timeInCycle}  服务器时间:{serverTime}  循环时间:{s_loopTime}  {ServerTime()}");
        Notify(CmdConstant.DayNightChange, IsDay);
    }

    private void UpdateLighting(int step, long passed)
    {
        var (from, to) = (step / 2, SettingAfter(step));
        if (BuildingLightingColor.Instance is { } lights)
            DayNightManager.Instance?.UpdateLighting(lights.SettingAt(from), lights.SettingAt(to), s_lighttingTime[step], passed);
        Log.Info($"{IsDay} 昼夜交替变色 index:{step} light_index:{from + 1}  next_light_index:{to + 1}");
    }
}
