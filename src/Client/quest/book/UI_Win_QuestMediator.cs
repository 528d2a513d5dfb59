/*
 * Runs the window of tasks, whose three pages are redrawn when the models tell of changes.
 * ShowPage chooses a page and RefreshCurPage fills it, using the helpers that BindUIData has made.
 * A claim goes through Claim, ShowClaimed and EndClaim: m_leavingPage freezes the page while the
 * server is asked and the row leaves, then the page is redrawn and the next claim begins. Each way
 * out of a claim has to reach EndClaim, or the page would stay frozen.
 */
using Protomsg;
using static Client.EnumTaskPageType;

namespace Client;

/// <summary>The book of tasks: the chapter, the main line with the side tasks, and the tasks of the day with their chests.</summary>
public sealed class UI_Win_QuestMediator(SceneObject viewComponent) : WindowMediator<UI_Win_QuestView>(viewComponent)
{
    private const int MainTitle = 700000, DailyTitle = 700003;

    private readonly TaskClaim m_claim = new();
    private QuestChests m_chests = null!;
    private QuestChapter m_chapter = null!;
    private WindowPages m_pages = null!;
    private Timer? m_timer;
    private EnumTaskPageType m_taskPageType;

    /// <summary>The page from which a claimed row is going, and which must not be redrawn under it.</summary>
    private EnumTaskPageType? m_leavingPage;

    /// <summary>
    /// True from the notice that a main task is being claimed until LetGuideGoOn sends the one that
    /// follows it.
    /// </summary>
    private bool m_isGuideWaiting;

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    private UI_Model_PageButton_Side_SubView[] Pages => [view.m_UI_Model_PageButton_1, view.m_UI_Model_PageButton_2, view.m_UI_Model_PageButton_3];

    public override void OnRemove()
    {
        base.OnRemove();
        // While the core is being cleared, just the waiting is stopped: no rewards are told and
        // the guide gets no notice.
        if (CoreUtils.IsClearCore)
        {
            m_claim.StopWaiting();
            return;
        }

        m_claim.Leave();
        m_chests.TellUnseen();
        LetGuideGoOn();
    }

    protected override void Listen()
    {
        On([CmdConstant.ActivePointChange, CmdConstant.ActivePointRewardsChange], () => m_chests.Refresh());
        On(CmdConstant.UpdateTaskStatisticsForUI, RefreshRedPointView);

        // A new day has other tasks, and so may have an entry after the link was lost.
        On<MsgGS2CLTaskDailyTaskInfoNotice>(_ => RefreshCurPage());
        On<MsgGS2CLTaskInfoNotice>(_ => RefreshCurPage());
        On(CmdConstant.TaskStateChange, task =>
        {
            // A change on another page needs no redraw, since ShowPage fills a page when it opens.
            // PageOf makes a side task count for the main page.
            if (PageOf(task) == m_taskPageType)
                RefreshCurPage();
        });
    }

    protected override void BindUIData()
    {
        m_chests = new QuestChests(view);
        m_chapter = new QuestChapter(view);
        m_pages = new(view.m_pl_chapter.Object, view.m_sv_questMain_ListView.Object, view.m_pl_daily.Object);
        view.m_UI_Model_PageButton_1.SetVisible(Tasks.ChapterId != TaskProxy.NoChapter);
        view.m_UI_Model_PageButton_2.SetVisible(Tasks.ShowOtherTask());
        view.m_UI_Model_PageButton_3.SetVisible(Tasks.ShowOtherTask());
        RefreshRedPointView();
        m_chests.Refresh();
        ShowPage(FirstPage());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window.setCloseHandle(Close);
        // Buttons count from 0 and pages from 1, so the button at index 2 opens the page of value
        // 3.
        foreach (var (index, page) in Pages.Index())
            page.m_btn_btn_GameButton.OnClick(() => ShowPage((EnumTaskPageType)index + 1));
    }

    /// <summary>Side tasks stand below the main one.</summary>
    private static EnumTaskPageType PageOf(TaskInfo task) => task.taskPageType == TaskSide ? TaskMain : task.taskPageType;

    /// <summary>One main task follows the other in the same place.</summary>
    private static (object Thing, object? Offer) PlaceOf(TaskInfo task) =>
        (task.itemType == TaskItemType.SideTask || task.taskPageType == TaskDaily ? task.taskID : task.itemType, null);

    /// <summary>
    /// ShowClaimed finds a task's row again by this tag, wherever the list has put it by then.
    /// </summary>
    private static string TagOf(TaskInfo task) => $"{task.taskID}";

    private EnumTaskPageType FirstPage()
    {
        // A link to a page goes before all other rules. A value outside the range is passed over,
        // and the rules below decide.
        if (view.data is FunctionJumpData { OpenUiConfig.UIType: var page } && page is >= (int)TaskChapter and <= (int)TaskDaily)
            return (EnumTaskPageType)page;
        if (GuideProxy.IsGuideing)
            return TaskMain;
        if (Tasks.ChapterId != TaskProxy.NoChapter)
            return TaskChapter;

        // The daily page wins only if it alone has something waiting: counts of 2 daily and 0 main
        // open it, while 2 and 1 open the main page.
        return Tasks.GetRedPoint(TaskDaily) != 0 && Tasks.GetRedPoint(TaskMain) == 0 ? TaskDaily : TaskMain;
    }

    private void ShowPage(EnumTaskPageType page)
    {
        // A hidden list stands still, and so would the row that folds away in it.
        view.m_sv_questMain_ListView.UpdateItemSizeEnd();
        view.m_sv_questDaily_ListView.UpdateItemSizeEnd();
        m_taskPageType = page;
        foreach (var (index, button) in Pages.Index())
            button.HideLight(index + 1 != (int)page);
        var content = ContentOf(page);
        content.SetActive(true);
        // Without this, pressing the daily button twice would leave two countdowns running. The
        // other pages run none.
        m_timer?.Cancel();
        if (page == TaskDaily)
        {
            RefreshTimer();
            m_timer = Every(1, RefreshTimer);
        }

        RefreshCurPage();
        m_pages.Show(content, () => view.m_UI_Model_Window.m_lbl_title_LanguageText.Set(page == TaskDaily ? DailyTitle : MainTitle));
    }

    private SceneObject ContentOf(EnumTaskPageType page) => page switch
    {
        TaskChapter => view.m_pl_chapter.Object,
        TaskMain => view.m_sv_questMain_ListView.Object,
        _ => view.m_pl_daily.Object,
    };

    private void RefreshTimer() => view.m_lbl_timetext_LanguageText.text =
        ClientUtils.FormatTimeTroop((int)ServerTimeModule.Instance.GetDistanceUTCNextDayTime());

    private void RefreshCurPage()
    {
        // What is skipped here is made good by EndClaim, which clears the mark and redraws. If the
        // player has turned to another page meanwhile, that one is still refreshed.
        if (m_leavingPage == m_taskPageType)
            return;

        if (m_taskPageType == TaskChapter)
            m_chapter.Refresh();
        else if (m_taskPageType == TaskMain)
            ShowMainList();
        else
            ShowDailyList();
    }

    private void ShowMainList()
    {
        view.m_sv_questMain_ListView.FillSteadily(Tasks.GetTaskListPageMain(), PlaceOf, tasks => new()
        {
            GetItemPrefabName = item => tasks[item.index].itemType switch
            {
                TaskItemType.MainTaskTitle => UI_Item_QuestMainTag_SubView.VIEW_NAME,
                TaskItemType.MainTask => UI_Item_QuestMain_SubView.VIEW_NAME,
                TaskItemType.SideTaskTile => UI_Item_QuestBranchTag_SubView.VIEW_NAME,
                _ => UI_Item_Quest_SubView.VIEW_NAME,
            },
            GetItemTag = item => TagOf(tasks[item.index]),
            GetSelfPrefabsSize = true,
            ItemEnter = item =>
            {
                // The list mixes titles with tasks, and titles have nothing to fill or claim.
                if (tasks[item.index] is { itemType: TaskItemType.MainTask or TaskItemType.SideTask } task)
                    FillRow(item, task);
            },
        });
    }

    private void ShowDailyList()
    {
        view.m_sv_questDaily_ListView.FillSteadily(
            Tasks.GetTaskListPagDaily(), PlaceOf,
            tasks => new()
            {
                GetItemTag = item => TagOf(tasks[item.index]), GetSelfPrefabsSize = true,
                ItemEnter = item => FillRow(item, tasks[item.index]),
            },
            emptyNote: view.m_lbl_dailyTaskComplete_LanguageText);
    }

    /// <summary>
    /// The row draws itself, but its claim button belongs to the window, which has to order the
    /// claims and freeze the page.
    /// </summary>
    private void FillRow(ListView.ListItem item, TaskInfo task)
    {
        var row = item.go!.ViewAs<UI_Item_QuestView>();
        row.Show(task);
        row.m_UI_Model_green.m_btn_languageButton_GameButton.OnClick(() => Claim(task));
    }

    private void Claim(TaskInfo task)
    {
        // The claim button also shows on a task that has been received, so the state is checked
        // again before anything is asked.
        if (task.taskState != TaskState.finished || !m_claim.Begin(task))
            return;

        if (task.taskPageType == TaskMain)
        {
            m_isGuideWaiting = true;
            Notify(CmdConstant.TaskFinishToGuideBefore, task);
        }

        // The claim changes the lists at once, but the row stays until the server has paid.
        m_leavingPage = PageOf(task);
        m_claim.Ask(task, claimed: () => ShowClaimed(task), failed: EndClaim);
    }

    private void ShowClaimed(TaskInfo task)
    {
        var list = task.taskPageType == TaskDaily ? view.m_sv_questDaily_ListView : view.m_sv_questMain_ListView;
        // With no row in the list there is nothing for rewards to fly from. They are announced by
        // the same notice that FlyRewards sends, and the claim ends at once.
        if (list.GetItemByTag(TagOf(task)) is not { go: { } go } item)
        {
            Notify(CmdConstant.TipRewardGroup, task.rewardGroupDataList);
            EndClaim();
            return;
        }

        var (row, isMain) = (go.ViewAs<UI_Item_QuestView>(), task.taskPageType == TaskMain);
        row.FlyRewards(task, view.m_img_apicon_PolygonImage);
        // A row is animated only if its page is still the one shown. Outside the main line the
        // rows below would move up, so this is left out while the pointer rests on the list.
        if (m_leavingPage == m_taskPageType && (isMain || !PointerRest.IsOn(list.Object)))
            row.Leave(item, list, EndClaim, isMain);
        else
            EndClaim();
    }

    /// <summary>
    /// The order matters: the mark must go before the redraw, or RefreshCurPage would return early,
    /// and the next claim comes last because it freezes a page again.
    /// </summary>
    private void EndClaim()
    {
        m_leavingPage = null;
        RefreshCurPage();
        LetGuideGoOn();
        if (m_claim.End() is { } next)
            Claim(next);
    }

    private void LetGuideGoOn()
    {
        if (!m_isGuideWaiting)
            return;

        // Cleared before the notice, so that the end of a claim and the closing of the window
        // cannot both send it.
        m_isGuideWaiting = false;
        Notify(CmdConstant.TaskFinishToGuideAfter);
    }

    private void RefreshRedPointView()
    {
        foreach (var (index, page) in Pages.Index())
        {
            // Page values start at 1 here as well, and a count of 0 hides the dot.
            var waiting = Tasks.GetRedPoint((EnumTaskPageType)index + 1);
            page.m_img_redpot_PolygonImage.SetVisible(waiting != 0);
            page.m_lbl_reddotcount_LanguageText.text = UIHelper.NumerBeyondFormat(waiting);
        }
    }
}
