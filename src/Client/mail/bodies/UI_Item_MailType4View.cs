/*
 * Lists what scouts have found, a row for each mail in the order given. Refresh takes the title
 * from the first mail and hands the list on; OnExploreItem then fills a row and wires its link and
 * its button to the same flight.
 */
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>What the scouts have found in the fog, the unexplored first.</summary>
public partial class UI_Item_MailType4View : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_sv_list_view_ListView.Fill<UI_Item_ExploreView, EmailInfo>(mails, OnExploreItem);
    }

    private static void OnExploreItem(UI_Item_ExploreView row, EmailInfo mail)
    {
        // The link and the jump both need the position, so a mail without one sets nothing.
        if (MailBody.Of(mail).content is not ScoutFindContent { Position: { } place } found)
            return;

        var (isExplored, isLandmark) = (MailPage.IsExplored(mail), found.EntityType is KEntityTypeTemple or KEntityTypePass);
        // A find without a look gets empty strings: its image is hidden, but text, time and jump
        // still work.
        var (name, icon) = PlaceLook.Of(found.EntityType, (int)found.EntityId) ?? ("", "");
        row.m_img_building_PolygonImage.SetVisible(icon.Length > 0);
        if (icon.Length > 0)
            ClientUtils.LoadSprite(row.m_img_building_PolygonImage, icon);
        row.m_lbl_name_LanguageText.text = name;
        row.m_lbl_desc_LanguageText.text = MailTexts.BodyOf(mail, MailTexts.KindOf(mail)!);
        row.m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat(mail.sendTime);
        row.m_img_reddot_PolygonImage.SetVisible(!mail.IsRead);
        row.m_btn_explore_GameButton.SetVisible(!isExplored);
        // An explored pass or temple shows neither the button nor this label; its link remains.
        row.m_lbl_explore_LanguageText.SetVisible(isExplored && !isLandmark);

        // The flight to a pass or temple also takes the mail's id and whether it is explored; the
        // other needs the position alone.
        Action jump = isLandmark
            ? () => DiscoveryFlight.JumpToPassOrTemple(place, mail.emailIndex, isExplored)
            : () => DiscoveryFlight.JumpToCaveOrValliage(place);
        row.m_lbl_linkImageText.SetPlace(place);
        row.m_lbl_linkImageText.m_btn_treaty_GameButton.OnClick(jump);
        row.m_btn_explore_GameButton.OnClick(jump);
    }
}
