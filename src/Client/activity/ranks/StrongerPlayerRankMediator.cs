using Protomsg;

namespace Client;

/// <summary>The final rankings of the past contests for the strongest lord, the newest first.</summary>
public sealed class StrongerPlayerRankMediator(SceneObject go) : WindowMediator<StrongerPlayerRankView>(go)
{
    protected override void Listen() => On<MsgCL2GSActivityCommandHistoryBordReply>(ShowContests);

    protected override void InitData() => Send(new MsgCL2GSActivityCommandHistoryBordRequest());

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);

    private void ShowContests(MsgCL2GSActivityCommandHistoryBordReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        var contests = reply.Boards.OrderByDescending(board => board.StartTime).ToList();
        view.m_lbl_no_rank_LanguageText.SetVisible(contests.Count == 0);
        view.m_sv_list_ListView.Fill<UI_Item_StrongerPlayerRank_SubView>(contests.Count, (block, index) =>
        {
            block.m_sv_list_item_ListView.SetParentListView(view.m_sv_list_ListView);
            block.Refresh(contests[index], contests.Count - index);
        });
    }
}

/// <summary>One past contest with its best lords.</summary>
public partial class UI_Item_StrongerPlayerRank_SubView
{
    private const int NumberText = 762198, DateText = 100717;

    public void Refresh(CommandHistoryRankboard contest, int number)
    {
        var places = contest.Data.OrderBy(place => place.Rank).ToList();
        m_lbl_name_LanguageText.Set(NumberText, number);
        m_lbl_time_LanguageText.Set(DateText, ServerTimeModule.Instance.ConvertToUTCTime((long)contest.StartTime)
            .ToString("d", LanguageUtils.Culture));
        m_sv_list_item_ListView.Fill<UI_Item_EventTypeRankItem_2_SubView>(places.Count, (row, index) => row.Refresh(places[index], index));
    }
}
