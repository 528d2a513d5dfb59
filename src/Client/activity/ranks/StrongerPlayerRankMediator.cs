/*
 * Asks for the history of past contests when the window opens and lists them by start time once
 * the reply comes. Any reply takes the waiting sign away, but one with an error leaves the list
 * unfilled.
 */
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
        view.m_pl_wait.SetVisible(false);
        if (reply.ErrorCode != 0)
            return;

        var contests = reply.Boards.OrderByDescending(board => board.StartTime).ToList();
        view.m_lbl_no_rank_LanguageText.SetVisible(contests.Count == 0);
        view.m_sv_list_ListView.Fill<UI_Item_StrongerPlayerRank_SubView>(contests.Count, (block, index) =>
        {
            block.m_sv_list_item_ListView.SetParentListView(view.m_sv_list_ListView);
            // Numbers run against the order of the list: of five contests the newest, at index 0,
            // gets 5 and the oldest 1.
            block.Refresh(contests[index], contests.Count - index);
        });
    }
}
