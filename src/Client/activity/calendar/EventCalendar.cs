/*
 * Loads the calendar's prefab into the window's date place and fills it anew each time it is
 * shown. RefershCalendarContent either redraws the view it holds or starts the load, whose
 * callback draws it for the first time. RefershCalendarList sets the day heads and one bar per
 * entry from the activity proxy, and a click on a bar opens the shared EventDateTip for it.
 * m_isShown and m_activityDate decide together whether there is anything to draw.
 */
using Engine.UI;

namespace Client;

/// <summary>The calendar of the events window: seven days, and a bar for each event over the days that it covers.</summary>
public sealed class EventCalendar
{
    private readonly RectTransform m_place;
    private readonly EventDateTip m_tip;
    private UI_Activity_Date_SubView? m_activityDate;
    private bool m_isShown, m_isLoading;

    public EventCalendar(EventDateView view, Action<long> go)
    {
        m_place = view.m_pl_date;
        m_tip = new EventDateTip(view, go);
    }

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    /// <param name="shown">Runs when it can be seen.</param>
    public void RefershCalendarContent(Action shown)
    {
        m_isShown = true;
        m_place.SetVisible(true);
        if (m_activityDate != null)
        {
            m_tip.CloseTip();
            RefershCalendarList();
            shown();
            return;
        }

        // Until the callback has run, m_activityDate is still null, so without this check a second
        // call would load a second calendar.
        if (m_isLoading)
            return;

        m_isLoading = true;
        CoreUtils.assetService.Instantiate(RS.UI_Activity_Date, calendar =>
        {
            // The window can be gone by the time the load ends. The new object has no place to go
            // to then and is destroyed here.
            if (m_place.IsMissing())
            {
                CoreUtils.assetService.Destroy(calendar);
                return;
            }

            calendar.SetParent(m_place.Object, false);
            m_activityDate = calendar.ViewAs<UI_Activity_Date_SubView>();
            RefershCalendarList();
            calendar.ShowFilled(shown);
        });
    }

    public void Hide()
    {
        m_tip.CloseTip();
        m_isShown = false;
        m_place.SetVisible(false);
    }

    public void RefershCalendarList()
    {
        // Hide may come while the prefab still loads. The view is then kept undrawn, and the next
        // RefershCalendarContent fills it.
        if (!m_isShown || m_activityDate is not { } calendar)
            return;

        RefreshDateTitle(calendar);
        var bars = Events.GetActivityDateList();
        calendar.m_sv_content_ListView.Fill<UI_Item_EventDateEventLife_SubView, ActivityCalendarData>(bars, (bar, entry) =>
        {
            bar.RefreshItem(entry);
            bar.m_btn_mes_GameButton.OnClick(() => m_tip.ShowDateTip(bar, entry.ActivityInfo));
        });
    }

    private static void RefreshDateTitle(UI_Activity_Date_SubView calendar)
    {
        UI_Item_EventDateDateItem_SubView[] days =
        [
            calendar.m_UI_DateItem0, calendar.m_UI_DateItem1, calendar.m_UI_DateItem2, calendar.m_UI_DateItem3,
            calendar.m_UI_DateItem4, calendar.m_UI_DateItem5, calendar.m_UI_DateItem6,
        ];
        var clock = ServerTimeModule.Instance;
        var (first, today) = (clock.ConvertToUTCTime(Events.GetWeekStartTime()).Date, clock.ConvertToUTCTime().Date);
        foreach (var (index, day) in days.Index())
            day.Show(first.AddDays(index), today);
    }
}
