/*
 * Fills the three kinds of row in the events menu from an ActivityItemData: group titles, plain
 * entries and entries with a chest bar. Each RefreshItem sets its widgets from the entry and from
 * what ActivityProxy knows at that moment. The two kinds of entry share ShowRedpot for the count
 * of things to see to.
 */
using Engine.UI;

namespace Client;

/// <summary>The title of a group of events.</summary>
public partial class UI_Item_EventDateListLine_SubView
{
    public void RefreshItem(ActivityItemData data) => m_lbl_name_LanguageText.text = data.Title;
}

/// <summary>The calendar or an event in the menu. What is drawn as chosen counts as read.</summary>
public partial class UI_Item_EventDateListItem_SubView
{
    private static ActivityProxy Events => Proxy<ActivityProxy>();

    public void RefreshItem(ActivityItemData data, bool isSelect)
    {
        // The calendar has no table row, so it takes its title from the entry and its icon from a
        // fixed resource.
        m_lbl_title_LanguageText.text = data.Define is { } row ? Text(row.l_nameID) : data.Title;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, data.Define?.icon ?? RS.EventCalendarIcon);
        m_img_bgActive_PolygonImage.SetVisible(isSelect);
        m_lbl_title_LanguageText.Color =
            ColorHelper.ColorOf(isSelect ? ColorEnumType.ActivityMenuTitleSelected : ColorEnumType.ActivityMenuTitleUnselect);
        // Reading comes before the mark for new events is set, so that the mark follows the state
        // after it.
        if (isSelect)
            Read(data.Data);

        m_img_new_PolygonImage.SetVisible(data.Data is { IsRead: false });
        // An event without a schedule counts as 0, which hides the dot.
        ShowRedpot(m_img_redpot_PolygonImage, m_img_redpot_LanguageText,
            data.Define is { } define ? Events.GetActivitySchedule(define.id)?.GetReddotNum() ?? 0 : Events.GetCalendarRedDotCount());
    }

    internal static void ShowRedpot(PolygonImage dot, LanguageText label, int count)
    {
        dot.SetVisible(count > 0);
        label.text = $"{count}";
    }

    /// <summary>
    /// No activity means the calendar. The IsRead check keeps redraws of a chosen row from
    /// reporting the same event again.
    /// </summary>
    private static void Read(ActivityTime? time)
    {
        if (time == null)
            Events.ReadCalendar();
        else if (!time.IsRead)
            Events.ReadActivity(time);
    }
}

/// <summary>An event of three chests in the menu, with a bar that runs through them.</summary>
public partial class UI_Item_EventDateListItemPb_SubView
{
    private const int Chests = 3;

    public void RefreshItem(ActivityItemData data, bool isSelect)
    {
        var schedule = Proxy<ActivityProxy>().GetActivitySchedule(data.Define!.id);
        m_lbl_title_LanguageText.Set(data.Define.l_nameID);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, data.Define.icon);
        m_img_new_PolygonImage.SetVisible(false);
        m_img_bgActive_PolygonImage.SetVisible(isSelect);
        UI_Item_EventDateListItem_SubView.ShowRedpot(m_img_redpot_PolygonImage, m_img_redpot_LanguageText, schedule?.GetReddotNum() ?? 0);
        // RefreshProgress indexes three chests, so it needs at least that many.
        if (schedule?.GetBehaviorList() is { Count: >= Chests } chests)
            RefreshProgress(schedule.Info.score, chests);
    }

    private void RefreshProgress(long score, List<ActivityBehaviorData> chests)
    {
        // Counting stops at the first chest out of reach, so the chests must come in rising order
        // of Count.
        var reached = chests.Take(Chests).TakeWhile(chest => score >= chest.Count).Count();
        // The share of the way from the next chest's Condition to its Count. With chests 0–100,
        // 100–200 and 200–300 and a score of 150, reached is 1 and way 0.5, so the bars stand at
        // 0.5 and 1/3. With all three reached there is no next chest to read, and way is 0.
        var way = reached == Chests ? 0 : (score - chests[reached].Condition) / (float)(chests[reached].Count - chests[reached].Condition);
        m_pb_rogressBar0_GameSlider.Value = (reached + way) / Chests;
        m_pb_rogressBar_GameSlider.Value = (float)reached / Chests;
    }
}
