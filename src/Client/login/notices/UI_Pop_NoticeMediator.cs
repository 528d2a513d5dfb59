namespace Client;

/// <summary>The announcement that the login stops for. Its button and the back key both let the login go on.</summary>
public sealed class UI_Pop_NoticeMediator(SceneObject go) : WindowMediator<UI_Pop_NoticeView>(go)
{
    private bool m_isAnswered;

    public override bool onMenuBackCallback()
    {
        GoOn();
        return true;
    }

    protected override void InitData() => view.m_lbl_Content_LanguageText.text = LoginRules.Config is { } config ? TextOf(config) : "";

    protected override void BindUIEvent() => view.m_UI_Model_DoubleLineButton_Blue.OnClick(GoOn);

    private static string TextOf(TessivServerConfig config)
    {
        var notice = config.messages.content.login is { Length: > 0 } own ? own : Text(1940016);
        return LoginRules.WithPeriod(notice, config.loginBox.startTime, config.loginBox.endTime);
    }

    // Not in WinClose: a reload closes the window too, and begins a chain of its own.
    private void GoOn()
    {
        if (m_isAnswered)
            return;

        m_isAnswered = true;
        UI.s_loginPop.Close();
        Notify(CmdConstant.AutoLogin);
    }
}
