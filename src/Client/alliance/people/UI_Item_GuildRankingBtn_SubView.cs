using Protomsg;

namespace Client;

/// <summary>A board of the alliance's members, with its leader. The kingdom's boards fill the same button themselves.</summary>
public partial class UI_Item_GuildRankingBtn_SubView
{
    public void SetBtnInfo(GuildMemberData? leader, RankingDefine board, Action<RankingDefine>? chosen)
    {
        m_lbl_title_LanguageText.Set(board.nameID);
        m_lbl_mid_LanguageText.text = leader?.Name ?? RankLooks.Dash;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, board.icon);
        m_btn_btn_GameButton.OnClick(() => chosen?.Invoke(board));
    }
}
