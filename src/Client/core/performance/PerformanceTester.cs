using System.Diagnostics;

namespace Client;

/// <summary>Measures the machine on the first start and stores a score, from which the graphics quality is first chosen.</summary>
public sealed class PerformanceTester : Component
{
    public const string ScoreKey = "PlatfommScore";

    private const int MeasuredFrames = 16;
    private const int MostRunsInFrame = 40_000;
    private const int MostMillisecondsInFrame = 50;

    /// <summary>Runs when a new score has been stored.</summary>
    public static Action? OnPerformanceTestFinished;

    public float CPUWeight = 0.5f;
    public float GPUWeight = 0.5f;
    public Mesh? mesh = Primitives.Cube;
    public Material? mat = Material.Lit;

    private Status m_gpuTestStatus;
    private long m_cPUTotalTime;
    private long m_gPUtotalTime;
    private long m_gPUtotalCount;
    private int m_frameCount;

    private enum Status
    {
        Idle,
        Measuring,
        Measured,
    }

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
        Timer.Start(0.01, () => m_gpuTestStatus = Status.Measuring, owner: this);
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

    private void MeasureFrame()
    {
        if (mesh.IsMissing())
        {
            Log.Error("mesh is null");
            return;
        }

        // Each run adds the time of all runs of this frame so far. The limits between the quality levels rest on this sum.
        var test = new GPUTestCase(mesh, mat);
        var stopwatch = new Stopwatch();
        long time = 0;
        for (var runs = 0; runs < MostRunsInFrame && time <= MostMillisecondsInFrame; runs++)
        {
            stopwatch.Start();
            test.Run();
            stopwatch.Stop();
            m_gPUtotalCount += (long)test.GetThroughput(0);
            time += stopwatch.ElapsedMilliseconds;
        }

        m_gPUtotalTime += time;
        if (++m_frameCount == MeasuredFrames)
            m_gpuTestStatus = Status.Measured;
    }

    private void StoreScore()
    {
        m_gpuTestStatus = Status.Idle;
        Preferences.SetFloat(ScoreKey, Score(m_cPUTotalTime, (float)m_gPUtotalTime / m_frameCount, (float)m_gPUtotalCount / m_frameCount));
        OnPerformanceTestFinished?.Invoke();
    }
}
