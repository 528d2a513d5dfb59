/*
 * Draws the day's score on a slider, sets each chest to closed, ready or emptied, and answers
 * presses. A press on a ready chest asks the server, plays the opening once the reply says it is
 * paid, and announces the rewards half a second later. Other presses show a tip. The set of
 * opening chests keeps redraws away from a box until its animation ends, and the list of unseen
 * rewards lets the window tell of them if it closes in between.
 */
using Protomsg;

namespace Client;

/// <summary>The bar of the day's points with its five chests.</summary>
internal sealed class QuestChests
{
    private const int PointsText = 700024, PointsName = 700006, NeededText = 700030, OpenedText = 700031;
    private const double RewardSeconds = 0.5, OpeningSeconds = 1;

    private readonly UI_Win_QuestView m_view;
    private readonly UI_Item_QuestBox_SubView[] m_questBoxes;

    /// <summary>The chests that are being opened. Each looks so until it is empty.</summary>
    private readonly HashSet<UI_Item_QuestBox_SubView> m_opening = [];

    /// <summary>What each chest that is opening has given.</summary>
    private readonly List<List<RewardGroupData>> m_unseen = [];

    public QuestChests(UI_Win_QuestView view)
    {
        m_view = view;
        // The order must follow that of the sorted stages, since boxes and stages are paired by
        // index.
        m_questBoxes =
        [
            view.m_UI_Item_QuestBox20, view.m_UI_Item_QuestBox40, view.m_UI_Item_QuestBox60, view.m_UI_Item_QuestBox80, view.m_UI_Item_QuestBox100,
        ];
        view.m_pb_ap_GameSlider.MaxValue = 100;
        // The stage is looked up at the press and not here, so that a box follows the stages that
        // are valid then.
        foreach (var (index, box) in m_questBoxes.Index())
            box.OnClick(() => Press(Stages[index], box));
    }

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    /// <summary>They change at midnight, when the town hall has grown.</summary>
    private static List<TaskActivityRewardDefine> Stages =>
        [.. Data.All<TaskActivityRewardDefine>().Where(stage => stage.castleLevel == Tasks.DailyTaskLevel).OrderBy(stage => stage.stage)];

    public void Refresh()
    {
        var stages = Stages;
        m_questBoxes.Fill(stages.Count, (box, index) =>
        {
            if (!m_opening.Contains(box))
                ShowState(box, stages[index]);
        });
        m_view.m_pb_ap_GameSlider.Value = Tasks.DailyScore;
        m_view.m_lbl_aptext_LanguageText.Set(PointsText, Text(PointsName), Tasks.DailyScore);
    }

    private static void ShowState(UI_Item_QuestBox_SubView box, TaskActivityRewardDefine stage)
    {
        // Received goes first, as an emptied chest also has enough points. For a stage of 40
        // points, a score of 35 gives a closed chest and 40 a ready one.
        if (Tasks.IsDailyRewardReceived(stage.stage))
            box.SetOpened();
        else if (Tasks.DailyScore < stage.activePoints)
            box.SetClose();
        else
            box.SetStay();
    }

    private void Press(TaskActivityRewardDefine stage, UI_Item_QuestBox_SubView box)
    {
        if (m_opening.Contains(box))
            return;

        var isOpened = Tasks.IsDailyRewardReceived(stage.stage);
        if (isOpened || Tasks.DailyScore < stage.activePoints)
        {
            BoxRewardTip.Show(stage.reward, Text(isOpened ? OpenedText : NeededText, stage.activePoints), isOpened, box.gameObject,
                closesAtTouch: true);
            return;
        }

        // The models hear of the reply first, and would show an empty chest at once.
        m_opening.Add(box);
        // While this is false, the release ends the opening and redraws the chest. After a paid
        // reply the timer in Open does so, and the animation is not cut short.
        var isPaid = false;
        var isSent = Tasks.Chests.Send<MsgGS2CLTaskDailyTaskAwardBoxReply>(() => Tasks.GetDailyTaskBox(stage.stage), reply =>
        {
            isPaid = reply.ErrorCode == 0;
            if (isPaid)
                Open(stage.reward, box);
        }, released: () =>
        {
            if (!isPaid)
                EndOpening(box);
        });

        // The book before this one is still opening it.
        if (!isSent)
            m_opening.Remove(box);
    }

    /// <summary>For a player who leaves while a chest opens.</summary>
    public void TellUnseen()
    {
        m_unseen.ForEach(RewardNews.Tell);
        m_unseen.Clear();
    }

    private void Open(int rewardGroup, UI_Item_QuestBox_SubView box)
    {
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(rewardGroup) ?? [];
        if (m_view.gameObject.IsMissing())
        {
            RewardNews.Tell(rewards);
            return;
        }

        // From here until the reward timer fires, TellUnseen would report these rewards.
        m_unseen.Add(rewards);
        box.SetOpen();
        Timer.Start(OpeningSeconds, () => EndOpening(box), owner: box.gameObject);
        Timer.Start(RewardSeconds, () =>
        {
            m_unseen.Remove(rewards);
            Notify(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = rewards });
        }, owner: box.gameObject);
    }

    private void EndOpening(UI_Item_QuestBox_SubView box)
    {
        // The box must leave the set before the redraw, or Refresh would pass it over.
        m_opening.Remove(box);
        if (m_view.gameObject.Exists())
            Refresh();
    }
}
