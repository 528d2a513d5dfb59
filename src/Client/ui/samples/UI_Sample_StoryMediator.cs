/*
 * Offers buttons for the story's conversation, pointing fingers, chapter card and task book, and
 * fills two task entries with fixed texts. Most buttons just send a notification or show a window.
 * OpenChapter has more to do: it registers the models it needs and loads made-up tasks before it
 * shows the book.
 */
namespace Client;

/// <summary>The sample of conversations, fingers, the chapter's card and the tasks beside the city.</summary>
public sealed class UI_Sample_StoryMediator(SceneObject go) : WindowMediator<UI_Sample_StoryView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_StoryView.VIEW_NAME, typeof(UI_Sample_StoryView), UI.s_popWin);

    private const int FirstMeeting = 9001, Chapter = 2;

    /// <summary>Without the player's resources, which would need a city.</summary>
    private static readonly UIInfo s_book = new(UI_Win_QuestView.VIEW_NAME, typeof(UI_Win_QuestView), UI.s_popWin);

    /// <summary>
    /// Counts the presses of the Finger button and picks the arrow's next direction.
    /// </summary>
    private int m_fingers;

    protected override void BindUIData()
    {
        Fill(view.m_pl_task1, "A Roof for Everyone", "Upgrade the Town Hall (2/2)", isDone: true);
        Fill(view.m_pl_task2, "Daily Bread", "Build farms (1/3)", isDone: false);
    }

    protected override void BindUIEvent()
    {
        UI_Sample_HubMediator.Offer(view.m_btn_story1, "Conversation", () => Notify(CmdConstant.ShowNPCDiaglog, FirstMeeting));
        UI_Sample_HubMediator.Offer(view.m_btn_story2, "Finger", PointFromNextSide);
        UI_Sample_HubMediator.Offer(view.m_btn_story3, "Drag", ShowDrag);
        UI_Sample_HubMediator.Offer(view.m_btn_story4, "Chapter", () => UI.s_chapterScene.Show());
        UI_Sample_HubMediator.Offer(view.m_btn_story5, "Merchant", () => AppFacade.GetInstance().SendNotification(QuestRecordsCMD.MerchantPush));
        UI_Sample_HubMediator.Offer(view.m_btn_story6, "Chapter's tasks", OpenChapter);
    }

    private static void Fill(UI_Item_HotTask_SubView task, string title, string goal, bool isDone)
    {
        (task.m_lbl_title_LanguageText.text, task.m_lbl_desc_LanguageText.text) = (title, goal);
        // The animated box shows for a finished task and is hidden for the other.
        task.m_UI_Model_AnimationBox.SetVisible(isDone);
    }

    private static void OpenChapter()
    {
        // The player and bag have to be there before the tasks; repeated calls do no harm, as they
        // return early.
        UI_Sample_ItemsMediator.RegisterModels();
        if (FindProxy<TaskProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new TaskProxy());

        TaskState[] states = [TaskState.received, TaskState.finished, TaskState.unfinished, TaskState.unfinished];
        // Zip stops at the shorter list, so the first four rows of the table get the four states
        // in turn. Unfinished tasks have a Num of 0, the others the full amount their row
        // requires.
        List<TaskInfo> tasks = [.. Data.All<TaskMainDefine>().Zip(states, (row, state) => new TaskInfo(row.id, row)
        {
            taskPageType = EnumTaskPageType.TaskChapter, taskState = state, Num = state == TaskState.unfinished ? 0 : row.require,
        })];
        Proxy<TaskProxy>().OpenChapter(Chapter, tasks);
        // Marks the first task, the one with the state received, after the chapter has been loaded
        // with it. The book is shown last, on the finished state.
        Proxy<TaskProxy>().SetTaskChapterReceived(tasks[0].taskID);
        s_book.Show();
    }

    private static void ShowDrag()
    {
        var camera = WorldMainCamera.Instance!;
        // The points are given as shares of the screen and turned into places on the ground, so
        // the drag fits different sizes. At 1920 by 1080 it runs from (1248, 324) to (1728, 648).
        var (from, to) = (Ground(0.65f, 0.3f), Ground(0.9f, 0.6f));
        UI.s_finger2.Show(new Finger2ViewData { BeginWorldPos = from, EndWorldPos = to });

        Vector3 Ground(float x, float y) => camera.GetTouchTerrainPos(camera.GetCamera(), Screen.Width * x, Screen.Height * y);
    }

    /// <summary>
    /// The remainder is taken before the 1 is added, so directions run from 1 to 8 and then start
    /// again at 1.
    /// </summary>
    private void PointFromNextSide() =>
        UIHelper.ShowFinger(new FingerTargetParam { AreaTarget = view.m_btn_story5.gameObject, ArrowDirection = m_fingers++ % 8 + 1 });
}
