/*
 * Draws the opening event's panel, with its days, pages, task list, points and box. Draw checks
 * the stages against the buttons, restores the day and page last looked at and asks for the box's
 * state. Refresh redraws from m_currDay and m_currEvent, which the switching methods change before
 * they call it. The box's state is read from the record in Events and decides which days are open,
 * whether red dots appear and what a tap on the box does.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The kingdom's first days: tasks by day and page, and a chest that they fill.</summary>
public partial class UI_Item_EventTypeStartServer_SubView
{
    private const int PointsText = 145048, ProgressText = 181104, OpensText = 762141, ClaimText = 762149, ClaimedText = 762150, ChestText = 762253;
    /// <summary>
    /// Joins day and page into one number for the red dots: day 2, page 3 gives 23. Pages must stay
    /// below 10 to keep the numbers distinct.
    /// </summary>
    private const int KeyPerDay = 10;

    private static readonly Color s_pageOn = Color.Parse("#fffbee"), s_pageOff = Color.Parse("#ced8e4");

    /// <summary>
    /// Days counted from 1, as on the buttons.
    /// </summary>
    private readonly HashSet<int> m_dayRedDic = [];
    /// <summary>
    /// Numbers joined with KeyPerDay, so that a page's dot belongs to its day.
    /// </summary>
    private readonly HashSet<int> m_eventRedDic = [];
    private int m_currDay, m_currEvent;

    private HegemonyBeginActivity? Opening => Events.HegemonyBeginActivity;

    /// <summary>
    /// The order counts: a button's index plus 1 is its day. The array is built on first use and
    /// then kept.
    /// </summary>
    private UI_Model_EventTypeStartServerBtn_SubView[] Days => field ??= [m_btn_day1, m_btn_day2, m_btn_day3, m_btn_day4, m_btn_day5];

    private UI_Model_EventTypeStartServerCk2_SubView[] Pages => field ??= [m_ck_event1, m_ck_event2, m_ck_event3];

    private TaskBoxStatus BoxState => Opening?.BoxInfo.State ?? TaskBoxStatus.KTaskBoxStatusExecute;

    /// <summary>All, once the chest can be opened.</summary>
    private int OpenDay => BoxState < TaskBoxStatus.KTaskBoxStatusAward ? Opening?.DataDic.Count ?? 0 : Days.Length;

    protected override void BindEvent()
    {
        foreach (var (index, day) in Days.Index())
            day.m_UI_Model_EventTypeStartServerBtn_GameButton.OnClick(() => SwitchDay(index + 1));
        foreach (var (index, page) in Pages.Index())
            page.m_UI_Model_EventTypeStartServerCk2_GameToggle.OnChosen(() => SwitchEvent(index + 1));
        m_btn_box_GameButton.OnClick(OnClickBox);
        HearProgress();
        Hear(Refresh, CmdConstant.OpenServerBoxScheduleUpdate);
        // The place is saved when the panel closes, not on each switch, and Draw reads it back.
        Hear(() => Opening?.ActivityMark = (m_currDay, m_currEvent), CmdConstant.OnActivitySubViewClose);
        // Only a claim leads here, as a query's reply raises no such notice. The rewards fly from
        // the box.
        Hear<MsgCL2GSActivityBoxStatusReply>(reply => UIHelper.FlyRewardEffect(m_btn_box_GameButton.Object.Rect(),
            Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(reply.Awards), sendTips: false), CmdConstant.ReceiveOpenServerBox);
    }

    protected override void Draw()
    {
        ShowNames(m_lbl_name_LanguageText, m_lbl_tagline_LanguageText);
        ShowPeriod(m_lbl_life_LanguageText);
        m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(Row.id);
        OfferRules(m_btn_info_GameButton);
        // Days and stages are paired by position below, and Zip would silently drop the surplus of
        // either, so a differing count closes the window instead.
        if (Opening is not { } opening || opening.allStageDefines.Count != Days.Length)
        {
            Log.Error($"设置阶段名称时，阶段数和UI配置数不一致, 配置:{Opening?.allStageDefines.Count} , UI：{Days.Length}");
            UI.s_eventDate.Close();
            return;
        }

        foreach (var (day, stage) in Days.Zip(opening.allStageDefines))
            day.m_lbl_name_LanguageText.Set(stage.desc);
        (m_currDay, m_currEvent) = opening.ActivityMark;
        // The saved day may not be open now. A mark of 302 means day 3, page 2; with only two days
        // open the panel starts at day 1, page 1.
        if (m_currDay > OpenDay)
            (m_currDay, m_currEvent) = (1, 1);
        Events.ClaimHegemonyBeginActivityBox(Row.id, isCliam: false);
    }

    protected override void Refresh()
    {
        if (Opening?.ScheduleData.GetScheduleData() is not { } progress)
            return;

        // Must come before the buttons and tabs are drawn, since they read the two sets it fills.
        UpdateDayEventRedpotData(progress);
        // The index counts from 0 and OpenDay from 1: with two days open, indexes 2 to 4, that is
        // days 3 to 5, are locked.
        foreach (var (index, day) in Days.Index())
            day.Show(isSelect: index + 1 == m_currDay, isLock: index >= OpenDay, m_dayRedDic.Contains(index + 1));
        foreach (var (index, page) in Pages.Index())
            ShowPage(page, index + 1);
        RefreshSchedule(progress);
        RefreshBox();
        RefreshEventList(progress);
    }

    private void SwitchDay(int day)
    {
        // Tapping the current day keeps the page, whereas a change of day goes back to page 1.
        if (day == m_currDay)
            return;

        if (day > OpenDay)
        {
            Log.Info("不运行切换");
            return;
        }

        (m_currDay, m_currEvent) = (day, 1);
        Refresh();
    }

    private void SwitchEvent(int page)
    {
        m_currEvent = page;
        Refresh();
    }

    /// <summary>Named after its first task.</summary>
    private void ShowPage(UI_Model_EventTypeStartServerCk2_SubView page, int number)
    {
        // An empty page yields id 0, and where no task is found the tab gets an empty name.
        var first = TasksOf(m_currDay, number).FirstOrDefault();
        page.m_lbl_name_LanguageText.text = Events.GetTaskDefine(first) is { } task ? Text(task.title) : "";
        page.m_lbl_name_LanguageText.Color = number == m_currEvent ? s_pageOn : s_pageOff;
        // Set without notice, because a change that reported itself would call SwitchEvent and so
        // Refresh again from within Refresh.
        page.m_UI_Model_EventTypeStartServerCk2_GameToggle.SetIsOnWithoutNotify(number == m_currEvent);
        page.m_img_red_PolygonImage.SetVisible(m_eventRedDic.Contains((m_currDay * KeyPerDay) + number));
    }

    /// <summary>
    /// A missing record, day or page gives an empty list, so callers need no null checks.
    /// </summary>
    private List<int> TasksOf(int day, int page) => Opening?.DataDic.GetValueOrDefault(day)?.GetValueOrDefault(page) ?? [];

    private void RefreshEventList(ActivityScheduleData progress)
    {
        // Takes the phase from the record, which SetBoxState moves to FollowUp once the box can be
        // claimed or is complete.
        var isExpire = Opening!.ScheduleData.ActivityType2 == ActivityPhase.FollowUp;
        var status = progress.GetBehaviorList().ToDictionary(task => task.Id, progress.GetReceiveStatus);
        // Higher status values come first, and tasks of equal status follow the table's order. A
        // task without a status sorts with the enum's default.
        var tasks = TasksOf(m_currDay, m_currEvent).OrderByDescending(id => status.GetValueOrDefault(id))
            .ThenBy(id => Events.GetTaskDefine(id)?.order).ToList();
        m_sv_list_ListView.FillSteadily<UI_Item_EventType2Item_SubView, int>(
            tasks, id => (id, null), (row, id) => row.Refresh2(id, progress, isExpire));
    }

    /// <summary>Days and pages with something to claim, while it still can be.</summary>
    private void UpdateDayEventRedpotData(ActivityScheduleData progress)
    {
        // Cleared before the phase is checked, so that the old dots vanish when the event ends.
        m_dayRedDic.Clear();
        m_eventRedDic.Clear();
        if (Opening!.ScheduleData.ActivityType2 != ActivityPhase.Running)
            return;

        foreach (var task in progress.GetBehaviorList().Where(task => progress.GetReceiveStatus(task) == ActivityTaskStatus.Claimable))
        {
            // A task whose stage isn't found counts for day 0, which no button shows.
            var day = Events.GetStageDefine(task.Stage)?.stageid ?? 0;
            m_dayRedDic.Add(day);
            m_eventRedDic.Add((day * KeyPerDay) + task.Page);
        }
    }

    private void RefreshSchedule(ActivityScheduleData progress)
    {
        // The total takes in the tasks of all stages, the points only those listed in rewardId.
        // With tasks worth 10, 20 and 30, and the first two listed, that is 30 of 60 and a bar at
        // 0.5.
        var total = Opening!.allStageDefines.SelectMany(Events.GetStageTaskDefine).Sum(task => task.specialNum);
        var points = progress.Info.rewardId.Sum(id => Events.GetTaskDefine((int)id)?.specialNum ?? 0);
        m_lbl_num_LanguageText.Set(PointsText, points);
        m_lbl_val_LanguageText.Set(ProgressText, points, total);
        // An event without points would divide by zero, so its bar stays empty.
        m_pb_rogressBar_GameSlider.Value = total == 0 ? 0 : (float)points / total;
    }

    private void RefreshBox()
    {
        var (canClaim, isClaimed) = (BoxState == TaskBoxStatus.KTaskBoxStatusAward, BoxState == TaskBoxStatus.KTaskBoxStatusComplete);
        m_UI_10029.SetVisible(canClaim);
        m_img_box_red_PolygonImage.SetVisible(canClaim);
        m_UI_Model_AnimationBox.SetBox(isClaimed, canClaim, m_btn_box_GameButton);
        // The label may still run a countdown from the last refresh, with other words and another
        // end.
        m_lbl_gettime_LanguageText.StopCountdown();
        m_lbl_gettime_LanguageText.Color = ColorHelper.ColorOf(ColorEnumType.ActivityCanClaimRewardText);
        // Opening can't be null here, because Refresh returns early without a record.
        var (row, end) = (Opening!.ScheduleData.Define, Opening.ScheduleData.Info.TimeEnd);
        if (canClaim || isClaimed)
        {
            // The event is shown for a while after its end, and then closes.
            CountDown(m_lbl_gettime_LanguageText, end + row.showTime, _ => Text(canClaim ? ClaimText : ClaimedText));
            return;
        }

        // Replaces the colour set above, which is meant for a box that can be claimed or has been.
        m_lbl_gettime_LanguageText.Color = Color.White;
        // At zero the box's state is taken from the clock without waiting for the server. The
        // refresh then finds it claimable and takes the branch above.
        m_lbl_gettime_LanguageText.CountDownTo(end, () =>
        {
            Events.RefreshHegemonyBeginBoxState();
            Refresh();
        }, left => Text(OpensText, ClientUtils.FormatCountDown((int)left)));
    }

    private void OnClickBox()
    {
        // The empty replied leaves the drawing to the notices that BindEvent listens for.
        if (BoxState == TaskBoxStatus.KTaskBoxStatusAward)
        {
            // The box's state, which the panel has asked for, comes in the same reply. A request that was refused unread is answered without a
            // word of what it was.
            Events.Claims.SendAmongOthers<MsgCL2GSActivityBoxStatusReply>(
                OpeningEvent.BoxRequest(Row.id, isClaim: true), isOwn: reply => reply.Isaward || reply.ErrorCode != 0, replied: _ => { });
            return;
        }

        // In the other states a tap only previews the contents, read from the first task of the
        // page on view. A page without tasks shows nothing.
        if (Events.GetTaskDefine(TasksOf(m_currDay, m_currEvent).FirstOrDefault()) is { } task)
        {
            BoxRewardTip.Show(task.specialReward, Text(ChestText), BoxState == TaskBoxStatus.KTaskBoxStatusComplete,
                m_btn_box_GameButton.Object, showAmounts: false);
        }
    }
}
