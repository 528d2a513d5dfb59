/*
 * Lists the community pages, one button for each, and hands each button a request that tells the
 * server which page was used and for which event.
 */
using Protomsg;

namespace Client;

/// <summary>Invites the player to the community's pages in his language.</summary>
public partial class UI_Item_EventStrongerPlayer4_SubView
{
    protected override void Draw()
    {
        ShowNames(m_lbl_title_LanguageText, m_lbl_desc_LanguageText);
        ClientUtils.LoadSprite(m_img_mon_PolygonImage, Row.foreground_item);
        var pages = UI_Win_CommunityMediator.Pages();
        m_UI_Item_PlayerDataBtn.Repeat(pages.Count, (button, index) => button.SetPage(pages[index], () => Send(
            new MsgCL2GSCommunityShareRequest { CommunityId = (uint)pages[index].ID, ActivityId = (uint)Row.id })));
    }
}
