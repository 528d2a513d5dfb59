namespace Client;

// The cycle of day and night, in server time. Even steps hold one of the four light settings; odd ones blend into the next.
public sealed partial class GameEventGlobalMediator
{
    private const int NoStep = -1;
    private const int FirstNightStep = 5;
    private const int LightSettingCount = 4;
    private const double CheckSeconds = 2;

    /// <summary>Forcing the last step asks for the natural one to be applied again.</summary>
    private const int NaturalStep = 7;

    private static readonly int[] s_lighttingTime = [57, 3, 1677, 3, 57, 3, 597, 3];
    private static readonly int[] s_lightStepAccumTime = [.. s_lighttingTime.Select((_, step) => s_lighttingTime[..step].Sum())];
    private static readonly int s_loopTime = s_lighttingTime.Sum();

    private int m_currentLighttingModeIndex = NoStep;
    private bool m_isInit;
    private Timer? m_dayNightTimer;

    /// <summary>The server's Unix seconds. Tests put a clock of their own here.</summary>
    internal Func<long> ServerTime { get; set; } = () => ServerTimeModule.Instance.GetServerTime();

    private static bool GuideControlsLight => GuideProxy.IsLightingGuideControl;

    public bool IsDay() => m_currentLighttingModeIndex < FirstNightStep;

    /// <summary>The step that the server time falls in, whichever is shown; 0 before the cycle has been initialised.</summary>
    public int GetCurrLightIndex() => m_isInit ? StepAt(ServerTime() % s_loopTime) : 0;

    private static int StepAt(long timeInCycle) => Math.Max(0, Array.FindLastIndex(s_lightStepAccumTime, start => start <= timeInCycle));

    private void DayNightInit()
    {
        if (m_isInit)
            return;

        m_isInit = true;
        AudioManager.Instance.ResetEnvironmentBgmState();
    }

    private void DayNightNtf()
    {
        m_dayNightTimer ??= Timer.Start(CheckSeconds, FollowServerTime, looped: true);
        FollowServerTime();
    }

    private void FollowServerTime()
    {
        if (!GuideControlsLight)
            CalcDayNight(NoStep);
    }

    private void ForceSwitchDayNight(int step) => CalcDayNight(step);

    private void CalcDayNight(int forcedStep)
    {
        var serverTime = ServerTime();
        if (serverTime <= 0 || !m_isInit)
            return;

        var timeInCycle = serverTime % s_loopTime;
        var natural = StepAt(timeInCycle);
        var (step, passed) = GuideControlsLight && forcedStep != NoStep
            ? (forcedStep, 0)
            : (forcedStep is NoStep or NaturalStep ? natural : forcedStep, timeInCycle - s_lightStepAccumTime[natural]);
        var previous = m_currentLighttingModeIndex;
        if (forcedStep == NoStep && step == previous)
            return;

        m_currentLighttingModeIndex = step;
        var blends = step % 2 == 1;

        // After a sleep or a jump of the time, the blend that leads here has never run.
        var hasJumped = previous == NoStep || step != (previous + 1) % s_lighttingTime.Length;
        if (blends || hasJumped || forcedStep != NoStep)
            UpdateLighting(step, passed);
        if (!blends || hasJumped)
        {
            Log.Info("进入昼夜检查");
            DayNightManager.Instance?.SetIsNight(!IsDay());
        }

        Log.Info($"{IsDay()} 昼夜交替 index:{step} passedTime:{passed}"
            + $"  轮询内:{timeInCycle}  服务器时间:{serverTime}  循环时间:{s_loopTime}  {ServerTime()}");
        Notify(CmdConstant.DayNightChange, IsDay());
    }

    private void UpdateLighting(int step, long passed)
    {
        var from = step / 2;
        var to = (step + 1) / 2 % LightSettingCount;
        if (BuildingLightingColor.Instance is { } lights)
            DayNightManager.Instance?.UpdateLighting(lights.SettingAt(from), lights.SettingAt(to), s_lighttingTime[step], passed);
        Log.Info($"{IsDay()} 昼夜交替变色 index:{step} light_index:{from + 1}  next_light_index:{to + 1}");
    }
}
