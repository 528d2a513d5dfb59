/*
 * Lists the alliances by what they have done for one chapter. The opener passes the chapter's
 * report and the id of the text that words a value. InitData keeps that id and then queries the
 * server, and the reply fills the rows through Fill, which reads the id.
 */
using Protomsg;

namespace Client;

/// <summary>How much each alliance has done for a chapter.</summary>
public sealed class UI_Win_MonumentAllianceShowMediator(SceneObject go) : WindowMediator<UI_Win_MonumentAllianceShowView>(go)
{
    private const int NobodyText = 570029;

    private int m_allianceRankDesc;

    protected override void Listen() => On<MsgGS2CLMileStoneRankListReply>(OnRanks);

    protected override void InitData()
    {
        // Without a report and an int in this order no query is sent, and the list stays unfilled.
        if (view.data is not object[] opened || opened is not [MileStonePlayerRewardInfo milestone, int valueText, ..])
            return;

        m_allianceRankDesc = valueText;
        Proxy<PlayerProxy>().SendMonumentRankList((int)milestone.MileStoneId);
    }

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);

    private void OnRanks(MsgGS2CLMileStoneRankListReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // The rank is the place in this order, so equal values get different ranks and keep the
        // order in which they came.
        var alliances = (reply.RankList?.List ?? []).OrderByDescending(alliance => alliance.Value).ToList();
        // An empty ranking still shows one row: its GuildId stays 0, which Fill words with
        // NobodyText, and its value is 0.
        if (alliances.Count == 0)
            alliances.Add(new MileStoneRankGuildInfo { GuildIcon = AllianceSigns.GetDefaultGuildFlagSign() });
        view.m_sv_list_view_ListView.Fill<UI_Item_AllianceProjectView>(alliances.Count, (row, index) => Fill(row, alliances[index], index + 1));
    }

    private void Fill(UI_Item_AllianceProjectView row, MileStoneRankGuildInfo alliance, int rank)
    {
        UI_Item_EventTypeRankItem_SubView.ShowRank((uint)rank, row.m_lbl_rank_LanguageText, row.m_img_rank_PolygonImage);
        // Odd ranks get the background, which stripes the list.
        row.m_img_bg_PolygonImage.SetVisible(rank % 2 == 1);
        row.m_UI_GuildFlag.setData(alliance.GuildIcon);
        row.m_lbl_allianceName_LanguageText.text = alliance.GuildId == 0
            ? Text(NobodyText) : UI_Item_EventTypeRankItem_SubView.AllianceName(alliance.GuildShortName, alliance.GuildName);
        row.m_lbl_project_LanguageText.Set(m_allianceRankDesc, ClientUtils.FormatComma((long)alliance.Value));
    }
}
