/*
 * Draws one entry of the calendar's list: the background by its state, the icon, the mark for new,
 * and a bar whose place and width come from the entry's day indexes. The bar's width has to be set
 * before ShowName is called, which shortens the name to the room left beside the icon.
 */
using System.Globalization;
using Engine.UI;

namespace Client;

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
        // In Arabic the days run from right to left, so the bar's left edge belongs to its last
        // day: days 1 to 2 give 7 − 1 − 2 = 4 days before it.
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
        // PreferredWidth is measured anew after each cut. The loop ends after length 0, even if
        // the text is still too wide.
        for (var length = characters.LengthInTextElements - 1; length >= 0 && m_lbl_name_LanguageText.PreferredWidth > room; length--)
            m_lbl_name_LanguageText.Set(CutText, length == 0 ? "" : characters.SubstringByTextElements(0, length));
    }
}
