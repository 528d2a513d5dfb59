/*
 * Lists the inactive players named in the first mail. Refresh fills the list, and ShowMember draws
 * a row and wires its button to the one menu that the rows share. The menu is filled when it
 * opens, with writing a chat and with asking for removal through MemberErrands.
 */
using Protomsg;

namespace Client;

/// <summary>The members who have long been away, those away longest first. Each can be written to or removed.</summary>
public partial class UI_Item_MailType18_SubView : IMailBody
{
    private long m_mailId;

    private MemberMenu Menu => field ??= new MemberMenu(gameObject);

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        // The list goes back to its top for another mail but not when the same one is redrawn. The
        // comparison needs the old m_mailId, so the field is set afterwards.
        m_sv_list_view_ListView.Fill<UI_Item_MailType18List_SubView, InactiveData>(
            mails[0].inactivePlayers, ShowMember, rewind: mails[0].emailIndex != m_mailId);
        m_mailId = mails[0].emailIndex;
    }

    private static void Write(MailPlayerData member)
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Proxy<ChatProxy>().BeginChat((long)member.PlayerId, member.Name, member.Head, 0, "");
    }

    private void ShowMember(UI_Item_MailType18List_SubView row, InactiveData absentee)
    {
        // An entry without a player is drawn from an empty record instead of failing.
        var member = absentee.Player ?? new();
        row.m_UI_Model_PlayerHead.LoadPlayerIcon2(member.Head);
        row.m_lbl_name_LanguageText.text = MailBody.Plain(member.Name);
        row.m_lbl_time_LanguageText.text = UIHelper.FormatEmailSendTime(absentee.LastLoginTime);
        row.m_btn_clikPlayer_GameButton.OnClick(() => Menu.Open(row.m_btn_clikPlayer_GameButton.Object, menu =>
        {
            Menu.Offer(menu.m_UI_mail, () => Write(member));
            Menu.Offer(menu.m_UI_remove, () => MemberErrands.AskToRemove((long)member.PlayerId));
        }));
    }
}
