/*
 * Holds the record of the opening event, with its tasks sorted by day and page and the state of
 * its box. InitHegemonyBeginActivity makes the record for a schedule, sets the box by the clock
 * and asks the server, whose reply then replaces that state. Later the clock is consulted again
 * through RefreshHegemonyBeginBoxState. These paths meet in SetBoxState, which keeps the
 * schedule's phase in step with the box.
 */
using Protomsg;
using static Protomsg.TaskBoxStatus;

namespace Client;

/// <summary>The event of a kingdom's first days, and its box.</summary>
internal sealed class OpeningEvent(ActivityProxy events)
{
    public HegemonyBeginActivity? HegemonyBeginActivity { get; private set; }

    public static MsgCL2GSActivityBoxStatusRequest BoxRequest(int activityId, bool isClaim) =>
        new() { ActivityId = (uint)activityId, Isaward = isClaim };

    public void Forget() => HegemonyBeginActivity = null;

    public void InitHegemonyBeginActivity(int actId)
    {
        if (events.GetActivitySchedule(actId) is not { } schedule)
        {
            Log.Error($"GetOpenActivityDetail not find activityId:{actId}");
            return;
        }

        // A reconnect makes all schedules anew, and the record must not go on with the old one.
        if (HegemonyBeginActivity?.ScheduleData != schedule)
        {
            HegemonyBeginActivity = new HegemonyBeginActivity(schedule) { allStageDefines = StagesOf(schedule.Define) };
            // Gives the box a state until the server answers. The record must be assigned first,
            // since SetBoxState writes into it.
            SetBoxState(GetHegemonyBeginBoxState());
        }

        UpdateHegemonyBeginActivity(actId);
    }

    public void UpdateHegemonyBeginActivity(int actId)
    {
        if (HegemonyBeginActivity is not { } opening)
            return;

        // Started afresh, because adding to the old lists would enter each task twice on the next
        // update.
        opening.DataDic = [];
        foreach (var task in opening.ScheduleData.GetBehaviorList())
        {
            // The day is the stageid of the stage's row, not the task's Stage. A task whose stage
            // has no row is logged and left out.
            if (ActivityTables.GetStageDefine(task.Stage) is not { stageid: var day })
            {
                Log.Error($"读取阶段配置为空{task.Stage}");
                continue;
            }

            // TryAdd leaves an existing entry alone. A task with id 7 on page 1 of day 2 ends up
            // in DataDic[2][1].
            opening.DataDic.TryAdd(day, []);
            opening.DataDic[day].TryAdd(task.Page, []);
            opening.DataDic[day][task.Page].Add(task.Id);
        }

        ClaimHegemonyBeginActivityBox(actId, isCliam: false);
    }

    /// <summary>By the clock: the box can be claimed while the event is shown after its end.</summary>
    public TaskBoxStatus GetHegemonyBeginBoxState()
    {
        // With TimeEnd 1000 and showTime 200, the box waits up to 999, can be claimed from 1000 to
        // 1200, and counts as complete from 1201.
        if (HegemonyBeginActivity?.ScheduleData is not { } schedule || ServerNow < schedule.Info.TimeEnd)
            return KTaskBoxStatusExecute;

        return ServerNow > schedule.Info.TimeEnd + schedule.Define.showTime ? KTaskBoxStatusComplete : KTaskBoxStatusAward;
    }

    public void RefreshHegemonyBeginBoxState()
    {
        // A complete box is left alone: while the event is still shown, the clock alone would make
        // a claimed box claimable again.
        if (HegemonyBeginActivity is { BoxInfo.State: not KTaskBoxStatusComplete })
            SetBoxState(GetHegemonyBeginBoxState());
    }

    /// <param name="actId">The event.</param>
    /// <param name="isCliam">False only asks for the box's state.</param>
    public void ClaimHegemonyBeginActivityBox(int actId, bool isCliam) =>
        Send(BoxRequest(actId, isCliam));

    public void OnHegemonyBeginActivityBoxClaimReply(MsgCL2GSActivityBoxStatusReply info)
    {
        if (HegemonyBeginActivity == null)
        {
            Log.Error($"OnHegemonyBeginActivityBoxInfoReply 更新开服活动宝箱状态时，宝箱数据未初始化{info.ActivityId}");
            return;
        }

        // Taken from queries and claims alike, and before the notices below, whose listeners read
        // it.
        SetBoxState((TaskBoxStatus)info.Status);
        // A mere query ends here, without rewards or notices.
        if (!info.Isaward)
            return;

        RewardNews.Tell(info.Awards);
        Notify(CmdConstant.UpdateActivityReddot, (long)info.ActivityId);
        Notify(CmdConstant.ReceiveOpenServerBox, info);
        Notify(CmdConstant.OpenServerBoxScheduleUpdate);
    }

    /// <summary>
    /// Recomputes the box by the clock and sends notices only if it can be claimed now.
    /// </summary>
    public void OnHegemonyBeginActivityBoxOpen(int actId)
    {
        if (events.GetActivitySchedule(actId) == null)
            return;

        RefreshHegemonyBeginBoxState();
        if (HegemonyBeginActivity?.BoxInfo.State != KTaskBoxStatusAward)
            return;

        Notify(CmdConstant.OpenServerBoxScheduleUpdate);
        Notify(CmdConstant.UpdateActivityReddot, (long)actId);
    }

    private List<ActivityStageDefine> StagesOf(ActivityDefine row)
    {
        if (row.stageType != (int)ActivityStageType.KActivityStageTypeMultiStage)
            return [];

        foreach (var id in row.subactivity.Where(id => ActivityTables.GetStageDefine(id) == null))
            Log.Error($"霸业之初活动数据初始化时，ActivityDefine配置的多阶活动，阶段id找不到{id},{""}");
        // OfType drops the stages logged above. The order matters, because the panel pairs stages
        // with its day buttons by position.
        return [.. row.subactivity.Select(ActivityTables.GetStageDefine).OfType<ActivityStageDefine>().OrderBy(stage => stage.stageid)];
    }

    /// <summary>
    /// Needs a record. The comparison relies on the order of the enum: states below Award keep the
    /// event running, while Award and those above it move it to the follow-up. The red dot is
    /// marked as changed even if the state is the same.
    /// </summary>
    private void SetBoxState(TaskBoxStatus state)
    {
        var opening = HegemonyBeginActivity!;
        opening.BoxInfo.State = state;
        opening.ScheduleData.ActivityType2 = state < KTaskBoxStatusAward ? ActivityPhase.Running : ActivityPhase.FollowUp;
        opening.ScheduleData.IsReddotChange = true;
    }
}
