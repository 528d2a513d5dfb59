namespace Client;

/// <summary>Announces "SystemDayTimeChange" when the server's clock passes 00:00 UTC.</summary>
public sealed class GlobalGameTimeMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalGameTimeMediator);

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
        // A keep-alive can set the clock back across midnight; that is no new day, and neither is passing it again.
        var now = ServerTimeModule.Instance.GetCurrServerDateTime();
        if (now.Date <= m_lastDateTime.Date)
            return;

        m_lastDateTime = now;
        Notify(CmdConstant.SystemDayTimeChange);
    }
}
