namespace Client;

/// <summary>One bar of the calendar, from one of its seven days to another.</summary>
public sealed class ActivityCalendarData(ActivityTime activityInfo, int startIndex, int endIndex)
{
    public ActivityTime ActivityInfo = activityInfo;
    public int StartIndex = startIndex;
    public int EndIndex = endIndex;
}
