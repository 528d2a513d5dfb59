using Protomsg;

namespace Client;

/// <summary>The contest for the strongest player, which runs in stages of whole days.</summary>
internal sealed class ContestStages(ActivityProxy events)
{
    private const int KillStage = 5;

    /// <summary>The number of the running stage, from 1.</summary>
    public int curStage_StrongPlayer;

    public int curStageId_StrongPlayer;
    public bool isSixStage;

    public void UpdateStrongPlayer(long actId, PlayerActivityInfo tempInfo)
    {
        if (events.GetActivityById(actId) is not { Define: { } row } time)
            return;

        (tempInfo.StartTime, tempInfo.EndTime) = ((ulong)time.TimeBegin, (ulong)time.TimeEnd);
        if (time.TimeBegin > ActivityProxy.TurnNow || time.TimeEnd <= ActivityProxy.TurnNow)
            return;

        if (row.activityType == (int)ActivityType.KActivityTypeShow && Data.Find<ActivityDefine>(row.prepositionID) is { } contest)
            FindStage(contest, long.MaxValue);
        if (row.activityType != (int)ActivityType.KActivityTypeMegMain)
            return;

        FindStage(row, ActivityProxy.TurnNow - time.TimeBegin);
        if (events.GetActivitySchedule(actId) is not { } schedule)
            return;

        schedule.IsBehaviorChange = schedule.IsReddotChange = true;
        Notify(CmdConstant.ActivityRankOrScoreUpdate, actId);
    }

    /// <summary>On the eve of the stage of kills, and during it until its gift is taken.</summary>
    public bool IsShowStrongerPlayerKillStage(out long activityId)
    {
        var isDue = curStage_StrongPlayer == KillStage - 1
            || (curStage_StrongPlayer == KillStage && !Proxy<PlayerProxy>().isPlayerAttrActivityCommand5Reward);
        var contest =
            events.Schedules.LastOrDefault(each => isDue && each.Info.IsRunning && each.TableType == ActivityType.KActivityTypeMegMain);
        activityId = contest?.ActivityId ?? 0;
        return contest != null;
    }

    /// <summary>When the contest's running stage is over, in server time.</summary>
    public long EndOfStage(long activityId)
    {
        var contest = events.GetActivitySchedule(activityId)!;
        var days = contest.Define.subactivity.Select(id => Data.Get<ActivityStageDefine>(id))
            .Where(stage => stage.stageid <= curStage_StrongPlayer).Sum(stage => stage.duration);
        return contest.Info.TimeBegin + (days * TimeSpan.SecondsPerDay);
    }

    // Until its progress comes, the stage would be that of the contest before.
    public void FindStageOfNew(ActivityScheduleData schedule)
    {
        var now = ActivityProxy.TurnNow;
        if (schedule.TableType == ActivityType.KActivityTypeMegMain && schedule.Info.TimeBegin <= now && now < schedule.Info.TimeEnd)
            FindStage(schedule.Define, now - schedule.Info.TimeBegin);
    }

    // Past its end, a contest stays in its last stage.
    private void FindStage(ActivityDefine contest, long elapsed)
    {
        (isSixStage, curStage_StrongPlayer) = (contest.subactivity.Count > KillStage, 1);
        foreach (var (index, id) in contest.subactivity.Index())
        {
            var stage = Data.Get<ActivityStageDefine>(id);
            elapsed -= stage.duration * TimeSpan.SecondsPerDay;
            (curStageId_StrongPlayer, curStage_StrongPlayer) = (id, elapsed < 0 ? index + 1 : stage.stageid);
            if (elapsed < 0)
                return;
        }
    }
}
