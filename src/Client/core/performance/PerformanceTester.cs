using System.Diagnostics;

namespace Client;

/// <summary>Measures the machine on the first start and stores a score, from which the graphics quality is first chosen.</summary>
public sealed class PerformanceTester : Component
{
    public const string ScoreKey = "PlatfommScore";

    private const int MeasuredFrames = 16;

    /// <summary>So many are enough where each is slow, as without a graphics card.</summary>
    private const int SlowFrames = 4;

    private const double SlowMilliseconds = 100;

    /// <summary>The first frames also prepare what is drawn.</summary>
    private const int PreparingFrames = 4;

    /// <summary>The test's draws in a frame, in runs.</summary>
    private const int RunsInFrame = 10;

    /// <summary>Runs when a new score has been stored.</summary>
    public static Action? OnPerformanceTestFinished;

    public float CPUWeight = 0.5f;
    public float GPUWeight = 0.5f;
    public Mesh? mesh = Primitives.Cube;
    public Material? mat = Material.Lit;

    private Status m_gpuTestStatus;
    private readonly List<double> m_frameTimes = [];
    private long m_cPUTotalTime;
    private GPUTestCase? m_test;

    private enum Status
    {
        Idle,
        Measuring,
        Measured,
    }

    private bool IsMeasured => m_frameTimes.Count - PreparingFrames is var measured
        && (measured >= MeasuredFrames
            || (measured >= SlowFrames && m_frameTimes.Skip(PreparingFrames).All(time => time > SlowMilliseconds)));

    internal float Score(long cpuMilliseconds, float GPUaverageTime, float GPUaverageCount)
    {
        var cpu = cpuMilliseconds == 0 ? 0 : 60 / cpuMilliseconds;

        // A machine too fast for the stopwatch must not store an infinite score.
        return ((GPUWeight * GPUaverageCount / (MathF.Max(GPUaverageTime, 1) * 10)) + (CPUWeight * cpu)) * 100;
    }

    protected override void OnStart()
    {
        if (Preferences.GetFloat(ScoreKey, -1) >= 0)
        {
            Destroy();
            return;
        }

        m_cPUTotalTime = Measure(new DoubleTestCase()) + Measure(new FloatTestCase()) + Measure(new IntegerTestCase());
        GC.Collect();
        Timer.Start(0.01, BeginFrames, owner: this);
    }

    protected override void OnUpdate()
    {
        if (m_gpuTestStatus == Status.Measuring)
            MeasureFrame();
        else if (m_gpuTestStatus == Status.Measured)
            StoreScore();
    }

    private static long Measure(PerformanceTestCase test)
    {
        test.Initialize();
        var stopwatch = Stopwatch.StartNew();
        test.Run();
        stopwatch.Stop();
        test.Clear();
        return stopwatch.ElapsedMilliseconds;
    }

    private void BeginFrames()
    {
        if (mesh.IsMissing())
        {
            Log.Error("mesh is null");
            return;
        }

        m_gpuTestStatus = Status.Measuring;

        // Laptops differ most in how long they take over the land of a whole screen, which the world may fill at any time.
        var screen = Window.Current?.LargestSize ?? Screen.Size;
        if (PostRenderBehaviour.HasPixelsToSpare(screen.X))
            screen /= Screen.DisplayScale;
        m_test = new GPUTestCase(mesh, mat, screen.X * screen.Y / RunsInFrame);
        m_test.Initialize();
    }

    private void MeasureFrame()
    {
        for (var i = 0; i < RunsInFrame; i++)
            m_test!.Run();
        m_frameTimes.Add(m_test!.Draw());
        if (!IsMeasured)
            return;

        m_gpuTestStatus = Status.Measured;
        m_test.Clear();
    }

    /// <summary>The middle of the times: the game is still loading, and what it sends to the device in some frames counts too.</summary>
    private void StoreScore()
    {
        m_gpuTestStatus = Status.Idle;
        var time = m_frameTimes.Skip(PreparingFrames).Order().ElementAt((m_frameTimes.Count - PreparingFrames) / 2);
        Preferences.SetFloat(ScoreKey, Score(m_cPUTotalTime, (float)time, (float)(RunsInFrame * m_test!.GetThroughput(0))));
        OnPerformanceTestFinished?.Invoke();
    }
}
