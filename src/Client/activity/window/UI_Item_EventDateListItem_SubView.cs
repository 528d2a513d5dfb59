/*
 * Draws one menu row for the calendar or an event and reports it as read when it is drawn as
 * chosen. A missing Define or Data is what tells the calendar from an event.
 */
namespace Client;

/// <summary>The calendar or an event in the menu. What is drawn as chosen counts as read.</summary>
public partial class UI_Item_EventDateListItem_SubView
{
    private static ActivityProxy Events => Proxy<ActivityProxy>();

    public void RefreshItem(ActivityItemData data, bool isSelect)
    {
        m_lbl_title_LanguageText.text = data.Define is { } row ? Text(row.l_nameID) : data.Title;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, data.Define?.icon ?? RS.EventCalendarIcon);
        m_img_bgActive_PolygonImage.SetVisible(isSelect);
        m_lbl_title_LanguageText.Color =
            ColorHelper.ColorOf(isSelect ? ColorEnumType.ActivityMenuTitleSelected : ColorEnumType.ActivityMenuTitleUnselect);
        // This has to precede the mark for new events, which looks at IsRead.
        if (isSelect)
            Read(data.Data);

        m_img_new_PolygonImage.SetVisible(data.Data is { IsRead: false });
        // Events count their own schedule's dots, or 0 without one; the calendar has a count of
        // its own.
        ShowRedpot(m_img_redpot_PolygonImage, m_img_redpot_LanguageText,
            data.Define is { } define ? Events.GetActivitySchedule(define.id)?.GetReddotNum() ?? 0 : Events.GetCalendarRedDotCount());
    }

    internal static void ShowRedpot(PolygonImage dot, LanguageText label, int count)
    {
        dot.SetVisible(count > 0);
        label.text = $"{count}";
    }

    private static void Read(ActivityTime? time)
    {
        // ReadCalendar runs at each chosen redraw, ReadActivity only while the event is unread.
        if (time == null)
            Events.ReadCalendar();
        else if (!time.IsRead)
            Events.ReadActivity(time);
    }
}
