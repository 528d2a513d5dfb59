/*
 * Builds the flat list of rows for the events menu and works out which of them is chosen.
 * ReadMenuData has to run first: it wraps the proxy's activities as entries, takes out a needless
 * notice and puts the rest under their group titles. FindIndexById and GetSelectIndex then answer
 * with positions in that list, which hold only until it is built again. The choice itself is kept
 * in ActivityProxy as an activity id, so it outlives a rebuild.
 */
using Protomsg;

namespace Client;

/// <summary>What the events window lists: the calendar, and then the events in their groups.</summary>
public sealed class EventMenu
{
    private const int CalendarText = 762166;
    private const int FeaturedPage = 2, ComingPage = 4;
    /// <summary>
    /// Values of ActivityMenuIndex that are no event's id: no choice yet, and the calendar.
    /// </summary>
    private const int Nothing = -1, Calendar = 0;

    /// <summary>
    /// A title's index is its page less one, so index 1 heads page 2. An event whose page is not 1
    /// to 4 falls into no group and is not listed.
    /// </summary>
    private static readonly int[] s_groupTitles = [762255, 762001, 762002, 762254];

    public List<ActivityItemData> Entries { get; private set; } = [];

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    public void ReadMenuData()
    {
        // Activities without a table row go here, which is what lets the later steps use Define
        // without a check.
        var entries = Events.GetActivityMenuList().Concat(Events.GetFakeActivity()).Where(time => time.Define != null)
            .Select(time => new ActivityItemData
            {
                ShowType = TypeOf(time) == ActivityType.KActivityTypePlayerCreate
                    ? EnumActivityItemShowType.Hell : EnumActivityItemShowType.Activity,
                Define = time.Define,
                Data = time,
            }).ToList();
        // This comes before the grouping, or a page that held nothing but the notice would keep
        // its title.
        RemoveStrongerPlayerNotice(entries);

        Entries = [new ActivityItemData { ShowType = EnumActivityItemShowType.Date, Title = Text(CalendarText) }];
        foreach (var (index, title) in s_groupTitles.Index())
        {
            if (entries.FindAll(entry => entry.Define!.page == index + 1) is { Count: > 0 } group)
                Entries.AddRange([new ActivityItemData { ShowType = EnumActivityItemShowType.Title, Title = Text(title) }, .. group]);
        }
    }

    /// <summary>−1 for an event that is not listed.</summary>
    public int FindIndexById(long activityId) => Entries.FindIndex(entry => entry.Data?.ActivityId == activityId);

    /// <summary>The entry that the player last chose, else the first event. One that has ended hands over to the event that follows it.</summary>
    public int GetSelectIndex()
    {
        var remembered = Events.ActivityMenuIndex;
        // Row 0 is the calendar and row 1 a group title, so the first event stands at 2, if there
        // is one.
        if (remembered is Nothing or Calendar)
            return remembered == Nothing && Entries.Count > 2 ? 2 : 0;

        var follower = Events.GetPostActivityId(remembered);
        // The follower takes over only if it has schedule data itself. Otherwise the remembered id
        // is looked up, and an id that is not listed (−1) ends at 0, the calendar.
        var isOver = Events.GetActivityScheduleData(remembered) == null && Events.GetActivityScheduleData(follower) != null;
        return Math.Max(0, FindIndexById(isOver ? follower : remembered));
    }

    public void SetSelectIndex(ActivityItemData entry) => Events.ActivityMenuIndex = entry.Data?.ActivityId ?? Calendar;

    /// <summary>Nobody needs to hear that a contest is coming while one runs.</summary>
    private static void RemoveStrongerPlayerNotice(List<ActivityItemData> entries)
    {
        // At most one notice goes, the last that is running on the coming page, and only while a
        // contest runs on the featured page.
        if (entries.Exists(entry => IsOn(entry, FeaturedPage, ActivityType.KActivityTypeMegMain, ActivityType.KActivityTypeShow))
            && entries.FindLastIndex(entry => IsOn(entry, ComingPage, ActivityType.KActivityTypeAdvanceNotice)) is >= 0 and var index)
            entries.RemoveAt(index);
    }

    private static bool IsOn(ActivityItemData entry, int page, params ReadOnlySpan<ActivityType> types) =>
        entry.Define!.page == page && entry.Data!.IsRunning && types.Contains(TypeOf(entry.Data));

    private static ActivityType TypeOf(ActivityTime time) => (ActivityType)time.Define!.activityType;
}
