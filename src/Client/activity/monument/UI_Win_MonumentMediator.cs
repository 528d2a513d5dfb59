/*
 * Runs the window of chapters. Opening it queries the server, and the query is repeated while the
 * window lives. The reply is stored by MonumentMsgGlobalMediator, whose UpdateMonumentInfos notice
 * leads to Refresh here, so the reports are read from PlayerProxy and not from the reply. A claim
 * that succeeds sends a new query, which brings the rows up to date the same way.
 */
using Protomsg;

namespace Client;

/// <summary>The kingdom's chapters, each with its goal, the player's share and the reward.</summary>
public sealed class UI_Win_MonumentMediator(SceneObject go) : WindowMediator<UI_Win_MonumentView>(go)
{
    private const int LevelText = 183018;

    /// <summary>So many chapters stand in the window without scrolling.</summary>
    private const int ChaptersInView = 3;

    private const double PatienceSeconds = 0.3, QuerySeconds = 10;

    private readonly List<EvolutionMilestoneDefine> m_milestones =
        [.. Data.All<EvolutionMilestoneDefine>().OrderBy(row => row.order)];

    /// <summary>
    /// Set by the first fill; it ends the waiting, the jump to the current chapters and the closing
    /// on errors.
    /// </summary>
    private bool m_isInitedListView;

    public enum EventState
    {
        NotOpen,
        Opend,
        Doing,
        Closed,
    }

    /// <summary>The last seconds count as over, so that nobody claims too early or too late.</summary>
    public static EventState GetEventState(MileStonePlayerRewardInfo? info)
    {
        // With EndTime 100 the chapter runs at 96, as 99 < 100, and is over from 97 on.
        const long Margin = 3;
        // No report and an end time of 0 both mean that the chapter isn't open.
        return info is not { EndTime: >= 1 } ? EventState.NotOpen
            : ServerNow + Margin < info.EndTime ? EventState.Doing : EventState.Closed;
    }

    protected override void Listen()
    {
        On(CmdConstant.UpdateMonumentInfos, Refresh);
        On<MsgGS2CLMileStoneInfoReply>(reply =>
        {
            // Once the list has been filled, a failed query leaves it standing and the next one
            // may succeed.
            if (reply.ErrorCode != 0 && !m_isInitedListView)
                Close();
        });
    }

    protected override void InitData()
    {
        Proxy<PlayerProxy>().SendMonumentInfo();
        Every(QuerySeconds, Proxy<PlayerProxy>().SendMonumentInfo);
        // A reply within this time has set the flag, so the waiting picture doesn't flash up.
        After(PatienceSeconds, () => view.m_img_wait_PolygonImage.SetVisible(!m_isInitedListView));
    }

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);

    private void Refresh()
    {
        // The ids must differ, as ToDictionary throws on a repeated one. Chapters without a report
        // get null.
        var reports = Proxy<PlayerProxy>().GetMonumentInfos().ToDictionary(info => (int)info.MileStoneId);
        view.m_sv_list_view_ListView.Fill<UI_Item_MonumentProjectView, EvolutionMilestoneDefine>(
            m_milestones, (item, row) => item.Show(row, reports.GetValueOrDefault(row.order), Claim));
        // Only on the first fill, or each repeated query would pull the list from where the player
        // has scrolled. Five reports give JumpTo(3); three or fewer need no jump.
        if (!m_isInitedListView && reports.Count > ChaptersInView)
            view.m_sv_list_view_ListView.JumpTo(reports.Count - 2);
        m_isInitedListView = true;
        view.m_img_wait_PolygonImage.SetVisible(false);
    }

    private void Claim(UI_Item_MonumentProjectView item, int milestone)
    {
        var least = CoreUtils.Config.milestone_getreward_lv;
        if (Proxy<PlayerProxy>().Level < least)
        {
            Tip.CreateTip(LevelText, least).Show();
            return;
        }

        Request<MsgGS2CLMileStoneGetRewardReply>(new MsgCL2GSMileStoneGetRewardRequest { MileStoneId = (uint)milestone }, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            item.FlyRewards(Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(reply.Ress));
            Proxy<PlayerProxy>().SendMonumentInfo();
        }, missed: reply =>
        {
            RewardNews.Tell(reply.Ress?.Res);
            Proxy<PlayerProxy>().SendMonumentInfo();
        });
    }
}
