namespace Client;

/// <summary>Steps the simulated world: at most once a frame, and a hundred times a second.</summary>
public sealed class TickFrameManager : MonoSingleton<TickFrameManager>
{
    /// <summary>What one step stands for.</summary>
    public const int MsPerTick = 10;

    private const long maxTick = 86_400_000;

    private bool m_isRunning;
    private double m_waited;

    public long TickValue { get; private set; }

    /// <summary>Starts at 0, and takes the first step at once.</summary>
    public void BeginTick()
    {
        (TickValue, m_isRunning) = (0, true);
        Step();
    }

    public void StopTick() => m_isRunning = false;

    protected override void OnUpdate()
    {
        if (m_isRunning && (m_waited += Time.Delta) >= MsPerTick / 1000d)
            Step();
    }

    private void Step()
    {
        m_waited = 0;
        m_isRunning = TickValue < maxTick;
        if (!m_isRunning)
            return;

        EcsWorldManager.Instance!.UpdateWorld();
        TickValue++;
    }
}
