/*
 * Wires the buttons for managing the alliance and keeps their red dots and the quit button up to
 * date. Bind sets what stays the same, while Draw renews what depends on the player's role, so a
 * change of leader shows at the next redraw. Guarded wraps actions that need a right.
 */
namespace Client;

/// <summary>The page of the alliance's hall for running it, and for leaving.</summary>
internal sealed class GuildSettingPage : GuildPage
{
    private const int DisbandText = 730190, LeaveText = 730102, LeaveQuestionText = 730216, ConfirmText = 730154, CancelText = 730155;
    private const int NoEditText = 730156, NoRightText = 730136;
    private const int Quit = 1;

    private UI_Page_GuildSettingView m_view = null!;

    public override int TitleText => 730096;

    protected override string Template => RS.PageGuildSetting;

    /// <summary>
    /// Applicants raise the dot only for a player who may check them. It does nothing before Bind,
    /// and Draw catches up.
    /// </summary>
    public void CheckRedGuildApplys() =>
        m_view?.m_UI_check.SetRedDot(Alliance.GetSelfRoot(GuildRoot.checkInvice) && Alliance.GetGuildApplicants().Count > 0);

    public void CheckRedGuildSetting() => m_view?.m_UI_setting.SetRedDot(WelcomeMailReminder.IsDue);

    protected override void Bind(SceneObject page)
    {
        m_view = page.ViewAs<UI_Page_GuildSettingView>();
        m_view.m_UI_setting.OnClick(Guarded(GuildRoot.editInfo, NoEditText, () => UI.s_AllianceCreateWin.Show(false)));
        m_view.m_UI_list.OnClick(() => UI.s_AllianceJionList.Show());
        m_view.m_UI_board.OnClick(() => UI.s_AllianceRanking.Show());
        m_view.m_UI_check.OnClick(() => UI.s_AllianceJionReqList.Show());
        m_view.m_UI_invide.OnClick(() => UI.s_AllianceInvite.Show());
        m_view.m_UI_invide.SetVisible(false);
    }

    protected override void Draw()
    {
        CheckBtnRoot();
        CheckRedGuildApplys();
        CheckRedGuildSetting();
    }

    /// <summary>
    /// Gives back a handler and runs nothing itself. The right is therefore read at each press, and
    /// one lost since Bind leads to the refusal tip.
    /// </summary>
    private static Action Guarded(GuildRoot right, int refusalText, Action action) => () =>
    {
        if (Alliance.GetSelfRoot(right))
            action();
        else
            Tip.CreateTip(refusalText).Show();
    };

    /// <summary>
    /// The request to leave is sent from the confirming button alone; the cancelling one has no
    /// action.
    /// </summary>
    private static void AskToLeave() => Alert.CreateAlert(LeaveQuestionText, Text(LeaveText))
        .SetLeftButton(() => Alliance.SendExitGuild(Quit), Text(ConfirmText)).SetRightButton(null, Text(CancelText))
        .SetDestructive().SetSubject(nameof(AskToLeave)).Show();

    /// <summary>Lets the leader disband the alliance, and others leave it.</summary>
    private void CheckBtnRoot()
    {
        // Decides the name and the action together, so that the button can't say one thing and do
        // the other.
        var isLeader = Proxy<PlayerProxy>().Rid == Alliance.GetGuildMasterId();
        m_view.m_UI_quit.SetName(isLeader ? DisbandText : LeaveText);
        m_view.m_UI_quit.OnClick(isLeader
            ? Guarded(GuildRoot.endGuild, NoRightText, () => UI.s_AllianceExitConfirm.Show())
            : Guarded(GuildRoot.exit, NoRightText, AskToLeave));
    }
}
