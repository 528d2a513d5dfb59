namespace Client;

/// <summary>Announces "SystemDayTimeChange" when the server's clock passes 00:00 UTC.</summary>
public sealed class GlobalGameTimeMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalGameTimeMediator);

    /// <summary>The keep-alives move the clock by less.</summary>
    private const double CorrectionSeconds = 5;

    private Timer? m_timer;
    private DateTime m_lastDateTime;

    public override void OnRemove()
    {
        base.OnRemove();
        m_timer?.Cancel();
    }

    protected override void Listen() => On(CmdConstant.GameTimeInit, Init);

    private void Init()
    {
        m_lastDateTime = ServerTimeModule.Instance.GetCurrServerDateTime();
        m_timer?.Cancel();
        m_timer = Timer.Start(1, CheckTime, looped: true, realTime: true);
    }

    private void CheckTime()
    {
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
}
