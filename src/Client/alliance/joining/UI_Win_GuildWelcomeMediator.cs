namespace Client;

/// <summary>What a player without an alliance finds in place of its hall: the ways into one.</summary>
public sealed class UI_Win_GuildWelcomeMediator(SceneObject go) : WindowMediator<UI_Win_GuildWelcomeView>(go)
{
    private const int TitleText = 730021, JoinText = 730026, FoundText = 730027;
    private const int Guide = 4;

    public override void WinFocus() => Notify(CmdConstant.FuncGuideTrigger, Guide);

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(TitleText));
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_join.m_lbl_Text_LanguageText.Set(JoinText);
        view.m_btn_join.ShowLineTwo(false);
        view.m_btn_join.OnClick(() => GoTo(() => UI.s_AllianceJionList.Show()));
        view.m_btn_creat.m_lbl_text_LanguageText.Set(FoundText);
        view.m_btn_creat.OnClick(() => GoTo(() => UI.s_AllianceCreateWin.Show(true)));
    }

    /// <summary>The next window is asked for first, so that the pop-ups of the map stay closed.</summary>
    private void GoTo(Action next)
    {
        next();
        Close();
    }
}
