namespace Client;

/// <summary>What a builder can do.</summary>
public enum BuildQueueState
{
    /// <summary>The second builder is not hired.</summary>
    LOCK,

    /// <summary>Free.</summary>
    LEISURE1,

    /// <summary>Free, but the hire ends before the work would.</summary>
    LEISURE2,

    /// <summary>Busy.</summary>
    NOLEISURE,
}

/// <summary>The states of the two builders, as of the last news of their work or the end of a hire.</summary>
public sealed class WorkerProxy : GameProxy
{
    public const string ProxyNAME = nameof(WorkerProxy);

    private BuildQueueState m_mainQueueState = BuildQueueState.LEISURE1;
    private BuildQueueState m_secendQueueState = BuildQueueState.LEISURE1;

    /// <summary>0 if the second builder stays for good.</summary>
    private long m_hiredUntil;

    private Timer? m_hireEnds;

    public override void OnRegister() => Log.Info(" WorkerProxy register");

    public override void OnRemove()
    {
        m_hireEnds?.Cancel();
        Log.Info(" WorkerProxy remove");
    }

    public void UpdateBuildQueue()
    {
        var works = Proxy<PlayerProxy>().GetBuildQueue();
        var (main, second) = (works.GetValueOrDefault(1), works.GetValueOrDefault(2));
        m_hiredUntil = second?.ExpiredTime ?? 0;
        m_mainQueueState = main is { EndTime: not -1, BuildingId: not 0 } ? BuildQueueState.NOLEISURE : BuildQueueState.LEISURE1;
        m_secendQueueState = second == null || HireEndsWithin(0) ? BuildQueueState.LOCK
            : second is { EndTime: not 0, BuildingId: not 0 } ? BuildQueueState.NOLEISURE
            : BuildQueueState.LEISURE1;

        m_hireEnds?.Cancel();
        if (m_secendQueueState != BuildQueueState.LOCK && m_hiredUntil != 0)
            m_hireEnds = Timer.Start(m_hiredUntil + 1 - ServerNow, OnHireEnded);
    }

    public BuildQueueState GetMainQueueState() => m_mainQueueState;

    /// <param name="finishTime">The seconds of the work that is to be placed, if any.</param>
    public BuildQueueState GetSecendQueueState(long finishTime = 0) =>
        finishTime != 0 && m_secendQueueState == BuildQueueState.LEISURE1 && HireEndsWithin(finishTime)
            ? BuildQueueState.LEISURE2
            : m_secendQueueState;

    public int GetBuildQueueCount() => m_secendQueueState == BuildQueueState.LOCK ? 1 : 2;

    /// <summary>No notice tells of it while the second builder is idle.</summary>
    private void OnHireEnded()
    {
        UpdateBuildQueue();
        Notify(CmdConstant.buildQueueChange, Proxy<PlayerProxy>().GetBuildQueue());
    }

    private bool HireEndsWithin(long seconds) => m_hiredUntil != 0 && m_hiredUntil < ServerNow + seconds;
}
