using Protomsg;

namespace Client;

/// <summary>An invitation to an alliance. Each button first asks whether the alliance still exists.</summary>
public partial class UI_Item_MailType6_SubView : IMailBody
{
    private const int GoneText = 570101, InThisText = 730364, InAnotherText = 730363, FullText = 730072;

    /// <summary>Who leaves the letter has answered it all the same.</summary>
    private readonly RequestLock m_search = new();

    private static EmailProxy Mail => Proxy<EmailProxy>();

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var mail = mails[0];
        m_UI_Item_MailTitle.Refresh(kind, mail);
        m_lbl_mes_LanguageText.text = MailTexts.BodyOf(mail, kind);
        var (inviting, answer) = (mail.guildData ?? new(), (GuildInviteeOpType)Mail.GetGuildInviteMailOperatorType(mail.MailInfo.ReadFlag));

        // Whoever is in that alliance has said yes, even if the link has lost the answer.
        if (inviting.GuildId != 0 && (long)inviting.GuildId == Proxy<AllianceProxy>().GetGuildId())
            answer = GuildInviteeOpType.KInviteeOpTypeAgree;

        m_UI_GuildFlag.setData(inviting.Icon);
        m_lbl_name_LanguageText.text = MailBody.PlayerName(inviting.Name, inviting.ShortName);
        m_btn_join.SetVisible(answer == GuildInviteeOpType.KInviteeOpTypeNone);
        m_btn_reject.SetVisible(answer == GuildInviteeOpType.KInviteeOpTypeNone);
        m_lbl_join_LanguageText.SetVisible(answer == GuildInviteeOpType.KInviteeOpTypeAgree);
        m_lbl_reject_LanguageText.SetVisible(answer == GuildInviteeOpType.KInviteeOpTypeRefuse);
        m_btn_info_GameButton.OnClick(() => Search(inviting, inviting.GuildId, found =>
        {
            if (UI.s_Email.IsActive)
                UI.s_AllianceInfo.Show(found);
        }));
        m_btn_join.m_btn_languageButton_GameButton.OnOrder(() => Search(inviting, mail.emailIndex, found => Join(mail, found)));
        m_btn_reject.m_btn_languageButton_GameButton.OnOrder(() => Search(inviting, mail.emailIndex,
            found => Mail.AnswerInvitation(mail.emailIndex, (long)found.GuildId, GuildInviteeOpType.KInviteeOpTypeRefuse)));
    }

    private static void Join(EmailInfo mail, GuildBriefData alliance)
    {
        var own = Proxy<AllianceProxy>().GetGuildId();
        if (own != 0 || alliance.MemberCount >= alliance.MemberLimit)
        {
            Tip.CreateTip(own == 0 ? FullText : own == (long)alliance.GuildId ? InThisText : InAnotherText).Show();
            return;
        }

        Mail.AnswerInvitation(mail.emailIndex, (long)alliance.GuildId, GuildInviteeOpType.KInviteeOpTypeAgree);
        UI.s_Email.Close();
    }

    /// <param name="alliance">The one that invites.</param>
    /// <param name="order">The first answer to a letter counts, and looking at the alliance is none.</param>
    /// <param name="whenFound">Gets what the server knows of it.</param>
    private void Search(GuildBriefData alliance, object order, Action<GuildBriefData> whenFound) => m_search.InTurn(
        () => m_search.Send<MsgGS2CLGuildSearchReply>(
            new MsgCL2GSGuildSearchRequest { SearchCondition = new() { GuildId = alliance.GuildId } },
            reply =>
            {
                if (reply is { ErrorCode: 0, Guilds: [var found, ..] })
                    whenFound(found);
                else
                    Tip.CreateTip(GoneText).Show();
            }),
        order: order);
}
