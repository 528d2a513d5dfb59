/*
 * Routes the server's event messages into two stores: PlayerProxy, which holds the events' times,
 * and ActivityProxy, which holds schedules and progress. Listen binds each message to its handler.
 * A list of events has to be applied before any progress, because progress is ignored until
 * IsInitActivity is set. Times pass through OnConvertActivityServerInfo on their way to the
 * schedules, so an event in its closing days is filed under the id of its follow-up.
 */
using Protocol;
using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about events to the player's times and to the schedules.</summary>
public sealed class ActivityMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ActivityMsgGlobalMediator);

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLAllActivityNotice>(notice => UpdateScheduleByActivityInfos(notice.Infos));
        On<MsgCL2GSAllActivityInfosReply>(OnEntryList);
        On<MsgGS2CLActivityRemoveNotice>(RemoveScheduleByActivityInfos);
        On<MsgGS2CLActivityStatusNotice>(OnActivityOutDateNotice);

        On<MsgGS2CLPlayerAllActivityNotice>(OnAllProgress);
        On<MsgGS2CLPlayerActivityNotice>(notice => UpdateScheduleByPlayerActivityInfo(notice.Info));
        On<MsgGS2CLPlayerActivityTaskUpdateNotice>(UpdateScheduleByActivityTask);
        On<MsgGS2CLPlayerActivityScoreNotice>(notice => Events.UpdateScheduleScore(notice.ActivityId, notice.SubId, (long)notice.Score));
        On<MsgGS2CLPlayerActivityBoxRewardNotice>(notice => Events.OnHegemonyBeginActivityBoxOpen(notice.ActivityId));

        On<MsgCL2GSActivityTaskAwardReply>(OnTaskClaimed);
        On<MsgCL2GSActivityCommand5RewardReply>(OnKillStageGift);
        On<MsgCL2GSActivityExchangeInfoReply>(reply => UnlessRefused(reply, Events.UpdateAllExchageData));
        On<MsgCL2GSActivityExchangeReply>(reply => UnlessRefused(reply, Events.UpdateExchageData));
        On<MsgCL2GSActivityBoxStatusReply>(OnOpeningBox);
        On(CmdConstant.SystemDayTimeChange, () => Events.OnChangeDay());
    }

    private static void UnlessRefused<TReply>(TReply reply, Action<TReply> apply) where TReply : IReply
    {
        // An ErrorCode of zero means that the server accepted the request; with any other, the
        // client's data stays as it was.
        if (reply.ErrorCode == 0)
            apply(reply);
    }

    private static bool IsKnown(uint activityId)
    {
        var isKnown = Data.Find<ActivityDefine>((int)activityId) != null;
        if (!isKnown)
            Log.Error($"{activityId}活动配置获取异常");
        return isKnown;
    }

    /// <summary>An event in its last days becomes the one that shows its results.</summary>
    private static ActivityServerInfo OnConvertActivityServerInfo(int id, ulong begin, ulong end)
    {
        // The showTime must be read before the next call, which may swap id for that of the
        // follow-up. With an end of 1000 and a showTime of 100, the follow-up gets the span from
        // 900 to 1000.
        var showTime = Data.Find<ActivityDefine>(id)?.showTime ?? 0;
        var isOver = Events.IsActivityOverDisplay(ref id, (long)end);
        return new ActivityServerInfo { activityId = id, TimeBegin = isOver ? (long)end - showTime : (long)begin, TimeEnd = (long)end };
    }

    /// <summary>Of two records of one event the first stays, unless the later one is running.</summary>
    private static void FillActivityDic(ActivityServerInfo info, OrderedDictionary<long, ActivityServerInfo> dic)
    {
        // Two records can meet under one id because the conversion files an ending event under its
        // follow-up, which the list may name as well. Replacing the value keeps its place in the
        // order. Both ends of the span count as running.
        if (!dic.TryAdd(info.activityId, info) && info.TimeBegin <= ServerNow && ServerNow <= info.TimeEnd)
            dic[info.activityId] = info;
    }

    private static void OnEntryList(MsgCL2GSAllActivityInfosReply reply)
    {
        // Without a list the present schedules stay, since they are cleared only further down.
        if (reply.Infos == null)
            return;

        // This pass serves the log alone; UpdateSchedule leaves out events without a row by
        // itself.
        foreach (var activity in reply.Infos.Activity)
            IsKnown(activity.Master?.ActivityId ?? 0);
        // Clearing has to come first: UpdateSchedule keeps an entry that exists, so old times
        // would otherwise survive the new list.
        Events.ReConnectClearAllActivity();
        UpdateScheduleByActivityInfos(reply.Infos);
    }

    private static void UpdateScheduleByActivityInfos(ActivityInfos? infos)
    {
        if (infos == null)
            return;

        Proxy<PlayerProxy>().RefreshActivityTimeInfos(infos);
        OrderedDictionary<long, ActivityServerInfo> dic = [];
        // OfType drops entries that have no Master. An empty list still reaches UpdateSchedule,
        // which then lets progress in.
        foreach (var master in infos.Activity.Select(activity => activity.Master).OfType<ActivityBaseInfo>())
            FillActivityDic(OnConvertActivityServerInfo((int)master.ActivityId, master.TimeBegin, master.TimeEnd), dic);
        Events.UpdateSchedule(dic);
    }

    private static void RemoveScheduleByActivityInfos(MsgGS2CLActivityRemoveNotice notice)
    {
        Proxy<PlayerProxy>().DeleteActivityTimeInfo(notice);
        Events.RemoveSchedule(notice.ActivityId);
    }

    private static void OnActivityOutDateNotice(MsgGS2CLActivityStatusNotice notice)
    {
        Proxy<PlayerProxy>().RefreshActivityTimeInfo(notice);
        // A notice with another SubId changes only the times in PlayerProxy and leaves the
        // schedules alone.
        if (notice.SubId == 0)
            Events.UpdateOutDateActivity(OnConvertActivityServerInfo(notice.ActivityId, notice.TimeBegin, notice.TimeEnd));
    }

    private static void OnAllProgress(MsgGS2CLPlayerAllActivityNotice notice)
    {
        foreach (var info in notice.Infos.Where(info => IsKnown(info.Master?.ActivityId ?? 0)))
            UpdateScheduleByPlayerActivityInfo(info);
        // Exchange data is requested once the progress of the known events has been applied.
        Events.RequestExchangeActivityInfo();
    }

    private static void UpdateScheduleByPlayerActivityInfo(PlayerActivityInfo? info)
    {
        if (!Events.IsInitActivity || info?.Master == null)
            return;

        var id = (int)info.Master.ActivityId;
        if (Data.Find<ActivityDefine>(id) is not { } row)
        {
            Log.Error($"UpdateScheduleByPlayerActivityInfo 玩家活动数据更新时找不到对应的活动配置:{id}");
            return;
        }

        if (Events.GetActivitySchedule(id) is { } schedule)
        {
            schedule.IsBehaviorChange = true;
            // Narrow sets isTimeSpecialDeal, so the span is cut once and later progress leaves it
            // alone.
            if (row.timeType == (int)ActivityTimeType.Create && !schedule.Info.isTimeSpecialDeal)
                Narrow(schedule, OnConvertActivityServerInfo(id, info.StartTime, info.EndTime));
            if (schedule.TableType == ActivityType.KActivityTypeServerOpen)
                TakeDays(schedule, info);
        }
        else
        {
            Log.Warning($"当前获取的活动数据为null -> {""},{id}");
        }

        // Runs even when no schedule was found above, because ActivityProxy also looks under the
        // follow-up's id.
        Events.UpdateScheduleVal(info);
    }

    // An event that counts from the founding of the player's city runs only while the kingdom's does too.
    private static void Narrow(ActivityScheduleData schedule, ActivityServerInfo own)
    {
        // The later begin and the earlier end win: a kingdom's span of 100 to 500 and a player's
        // of 200 to 600 give 200 to 500.
        var info = schedule.Info;
        (info.TimeBegin, info.TimeEnd) = (Math.Max(info.TimeBegin, own.TimeBegin), Math.Min(info.TimeEnd, own.TimeEnd));
        info.isTimeSpecialDeal = true;
        // The phase depends on the span just cut, so this must stay below the assignment.
        if (schedule.TableType == ActivityType.KActivityTypeServerOpen)
            schedule.ActivityType2 = info.IsRunning ? ActivityPhase.Running : ActivityPhase.FollowUp;
        // PlayerProxy keeps its own copy of the event's times and has to be given the narrowed
        // ones too.
        Proxy<PlayerProxy>().ReFixedActivityTime(new ActivityTime((int)schedule.ActivityId, info.TimeBegin, info.TimeEnd));
    }

    private static void TakeDays(ActivityScheduleData schedule, PlayerActivityInfo progress)
    {
        var info = schedule.Info;
        info.isInitTaskDay = true;
        // Each SubId is looked up as a stage id; days without a stage row drop out, and repeated
        // stages count once.
        info.openStages = [.. progress.Sub.Select(day => Events.GetStageDefine((int)day.SubId)).OfType<ActivityStageDefine>().Distinct()];
        // TryAdd keeps the first day that names a task, so without this clearing a task would stay
        // on the day given by an earlier notice.
        info.taskDay.Clear();
        foreach (var day in progress.Sub)
        {
            foreach (var task in day.Tasks)
                info.taskDay.TryAdd(task.TaskId, (int)day.SubId);
        }

        // Comes last, when the stages and the days of the tasks are filled in.
        Events.InitHegemonyBeginActivity((int)schedule.ActivityId);
    }

    private static void UpdateScheduleByActivityTask(MsgGS2CLPlayerActivityTaskUpdateNotice notice)
    {
        if (notice.MainTask is { } task)
            Events.UpdateScheduleVal(notice.ActivityId, (int)task.TaskId, (long)task.Value, (int)task.Status);
    }

    private static void OnTaskClaimed(MsgCL2GSActivityTaskAwardReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // The claim is recorded before the notification, so that a view refreshing on it finds the
        // new state.
        Events.UpdateReward(reply);
        Notify(CmdConstant.OnActivityTaskAwardReplyViewRefresh, reply);
    }

    // The box's state is asked for by the client itself, and a refusal is no news to the player.
    private static void OnOpeningBox(MsgCL2GSActivityBoxStatusReply reply)
    {
        reply.IsHandled = !reply.Isaward;
        UnlessRefused(reply, Events.OnHegemonyBeginActivityBoxClaimReply);
    }

    private static void OnKillStageGift(MsgCL2GSActivityCommand5RewardReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // Set before the notification for the same reason: listeners should read the new value.
        Proxy<PlayerProxy>().isPlayerAttrActivityCommand5Reward = true;
        Notify(CmdConstant.OnActivityStrongerPlayerStage5RewardViewRefresh);
    }
}
