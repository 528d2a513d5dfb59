/*
 * Fills one row of a board from a score entry and its zero-based place, taking name and head from
 * the alliance's member list.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>A member's place on one of the alliance's boards.</summary>
public partial class UI_Item_GuildRankingItem_SubView
{
    public void SetInfo(MemberRankInfo info, int index)
    {
        var alliance = Proxy<AllianceProxy>();
        // Nobody may be found under the id; the name is then a dash, while score and place still
        // show.
        var (member, playerId) = (alliance.GetGuildMember((long)info.PlayerId), (long)info.PlayerId);
        MemberBoard.ShowPlace(index, info.Score, m_lbl_rank_LanguageText, m_img_rank_PolygonImage);
        m_lbl_name_LanguageText.text = member?.Name ?? RankLooks.Dash;
        m_lbl_job_LanguageText.text = MemberBoard.OfficeOf(playerId);
        m_lbl_power_LanguageText.text = ClientUtils.FormatComma(info.Score);
        m_UI_PlayerHead.LoadPlayerIcon2(member?.Head);
        m_btn_btn_GameButton.OnClick(() => UIHelper.ShowPlayer(playerId));
    }
}
