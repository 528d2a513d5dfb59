/*
 * Shows a shared mail either as a battle report or as a scout report, chosen by the SubType of the
 * share. Both views belong to the one window, and just the fitting one is made visible and filled.
 */
namespace Client;

/// <summary>A report that somebody has shared in the chat.</summary>
public sealed class UI_Win_MailFightReportMediator(SceneObject go) : WindowMediator<UI_Win_MailFightReportView>(go)
{
    private const int BattleReportText = 550092, ScoutReportText = 550119;

    // A link in the report flies there.
    protected override void Listen() => On(CmdConstant.CancelCameraFollow, () => Close());

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);

    protected override void BindUIData()
    {
        // Fails for missing data as well as for a share without MailData; the window then closes
        // itself shortly after instead of being filled.
        if (OpenData<ChatShareData?>(null) is not { MailData: { } report } share)
        {
            After(0.1, Close);
            return;
        }

        var isScouting = share.SubType == EnumChatShareDetailType.ScoutReport;
        view.m_lbl_title_LanguageText.Set(isScouting ? ScoutReportText : BattleReportText);
        view.m_UI_Item_MailFightReport.SetVisible(!isScouting);
        view.m_sv_scout_ListView.SetVisible(isScouting);
        if (isScouting)
            new MailPane(view.m_sv_scout_ListView).Show([report.MailInfo]);
        else
            view.m_UI_Item_MailFightReport.Refresh(report.MailDefine, report.MailInfo, isProcessGuide: false);
    }
}
