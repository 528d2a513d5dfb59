/*
 * Fills a list with a row for each mail of the bundle, up to the configured emailMessageSave. The
 * title is taken from the first mail, so the list of mails must not be empty.
 */
namespace Client;

/// <summary>What has been written on alliances' boards, a row for each message.</summary>
public partial class UI_Item_MailType12_SubView : IMailBody
{
    private const int NotOpenText = 100045;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_sv_list_view_ListView.Fill<UI_Item_MailType12List_SubView>(Math.Min(mails.Count, Data.Config.emailMessageSave), (row, i) =>
        {
            row.m_UI_Model_PlayerHead.LoadPlayerIcon(mails[i].headId, mails[i].headFrameId);
            row.m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat(mails[i].sendTime);
            // Each message looks up its own table row, since kind belongs to the first mail.
            // Without a row the text stays empty.
            row.m_lbl_message_LanguageText.text = MailTexts.KindOf(mails[i]) is { } own ? MailTexts.BodyOf(mails[i], own) : "";
            row.m_img_reddot_PolygonImage.SetVisible(!mails[i].IsRead);
            row.m_btn_look_GameButton.OnClick(() => Tip.CreateTip(NotOpenText).Show());
        });
    }
}
