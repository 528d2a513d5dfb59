/*
 * Keeps the task rows of the main screen up to date and carries out claims. OnUpdateTaskStatistics
 * takes a new list from TaskProxy and binds each row to its task. A tap on a finished one runs
 * Claim, then ShowClaimed on success, and both outcomes come to EndClaim, which refreshes the rows
 * and starts a claim that is still to follow. PixelsToClear and MakeRoomForMenu only read where
 * the strip lies, so that a building's menu can be moved from under it.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The tasks beside the city. An open one leads to where it is done; a finished one is claimed with a tap.</summary>
public sealed class TaskStrip(MainInterfaceView view)
{
    private const int ChapterText = 1951020, ProgressText = 181104;
    /// <summary>
    /// MenuReach is in the local units of the list, not in pixels: the distance kept from the
    /// menu's middle to each side.
    /// </summary>
    private const float MenuReach = 160, MoveMilliseconds = 200;
    private const int RowsInCity = 2, RowsOnMap = 1;
    private const string ClaimClip = "UA_Item_HotTask_Off";

    private readonly TaskClaim m_claim = new();
    private List<TaskInfo> m_taskContentList = [];
    /// <summary>
    /// Set while a claimed row shrinks. OnUpdateTaskStatistics returns early meanwhile, so the list
    /// keeps its order under the animation.
    /// </summary>
    private bool m_isInTaskAni;

    public ListView List => view.m_sv_list_tasks_ListView;

    public bool HasMainTask { get; private set; }

    /// <summary>Whether the first row asks for something that is already being done.</summary>
    public bool IsFirstUnderWay => m_taskContentList is [var first, ..] && TaskWork.IsUnderWay(first);

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    /// <summary>The rows stand still during a claim, whose end catches up.</summary>
    public void OnUpdateTaskStatistics()
    {
        if (m_isInTaskAni || m_claim.IsWaiting)
            return;

        m_taskContentList = Tasks.GetTaskList();
        HasMainTask = m_taskContentList.Exists(task => task.taskPageType == EnumTaskPageType.TaskMain);
        view.m_btn_blue_GameButton.SetVisible(m_taskContentList.Count > 0);
        ShowRows();

        // A row that has shrunk with a claim gets its own size again.
        List.Fill(m_taskContentList.Count, new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            ItemEnter = item => ItemTaskEnter(item.go!.ViewAs<UI_Item_HotTask_SubView>(), m_taskContentList[item.index]),
        });
        RefreshTaskRedPointView();
    }

    /// <summary>Moves the city until the menu of a building is beside the tasks. One that moves already has been led there.</summary>
    public void MakeRoomForMenu(long building)
    {
        var camera = WorldMainCamera.Instance!;
        if (camera.IsAutoMoving() || BuildingAnchor.Of(building) is not { } anchor)
            return;

        var pixels = PixelsToClear(camera.GetCamera().WorldToScreenPoint(anchor.Position).AsVector2());
        if (pixels == 0)
            return;

        // The point that now lies this many pixels left of the middle becomes the middle, so the
        // whole scene shifts right by as much. On a screen 1920 wide with 200 pixels to clear, the
        // point at 760 goes to 960, and a menu at 300 goes to 500. A negative number shifts it
        // left.
        var centre = camera.GetTouchTerrainPos(camera.GetCamera(), (Screen.Width / 2f) - pixels, Screen.Height / 2f);
        camera.ViewTerrainPos(centre.X, centre.Z, MoveMilliseconds);
    }

    /// <summary>How far a menu must move along the screen to stand beside the tasks; 0 if it does not cover them.</summary>
    /// <param name="menu">Its middle, in pixels.</param>
    public float PixelsToClear(Vector2 menu)
    {
        var strip = List.Object.Rect()!;
        // Nothing has to be cleared while a guide leads the camera or while the strip is fully
        // transparent.
        if (GuideLimits.LeadsCamera || CanvasGroup.AlphaAt(strip.Object) <= 0)
            return 0;

        var place = Vector2.Zero;
        strip.ScreenToLocal(menu, CoreUtils.uiManager.GetUICamera(), ref place);
        // In Arabic the menu is pushed out past the left edge of the strip, otherwise past the
        // right one. The sign lets one formula serve both.
        var (edge, side) = LanguageUtils.IsArabic() ? (strip.Rect.X, -1) : (strip.Rect.XMax, 1);
        // Signed way from the menu's middle to the place where it just clears the edge. With the
        // edge at 300 and the menu at 350 it is 300 + 160 - 350 = 110; at 500 it is -40, which
        // means that it is clear already.
        var room = edge + (side * MenuReach) - place.X;
        // A menu that lies wholly above or below the strip needs no move either. The way is in
        // local units, so the target is turned back into screen pixels before the menu's own X is
        // taken off.
        return room * side <= 0 || place.Y - MenuReach > strip.Rect.YMax || place.Y + MenuReach < strip.Rect.Y
            ? 0
            : strip.LocalToScreen(place + new Vector2(room, 0)).X - menu.X;
    }

    /// <summary>The map is for looking at: there only the first task stays.</summary>
    public void ShowRows() => ShowRows(Global<GlobalViewLevelMediator>().IsInCity());

    public void ShowRows(bool isInCity)
    {
        // Only the limit changes here; the list itself is filled with all tasks. Five tasks give a
        // limit of two rows in the city and one on the map.
        var limit = view.m_sv_list_tasks_LengthLimit;
        limit.MostRows = isInCity ? RowsInCity : RowsOnMap;
        limit.ShowRows(m_taskContentList.Count);
    }

    public void StopWaiting() => m_claim.StopWaiting();

    private static void ShowChapter(UI_Item_HotTask_SubView row)
    {
        // The box moves only when all tasks of the chapter are claimed, as with 5 of 5. The tap
        // opens the task window and claims nothing from here.
        var claimed = Tasks.GetTaskChapterFinishCount(Tasks.ChapterId, out var count);
        row.m_lbl_title_LanguageText.Set(ChapterText, Tasks.ChapterId);
        row.m_lbl_desc_LanguageText.Set(ProgressText, claimed, count);
        row.m_UI_Model_AnimationBox.SetVisible(claimed == count);
        row.m_UI_Item_HotTask_GameButton.OnClick(() => UI.s_Taskinfo.Show());
    }

    private void RefreshTaskRedPointView()
    {
        var waiting = Tasks.GetRedPoint();
        view.m_img_taskredpot_PolygonImage.SetVisible(waiting != 0);
        view.m_lbl_taskreddotcount_LanguageText.text = UIHelper.NumerBeyondFormat(waiting);
    }

    private void ItemTaskEnter(UI_Item_HotTask_SubView row, TaskInfo task)
    {
        // Undoes what a claim may have left on the row. ShowClaimed switches the animator on, so
        // it is switched off before alpha and scale are set; a running clip could write over them.
        row.m_UI_Item_HotTask_Animator.Enabled = false;
        row.m_UI_Item_HotTask_CanvasGroup.Alpha = 1;
        row.gameObject.LocalScale = Vector3.One;
        row.gameObject.Name = $"{task.taskID}";
        row.m_lbl_title_LanguageText.Color = task.taskPageType == EnumTaskPageType.TaskMain
            ? ColorHelper.Instance?.GetColor(ColorEnumType.MainInterfaceMainTaskTitleColor) ?? Color.White
            : Color.White;
        // The chapter's row has its own texts and its own tap, so it must leave before the lines
        // below bind it as a task to claim or to go to.
        if (task.taskPageType == EnumTaskPageType.TaskChapter)
        {
            ShowChapter(row);
            return;
        }

        if (task.taskState == TaskState.received)
            Log.Error("已完成的任务");

        var isFinished = task.taskState == TaskState.finished;
        row.m_lbl_title_LanguageText.Set(task.l_nameId);
        row.m_lbl_desc_LanguageText.text = task.DescWithProgress;
        row.m_UI_Model_AnimationBox.SetVisible(isFinished);
        // The tap holds the task itself and not its index, so it still means the same task after
        // the list has been replaced.
        row.m_UI_Item_HotTask_GameButton.OnClick(isFinished ? () => Claim(task) : () => Notify(CmdConstant.GoScript, task));
        if (isFinished)
            row.m_UI_Item_HotTask_ButtonAnimation.StopUpAni();
        else
            row.m_UI_Item_HotTask_ButtonAnimation.StartUpAni();
    }

    private void Claim(TaskInfo task)
    {
        // When Begin declines, nothing is asked here. A task that is to come next is handed out by
        // End, in EndClaim.
        if (!m_claim.Begin(task))
            return;

        m_claim.Ask(task, claimed: () => ShowClaimed(task), failed: EndClaim);
    }

    private void EndClaim()
    {
        // The flag must fall before the refresh, which would otherwise return at once. The next
        // claim starts last, so that its row is looked up in the list as it is by then.
        m_isInTaskAni = false;
        OnUpdateTaskStatistics();
        if (m_claim.End() is { } next)
            Claim(next);
    }

    private void ShowClaimed(TaskInfo task)
    {
        // The tip comes before the search for the row, so it is shown even when the row is not
        // there to be animated.
        Notify(CmdConstant.TipRewardGroup, task.rewardGroupDataList);
        var place = m_taskContentList.IndexOf(task);
        // The task may have no row object at this moment. Then there is nothing to shrink, and the
        // claim has to be ended here, since no animation will do it.
        if (List.GetItemByIndex(place)?.go?.ViewAs<UI_Item_HotTask_SubView>() is not { } row)
        {
            EndClaim();
            return;
        }

        foreach (var reward in task.rewardGroupDataList)
        {
            if (reward.SoldierData is { } soldiers)
                Orders.FlyToPower(SoldierProxy.InOwnColours(soldiers.icon), row);
            else
                UIHelper.FlyRewardEffect(row.m_root_RectTransform, reward);
        }

        m_isInTaskAni = true;
        var animator = row.m_UI_Item_HotTask_Animator;
        animator.Enabled = true;
        animator.Play(ClaimClip, normalizedTime: 0);
        // The row shrinks for as long as the clip plays, and EndClaim runs as the callback. The
        // strip depends on that call: without it the flag stays set and the rows are not refreshed
        // again.
        List.UpdateItemSizeByScale(place, animator.GetClipLength(ClaimClip), EndClaim);
    }
}
