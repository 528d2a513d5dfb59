/*
 * Show writes the weekday and the date of one head and lets SetHighLight mark it when it is today.
 * The two dates are compared whole, so both must be midnights, as EventCalendar passes them.
 */
namespace Client;

/// <summary>A day at the head of the calendar.</summary>
public partial class UI_Item_EventDateDateItem_SubView
{
    private const int TodaysSize = 20, UsualSize = 18;

    private static readonly Color s_selectedColor = Color.Parse("#dc6063"), s_dayColor = Color.Parse("#ffa5a3");

    public void Show(DateTime date, DateTime today)
    {
        m_lbl_week_LanguageText.text = ClientUtils.GetTitleWeekName((int)date.DayOfWeek);
        m_lbl_day_LanguageText.text = Dates.DayOfYear(date);
        SetHighLight(date == today);
    }

    public void SetHighLight(bool isLight)
    {
        // Each look is set both ways, because the same head is drawn again for other dates.
        m_img_selectBg_PolygonImage.SetVisible(isLight);
        m_img_bg_PolygonImage.SetVisible(!isLight);
        m_lbl_week_LanguageText.Color = isLight ? s_selectedColor : Color.White;
        m_lbl_day_LanguageText.Color = s_dayColor;
        m_lbl_week_LanguageText.FontSize = m_lbl_day_LanguageText.FontSize = isLight ? TodaysSize : UsualSize;
    }
}
