/*
 * Shows the mails of one kind as a single list under a common head taken from the first, with
 * sender, time, unread mark and load in each row.
 */
namespace Client;

/// <summary>The caravans that allies have sent, a row for each.</summary>
public partial class UI_Item_MailType11_SubView : IMailBody
{
    private const int FromText = 570076;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        // The configured emailResourceHelpSave caps the rows; mails beyond it are not shown.
        m_sv_list_view_ListView.Fill<UI_Item_Assistance_SubView>(Math.Min(mails.Count, Data.Config.emailResourceHelpSave), (row, i) =>
        {
            MailBody.Of(mails[i]);
            row.m_lbl_name_LanguageText.Set(FromText, MailBody.Plain(mails[i].senderName));
            row.m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat(mails[i].sendTime);
            row.m_img_reddot_PolygonImage.SetVisible(!mails[i].IsRead);
            row.m_pl_res.Refresh(mails[i].lstTransportRes);
        });
    }
}
