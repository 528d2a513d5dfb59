using System.Globalization;

namespace Client;

/// <summary>Stops the login for an update or a maintenance, and takes it up again when the player may go on.</summary>
public sealed class UI_Win_MainTainMediator(SceneObject go) : WindowMediator<UI_Win_MainTainView>(go)
{
    private readonly CustomerService _service = new();
    private TessivServerConfig? serverConfig;
    private Timer? m_Timer1;
    private Timer? m_Timer2;

    /// <summary>The maintenance is over, so the refresh button enters the game.</summary>
    private bool bEnter;

    /// <summary>The real time from which the player may refresh.</summary>
    private double refreshTime;

    private TimeSpan Rest => (serverConfig?.update?.isMaintain?.endAt ?? default) - LoginRules.Now;

    public override void WinFocus() => CoreUtils.uiManager.SetGuideStatus(true);

    public override void WinClose()
    {
        StopTimers();
        CoreUtils.uiManager.SetGuideStatus(false);
    }

    // A login window that is still fading out clears the guide status, so that alone does not keep this one open.
    public override bool onMenuBackCallback() => true;

    internal static string FormatRest(TimeSpan rest) => rest.Days < 1
        ? rest.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture)
        : LanguageUtils.getTextFormat(300090, $"{rest.Days:00}", $"{rest.Hours:00}", $"{rest.Minutes:00}", $"{rest.Seconds:00}");

    protected override void InitData()
    {
        view.m_UI_Model_Window_TypeMid.SetCloseVisible(false);
        serverConfig = LoginRules.Config;
        switch ((MaintainType)view.data!)
        {
            case MaintainType.Normal:
                ShowMaintenance();
                break;
            case MaintainType.ForceUpdate:
                ShowUpdate(serverConfig?.messages?.content?.forceUpdate, isForced: true);
                break;
            case MaintainType.OptionalUpdate:
                ShowUpdate(serverConfig?.messages?.content?.update, isForced: false);
                break;
        }
    }

    protected override void BindUIEvent() => view.m_btn_service_GameButton.AddClickEvent(_service.OnClick);

    private static string OrStandard(string? notice, int textId) => string.IsNullOrEmpty(notice) ? LanguageUtils.getText(textId) : notice;

    private void ShowUpdate(string? notice, bool isForced)
    {
        ShowNotice(100056, OrStandard(notice, isForced ? 1930006 : 1930005));
        ShowLink(100058, () => serverConfig?.update?.googleUrl);
        view.m_tip.Object.SetActive(false);

        view.m_UI_ExitGame.gameObject.SetActive(isForced);
        view.m_UI_ExitGame.m_lbl_Text_LanguageText.text = LanguageUtils.getText(100059);
        view.m_UI_ExitGame.AddClickEvent(GameLoop.RequestQuit);

        view.m_UI_reflash.gameObject.SetActive(!isForced);
        view.m_UI_reflash.SetText(LanguageUtils.getText(100057));
        view.m_UI_reflash.AddClickEvent(() => Continue(CmdConstant.LoginPopCheck));
    }

    private void ShowMaintenance()
    {
        var period = serverConfig?.update?.isMaintain;
        var notice = OrStandard(serverConfig?.messages?.content?.maintain, 1930004);
        ShowNotice(550273, LoginRules.WithPeriod(notice, period?.startAt ?? default, period?.endAt ?? default));

        var isJapanese = LanguageUtils.GetLanguage() == (int)SystemLanguage.Japanese;
        ShowLink(isJapanese ? 100066 : 100055, () => HotfixUtil.getLanguageLink(isJapanese ? 4 : 1));

        bEnter = Rest <= TimeSpan.Zero;
        view.m_UI_ExitGame.gameObject.SetActive(false);
        view.m_UI_reflash.AddClickEvent(() => Continue(bEnter ? CmdConstant.LoginToServer : CmdConstant.LoadAppConfig));
        ShowRefresh(LanguageUtils.getText(bEnter ? 100054 : 100053), isUsable: bEnter);
        if (!bEnter)
        {
            refreshTime = Time.RealNow + CoreUtils.Config.maintainRefreshTime;
            m_Timer2 = Timer.Start(1, CoolDown, looped: true, realTime: true);
        }

        m_Timer1 = Timer.Start(1, CountDown, looped: true, realTime: true);
        ShowRest();
    }

    private void ShowNotice(int title, string notice)
    {
        view.m_UI_Model_Window_TypeMid.setWindowTitle(LanguageUtils.getText(title));
        view.m_lbl_languageText_LanguageText.text = notice;
    }

    private void ShowLink(int textId, Func<string?> address)
    {
        view.m_UI_facebook.SetText(LanguageUtils.getText(textId));
        view.m_UI_facebook.AddClickEvent(() => LocalPages.Visit(address()));
    }

    private void ShowRefresh(string text, bool isUsable)
    {
        view.m_UI_reflash.SetText(text);
        view.m_UI_reflash.SetGray(!isUsable);
    }

    private void ShowRest() =>
        view.m_lbl_Tip_LanguageText.text = LanguageUtils.getTextFormat(100052, FormatRest(Rest > TimeSpan.Zero ? Rest : TimeSpan.Zero));

    private void CountDown()
    {
        ShowRest();
        if (Rest > TimeSpan.Zero)
            return;

        bEnter = true;
        ShowRefresh(LanguageUtils.getText(100054), isUsable: true);
        Continue(CmdConstant.LoginToServer);
    }

    private void CoolDown()
    {
        var left = refreshTime - Time.RealNow;
        if (left >= 0)
        {
            ShowRefresh(LanguageUtils.getTextFormat(100138, (int)left), isUsable: false);
            return;
        }

        m_Timer2?.Cancel();
        ShowRefresh(LanguageUtils.getText(100053), isUsable: true);
    }

    // The timers stop first: one that fired during the closing clip would start the login a second time.
    private void Continue(string step)
    {
        StopTimers();
        CoreUtils.uiManager.CloseUI(UI.s_Maintain);
        SendNotification(step);
    }

    private void StopTimers()
    {
        m_Timer1?.Cancel();
        m_Timer2?.Cancel();
    }
}
