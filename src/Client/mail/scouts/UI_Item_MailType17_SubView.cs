/*
 * Lists the visits of other players' scouts under one common title. Refresh takes the title from
 * the first mail, so the list must not be empty, and has ShowVisit fill a row from each mail. A
 * row combines the mail's own time and read state with the scout order in its body.
 */
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>Who has scouted the player's city, troops or alliance, a row for each time.</summary>
public partial class UI_Item_MailType17_SubView : IMailBody
{
    private const int TroopText = 300065, CityText = 570083;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_sv_list_view_ListView.Fill<UI_Item_MailBeScout_SubView, EmailInfo>(mails, ShowVisit);
    }

    private static void ShowVisit(UI_Item_MailBeScout_SubView row, EmailInfo mail)
    {
        // A body that cannot be read still gets a row, filled from an empty order.
        var visit = MailBody.Of(mail).content as ScoutCommonContent ?? new();
        var (spy, type) = (visit.Owner ?? new(), visit.EntityType);
        row.m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat(mail.sendTime);
        // Troops and cities have fixed texts; other targets are named by their place, or left
        // blank if none is found.
        row.m_lbl_name_LanguageText.text = type is KEntityTypeMarch or KEntityTypeGuildMarch or KEntityTypeCollect ? Text(TroopText)
            : type == KEntityTypeCastle ? Text(CityText)
            : PlaceLook.Of(type, (int)visit.ConfigId)?.Name ?? "";
        row.m_lbl_desc_LanguageText.text = MailTexts.KindOf(mail) is { } kind ? MailTexts.BodyOf(mail, kind) : "";
        row.m_lbl_playername.SetLinkText(MailBody.PlayerName(spy));
        row.m_lbl_playername.m_btn_treaty_GameButton.OnClick(() => UI.s_OtherPlayerInfo.Show((long)spy.PlayerId));
        row.m_UI_PlayerHead.LoadPlayerIcon2(visit.Target?.PlayerHead);
        row.m_img_reddot_PolygonImage.SetVisible(!mail.IsRead);
        // The link depends on a position being present, since SetPlace is called with it.
        row.m_lbl_linkImageText.SetVisible(visit.TargetPos != null);
        if (visit.TargetPos != null)
            row.m_lbl_linkImageText.SetPlace(visit.TargetPos);
    }
}
