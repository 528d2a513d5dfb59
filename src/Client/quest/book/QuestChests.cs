using Protomsg;

namespace Client;

/// <summary>The bar of the day's points with its five chests.</summary>
internal sealed class QuestChests
{
    private const int PointsText = 700024, PointsName = 700006, NeededText = 700030, OpenedText = 700031;
    private const double OpeningSeconds = 0.5;

    private readonly UI_Win_QuestView m_view;
    private readonly UI_Item_QuestBox_SubView[] m_questBoxes;
    private readonly List<TaskActivityRewardDefine> m_stages;
    private readonly RequestLock m_request = new();

    public QuestChests(UI_Win_QuestView view)
    {
        m_view = view;
        m_questBoxes =
        [
            view.m_UI_Item_QuestBox20, view.m_UI_Item_QuestBox40, view.m_UI_Item_QuestBox60, view.m_UI_Item_QuestBox80, view.m_UI_Item_QuestBox100,
        ];
        m_stages = [.. Data.All<TaskActivityRewardDefine>().Where(stage => stage.castleLevel == Tasks.DailyTaskLevel).OrderBy(stage => stage.stage)];
        view.m_pb_ap_GameSlider.MaxValue = 100;
        foreach (var (stage, box) in m_stages.Zip(m_questBoxes))
            box.AddClickEvent(() => Press(stage, box));
        foreach (var box in m_questBoxes.Skip(m_stages.Count))
            box.SetVisible(false);
    }

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    public void Refresh()
    {
        foreach (var (stage, box) in m_stages.Zip(m_questBoxes))
        {
            if (Tasks.IsDailyRewardReceived(stage.stage))
                box.SetOpened();
            else if (Tasks.DailyScore < stage.activePoints)
                box.SetClose();
            else
                box.SetStay();
        }

        m_view.m_pb_ap_GameSlider.Value = Tasks.DailyScore;
        m_view.m_lbl_aptext_LanguageText.Set(PointsText, Text(PointsName), Tasks.DailyScore);
    }

    private void Press(TaskActivityRewardDefine stage, UI_Item_QuestBox_SubView box)
    {
        var isOpened = Tasks.IsDailyRewardReceived(stage.stage);
        if (isOpened || Tasks.DailyScore < stage.activePoints)
        {
            BoxRewardTip.Show(stage.reward, Text(isOpened ? OpenedText : NeededText, stage.activePoints), isOpened, box.gameObject);
            return;
        }

        m_request.Send<MsgGS2CLTaskDailyTaskAwardBoxReply>(() => Tasks.GetDailyTaskBox(stage.stage), reply =>
        {
            if (reply.ErrorCode == 0)
                ShowContent(stage.reward, box);
        });
    }

    private static void ShowContent(int rewardGroup, UI_Item_QuestBox_SubView box)
    {
        box.SetOpen();
        Timer.Start(OpeningSeconds, () =>
        {
            if (Proxy<RewardGroupProxy>().GetRewardDataByGroup(rewardGroup) is { Count: > 0 } rewards)
                Notify(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = rewards });
        }, owner: box.gameObject);
    }
}
