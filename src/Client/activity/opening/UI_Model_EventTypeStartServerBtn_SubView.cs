/*
 * Draws a day's button purely from the flags the panel passes in, and sets every part on each
 * call, so nothing lingers from the last one.
 */
namespace Client;

/// <summary>One of the first days; those to come are locked.</summary>
public partial class UI_Model_EventTypeStartServerBtn_SubView
{
    private static readonly Color s_selected = Color.Parse("#ffe7a8"), s_open = Color.Parse("#fbf0d2"), s_locked = Color.Parse("#cdcdcd");

    public void Show(bool isSelect, bool isLock, bool hasReward)
    {
        m_img_select_PolygonImage.SetVisible(isSelect);
        m_img_lock_PolygonImage.SetVisible(isLock);
        // A locked day hides its reward.
        m_img_red_PolygonImage.SetVisible(hasReward && !isLock);
        // Locked outranks selected, so a day that is both gets the locked colour.
        m_lbl_name_LanguageText.Color = isLock ? s_locked : isSelect ? s_selected : s_open;
        if (isLock)
            m_img_bg_MakeChildrenGray.Gray();
        else
            m_img_bg_MakeChildrenGray.Normal();
    }
}
