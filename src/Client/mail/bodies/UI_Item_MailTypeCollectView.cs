/*
 * Lists gathering reports, a row for each mail. Refresh sets the title from the first mail, and
 * OnCollectionItem fills a row from the report in the mail's body, with name and icon from
 * SourceOf.
 */
namespace Client;

/// <summary>The gathering reports, a row for each.</summary>
public partial class UI_Item_MailTypeCollectView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_sv_list_view_ListView.Fill<UI_Item_CollectReportView, EmailInfo>(mails, OnCollectionItem);
    }

    private static void OnCollectionItem(UI_Item_CollectReportView row, EmailInfo mail)
    {
        // Called for its effect: reading the body fills resourceCollectReport, which the next line
        // needs.
        MailBody.Of(mail);
        var report = mail.resourceCollectReport ?? new CollectReport();
        // A type id without a table row is logged and ends here, before the row is touched.
        if (SourceOf(report) is not var (nameId, icon))
        {
            Log.Error($"服务器下发的采集邮件资源类型有误{report.resourceTypeId}");
            return;
        }

        ClientUtils.LoadSprite(row.m_img_icon_PolygonImage, icon);
        row.m_lbl_name_LanguageText.Set(nameId);
        // The total includes the extra, so it is taken off first: 1200 with 200 extra shows 1000
        // and +200.
        row.m_lbl_languageText_LanguageText.text = ClientUtils.FormatComma(report.resource - report.extraResource);
        row.m_lbl_add_LanguageText.text = report.extraResource > 0 ? "+" + ClientUtils.FormatComma(report.extraResource) : "";
        row.m_lbl_linkImageText.SetPlace(report.pos);
        row.m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat_MDHMS(mail.sendTime);
        row.m_img_reddot_PolygonImage.SetVisible(!mail.IsRead);
    }

    /// <summary>
    /// The report's type decides in which table the same id is looked up; null means that the table
    /// has no such row.
    /// </summary>
    private static (int NameId, string Icon)? SourceOf(CollectReport report) => report.type == CollectReport.ResourcePoint
        ? Data.Find<ResourceGatherTypeDefine>(report.resourceTypeId) is { } point ? (point.l_nameId, point.icon) : null
        : Data.Find<AllianceBuildingTypeDefine>(report.resourceTypeId) is { } centre ? (centre.l_nameId, centre.iconImg) : null;
}
