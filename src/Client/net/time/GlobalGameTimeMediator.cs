namespace Client;

/// <summary>
/// Announces "SystemDayTimeChange" when the server's clock passes 00:00 UTC. After the computer has slept it has the game entered anew.
/// </summary>
public sealed class GlobalGameTimeMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalGameTimeMediator);

    /// <summary>The keep-alives move the clock by less.</summary>
    private const double CorrectionSeconds = 5;

    /// <summary>A shorter sleep leaves nothing that a player would notice.</summary>
    private const double SleepSeconds = 60;

    private Timer? m_timer;
    private DateTime m_lastDateTime;
    private double m_dateAhead;

    /// <summary>By how much the device's date is ahead of the time that the game has measured. It grows while the computer sleeps.</summary>
    private static double DateAhead => ((double)ServerTimeModule.Instance.GetTicks() / TimeSpan.TicksPerSecond) - Time.RealNow;

    public override void OnRemove()
    {
        base.OnRemove();
        m_timer?.Cancel();
    }

    protected override void Listen() => On(CmdConstant.GameTimeInit, Init);

    private void Init()
    {
        m_lastDateTime = ServerTimeModule.Instance.GetCurrServerDateTime();
        m_dateAhead = DateAhead;
        m_timer?.Cancel();
        m_timer = Timer.Start(1, CheckTime, looped: true, realTime: true);
    }

    private void CheckTime()
    {
        CheckSleep();

        // A keep-alive can set the clock back across midnight; that is no new day, and neither is passing it again. But a clock that was
        // far ahead for a while has announced a midnight which is still to come.
        var now = ServerTimeModule.Instance.GetCurrServerDateTime();
        if ((m_lastDateTime - now).TotalSeconds > CorrectionSeconds)
            m_lastDateTime = now;
        if (now.Date <= m_lastDateTime.Date)
            return;

        m_lastDateTime = now;
        Notify(CmdConstant.SystemDayTimeChange);
    }

    /// <summary>Every timer of the client has stood still, so what has ended meanwhile would seem to go on for as long again.</summary>
    private void CheckSleep()
    {
        var slept = DateAhead - m_dateAhead;
        m_dateAhead += slept;
        if (slept > SleepSeconds && FindProxy<NetProxy>()?.netClient is { IsLinked: true } link)
            link.GiveUp();
    }
}
