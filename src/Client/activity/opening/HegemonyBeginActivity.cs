using Protomsg;

namespace Client;

/// <summary>An event that runs in stages.</summary>
public class MultiStageActivityData(ActivityScheduleData schedule)
{
    public long AcivityId = schedule.ActivityId;
    public ActivityScheduleData ScheduleData = schedule;
    public List<ActivityStageDefine> allStageDefines = [];
}

/// <summary>The event of a kingdom's first days: new tasks on each, and a box at the end.</summary>
public sealed class HegemonyBeginActivity(ActivityScheduleData schedule) : MultiStageActivityData(schedule)
{
    private const int PagesPerDay = 100;
    private const int FirstPageOfFirstDay = 101;

    /// <summary>The ids of the tasks, by day and page.</summary>
    public Dictionary<int, Dictionary<int, List<int>>> DataDic = [];

    public BoxData BoxInfo = new();

    /// <summary>The day and the page that the player last looked at.</summary>
    public (int day, int @event) ActivityMark
    {
        get => Math.DivRem(Preferences.GetInt(MarkKey, FirstPageOfFirstDay), PagesPerDay);
        set => Preferences.SetInt(MarkKey, value.day * PagesPerDay + value.@event);
    }

    private static string MarkKey => $"{Proxy<PlayerProxy>().StoredName}StartServerActivityMark";

    public sealed class BoxData
    {
        public TaskBoxStatus State = TaskBoxStatus.KTaskBoxStatusExecute;
    }
}
