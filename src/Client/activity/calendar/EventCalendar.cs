using System.Globalization;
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

    public void RefershCalendarContent()
    {
        m_isShown = true;
        m_place.SetVisible(true);
        if (m_activityDate != null)
        {
            RefershCalendarList();
            return;
        }

        if (m_isLoading)
            return;

        m_isLoading = true;
        CoreUtils.assetService.Instantiate(RS.UI_Activity_Date, calendar =>
        {
            if (m_place.IsMissing())
            {
                CoreUtils.assetService.Destroy(calendar);
                return;
            }

            calendar.SetParent(m_place.Object, false);
            m_activityDate = calendar.ViewAs<UI_Activity_Date_SubView>();
            RefershCalendarList();
        });
    }

    public void Hide()
    {
        m_isShown = false;
        m_place.SetVisible(false);
    }

    public void RefershCalendarList()
    {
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

/// <summary>A day at the head of the calendar.</summary>
public partial class UI_Item_EventDateDateItem_SubView
{
    private const int DateText = 762010;
    private const int TodaysSize = 20, UsualSize = 18;

    private static readonly Color s_selectedColor = Color.Parse("#dc6063"), s_dayColor = Color.Parse("#ffa5a3");

    public void Show(DateTime date, DateTime today)
    {
        m_lbl_week_LanguageText.text = ClientUtils.GetTitleWeekName((int)date.DayOfWeek);
        m_lbl_day_LanguageText.Set(DateText, date.Month, date.Day);
        SetHighLight(date == today);
    }

    public void SetHighLight(bool isLight)
    {
        m_img_selectBg_PolygonImage.SetVisible(isLight);
        m_img_bg_PolygonImage.SetVisible(!isLight);
        m_lbl_week_LanguageText.Color = isLight ? s_selectedColor : Color.White;
        m_lbl_day_LanguageText.Color = s_dayColor;
        m_lbl_week_LanguageText.FontSize = m_lbl_day_LanguageText.FontSize = isLight ? TodaysSize : UsualSize;
    }
}

/// <summary>The bar of an event in the calendar.</summary>
public partial class UI_Item_EventDateEventLife_SubView
{
    private const int CutText = 300250;
    private const float Padding = 24;
    private const int Over = 0, ToCome = 1, Running = 2;

    public void RefreshItem(ActivityCalendarData entry)
    {
        var (time, row) = (entry.ActivityInfo, entry.ActivityInfo.Define!);
        var isOver = time.TimeEnd < ServerNow;
        ClientUtils.LoadSprite(m_img_bg_PolygonImage,
            RS.ActivityDateProgressBar[isOver ? Over : ServerNow < time.TimeBegin ? ToCome : Running]);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, row.icon);
        m_Img_New_Image.SetVisible(time.IsRunning && !time.IsRead);

        var day = m_root_RectTransform.Width / ListedEvents.CalendarDays;
        var bar = m_btn_mes_GameButton.Object.Rect()!;
        var daysBefore = LanguageUtils.IsArabic() ? ListedEvents.CalendarDays - 1 - entry.EndIndex : entry.StartIndex;
        bar.AnchoredPosition = bar.AnchoredPosition with { X = day * daysBefore };
        bar.Width = day * (entry.EndIndex - entry.StartIndex + 1);
        ShowName(Text(row.l_nameID), bar.Width - m_img_icon_PolygonImage.Object.Rect()!.Width - Padding);
        if (isOver)
            m_btn_mes_MakeChildrenGray.Gray();
        else
            m_btn_mes_MakeChildrenGray.Normal();
    }

    /// <summary>Cut by whole characters where it does not fit.</summary>
    private void ShowName(string name, float room)
    {
        var characters = new StringInfo(name);
        m_lbl_name_LanguageText.text = name;
        for (var length = characters.LengthInTextElements - 1; length >= 0 && m_lbl_name_LanguageText.PreferredWidth > room; length--)
            m_lbl_name_LanguageText.Set(CutText, length == 0 ? "" : characters.SubstringByTextElements(0, length));
    }
}
