/*
 * Fills one window with an update notice or a maintenance notice, as view.data says, and sends the
 * login on when the player chooses to or the maintenance ends. InitData takes the server config
 * once, then picks ShowUpdate or ShowMaintenance. Only maintenance runs timers: CountDown renews
 * the remaining time and enters the game at its end, while CoolDown holds the refresh button back
 * for a time. Both the button and the countdown leave through Continue, which notifies the next
 * login step last.
 */
namespace Client;

/// <summary>Stops the login for an update or a maintenance, and takes it up again when the player may go on.</summary>
public sealed class UI_Win_MainTainMediator(SceneObject go) : WindowMediator<UI_Win_MainTainView>(go)
{
    private readonly CustomerService m_service = new();
    private TessivServerConfig? m_serverConfig;
    private Timer? m_countdown;
    private Timer? m_coolDown;

    /// <summary>The maintenance is over, so the refresh button enters the game.</summary>
    private bool m_bEnter;

    /// <summary>The real time from which the player may refresh.</summary>
    private double m_refreshTime;

    /// <summary>
    /// Without a config or an end time the subtraction starts from the default date, so the result
    /// is far below zero and the maintenance counts as over.
    /// </summary>
    private TimeSpan Rest => (m_serverConfig?.update?.isMaintain?.endAt ?? default) - LoginRules.Now;

    public override bool onMenuBackCallback() => true;

    public override void WinClose() => StopTimers();

    /// <summary>
    /// Passes on whole seconds, cut and not rounded: 90.7 becomes 90. ShowRest raises a negative
    /// rest to zero beforehand.
    /// </summary>
    internal static string FormatRest(TimeSpan rest) => ClientUtils.FormatTimeTroop((int)rest.TotalSeconds);

    protected override void InitData()
    {
        view.m_UI_Model_Window_TypeMid.SetCloseVisible(false);
        m_serverConfig = LoginRules.Config;
        switch ((MaintainType)view.data!)
        {
            case MaintainType.Normal:
                ShowMaintenance();
                break;
            case MaintainType.ForceUpdate:
                ShowUpdate(m_serverConfig?.messages?.content?.forceUpdate, isForced: true);
                break;
            case MaintainType.OptionalUpdate:
                ShowUpdate(m_serverConfig?.messages?.content?.update, isForced: false);
                break;
        }
    }

    protected override void BindUIEvent() => view.m_btn_service_GameButton.OnClick(m_service.OnClick);

    private static string OrStandard(string? notice, int textId) => string.IsNullOrEmpty(notice) ? Text(textId) : notice;

    private void ShowUpdate(string? notice, bool isForced)
    {
        ShowNotice(100056, OrStandard(notice, isForced ? 1930006 : 1930005));
        ShowLink(100058, () => m_serverConfig?.update?.googleUrl);
        view.m_tip.SetVisible(false);

        view.m_UI_ExitGame.SetVisible(isForced);
        view.m_UI_ExitGame.m_lbl_Text_LanguageText.Set(100059);
        view.m_UI_ExitGame.OnClick(GameLoop.RequestQuit);

        view.m_UI_reflash.SetVisible(!isForced);
        view.m_UI_reflash.SetText(Text(100057));
        view.m_UI_reflash.OnClick(() => Continue(CmdConstant.LoginPopCheck));
    }

    private void ShowMaintenance()
    {
        var period = m_serverConfig?.update?.isMaintain;
        var notice = OrStandard(m_serverConfig?.messages?.content?.maintain, 1930004);
        ShowNotice(550273, LoginRules.WithPeriod(notice, period?.startAt ?? default, period?.endAt ?? default));

        var isJapanese = LanguageUtils.GetLanguage() == (int)SystemLanguage.Japanese;
        ShowLink(isJapanese ? 100066 : 100055, () => HotfixUtil.getLanguageLink(isJapanese ? 4 : 1));

        // If the end has already passed, the button is usable at once and no cool-down starts. The
        // countdown still does, so its first tick enters the game even without a click.
        m_bEnter = Rest <= TimeSpan.Zero;
        view.m_UI_ExitGame.SetVisible(false);
        // The step is chosen at the click, not here, because CountDown may have set m_bEnter
        // since. Until then a refresh loads the app config again.
        view.m_UI_reflash.OnClick(() => Continue(m_bEnter ? CmdConstant.LoginToServer : CmdConstant.LoadAppConfig));
        ShowRefresh(Text(m_bEnter ? 100054 : 100053), isUsable: m_bEnter);
        if (!m_bEnter)
        {
            m_refreshTime = Time.RealNow + CoreUtils.Config.maintainRefreshTime;
            m_coolDown = Timer.Start(1, CoolDown, looped: true, realTime: true);
        }

        m_countdown = Timer.Start(1, CountDown, looped: true, realTime: true);
        ShowRest();
    }

    private void ShowNotice(int title, string notice)
    {
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(title));
        view.m_lbl_languageText_LanguageText.text = notice;
    }

    private void ShowLink(int textId, Func<string?> address)
    {
        view.m_UI_facebook.SetText(Text(textId));
        view.m_UI_facebook.OnClick(() => LocalPages.Visit(address()));
    }

    private void ShowRefresh(string text, bool isUsable)
    {
        view.m_UI_reflash.SetText(text);
        view.m_UI_reflash.SetGray(!isUsable);
    }

    private void ShowRest() =>
        view.m_lbl_Tip_LanguageText.text = Text(100052, FormatRest(Rest > TimeSpan.Zero ? Rest : TimeSpan.Zero));

    private void CountDown()
    {
        // Each tick works the rest out anew from the end time, so late ticks add up to no error.
        ShowRest();
        if (Rest > TimeSpan.Zero)
            return;

        m_bEnter = true;
        ShowRefresh(Text(100054), isUsable: true);
        Continue(CmdConstant.LoginToServer);
    }

    private void CoolDown()
    {
        var left = m_refreshTime - Time.RealNow;
        // The cast drops the fraction: with 3.4 seconds left the button shows 3, and during the
        // last second 0. Only below zero does the timer cancel itself and the button become
        // usable.
        if (left >= 0)
        {
            ShowRefresh(Text(100138, (int)left), isUsable: false);
            return;
        }

        m_coolDown?.Cancel();
        ShowRefresh(Text(100053), isUsable: true);
    }

    // The timers stop first: one that fired during the closing clip would start the login a second time.
    private void Continue(Note step)
    {
        StopTimers();
        UI.s_Maintain.Close();
        Notify(step);
    }

    private void StopTimers()
    {
        // The fields keep their timers after a cancel, so CoolDown's may be cancelled here a
        // second time. For an update both are null.
        m_countdown?.Cancel();
        m_coolDown?.Cancel();
    }
}
