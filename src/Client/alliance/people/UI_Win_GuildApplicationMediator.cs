/*
 * Lists the applicants held by the alliance proxy and sends a yes or no for each. Opening draws
 * what the proxy already has and asks the server for the list; the proxy's notice then draws it
 * again. An answer goes out through OfferAnswer, which marks the applicant in m_answered, and
 * comes back in OnAnswered, which lifts the mark. Both end in ReApplyList, so the buttons follow
 * the marks.
 */
using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>Who wants to join the alliance, for those who may let them in.</summary>
public sealed class UI_Win_GuildApplicationMediator(SceneObject go) : WindowMediator<UI_Win_GuildApplicationView>(go)
{
    private const int TitleText = 730089, NoRightText = 730136, FullText = 730072, TurnedDownText = 730092;

    /// <summary>The applicants whose answer the server has not confirmed yet.</summary>
    private readonly HashSet<ulong> m_answered = [];

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen()
    {
        On(CmdConstant.AllianceApplys, ReApplyList);
        On<MsgGS2CLGuildAnswerApplyReply>(OnAnswered);
    }

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        ReApplyList();
        Alliance.SendGuildListApplicant();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    private void ReApplyList()
    {
        // The list is given a copy, so that OnAnswered can remove an applicant from the proxy's
        // list without changing the rows in use.
        List<ApplicantData> applicants = [.. Alliance.GetGuildApplicants()];
        view.m_sv_list_ListView.FillSteadily(applicants, applicant => (applicant.PlayerId, null), shown =>
        {
            view.m_img_polygonImage_PolygonImage.SetVisible(shown.Count == 0);
            return new() { ItemEnter = item => FillRow(item.go!.ViewAs<UI_Item_GuildApplicationView>(), shown[item.index]) };
        }, emptyNote: view.m_lbl_languageText_LanguageText);
    }

    private void FillRow(UI_Item_GuildApplicationView row, ApplicantData applicant)
    {
        row.m_btn_head1_GameButton.OnClick(() => UI.s_OtherPlayerInfo.Show((long)applicant.PlayerId));
        row.m_lbl_name_LanguageText.text = applicant.Name;
        row.m_lbl_kill_LanguageText.text = ClientUtils.FormatComma((long)applicant.KillCount);
        row.m_lbl_power_LanguageText.text = ClientUtils.FormatComma((long)applicant.BattlePower);
        row.m_UI_PlayerHead.LoadHeadCountry(0, applicant.Head);
        OfferAnswer(row.m_btn_yes_GameButton, applicant, agree: true);
        OfferAnswer(row.m_btn_no_GameButton, applicant, agree: false);
    }

    private void OfferAnswer(GameButton button, ApplicantData applicant, bool agree)
    {
        // The mark is kept by player, so one answer disables both the yes and the no button until
        // the reply comes.
        button.SetInteractable(!m_answered.Contains(applicant.PlayerId));
        button.OnOrder(() =>
        {
            if (!Alliance.GetSelfRoot(GuildRoot.checkInvice))
            {
                Tip.CreateTip(NoRightText).Show();
                return;
            }

            // Only a yes needs a seat: with 100 members of 100 it stops here, while a no still
            // goes out. Without alliance data the limit is null, the comparison is false and the
            // request is sent.
            if (agree && Alliance.GetGuildAllMembers().Count >= Alliance.GetGuild()?.MemberLimit)
            {
                Tip.CreateTip(FullText).Show();
                return;
            }

            // The mark must be set before ReApplyList, which reads it to disable the buttons.
            m_answered.Add(applicant.PlayerId);
            Alliance.SendApplyPlayer(applicant, agree);
            ReApplyList();
        });
    }

    private void OnAnswered(MsgGS2CLGuildAnswerApplyReply reply)
    {
        // A request that was refused unread is answered without a name.
        m_answered.RemoveWhere(id => reply.PlayerId == 0 || reply.PlayerId == id);
        var applicants = Alliance.GetGuildApplicants();
        var isRefused = reply.ErrorCode != 0;
        // An applicant who no longer exists leaves the list just as an answered one does. After
        // another error the row stays, and its buttons work again because the mark is lifted.
        var isGone = !isRefused || (ErrorCode)reply.ErrorCode == ErrorCode.KEcguildApplicantNoExist;
        if (isGone && applicants.Find(applicant => applicant.PlayerId == reply.PlayerId) is { } answered)
        {
            if (!isRefused && !reply.Agree)
                Tip.CreateTip(TurnedDownText, RichText.Escape(answered.Name)).Show();
            applicants.Remove(answered);
        }

        ReApplyList();
    }
}
