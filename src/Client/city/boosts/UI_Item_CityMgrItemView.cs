/*
 * Fills the row of one boost group, either idle or running. Show sets the icon and texts, and for
 * an active group starts a countdown that drives the bar and turns the row idle through
 * ShowRunning when it ends.
 */
namespace Client;

/// <summary>A group of boosts, with a bar that empties while one of them runs.</summary>
public partial class UI_Item_CityMgrItemView
{
    public void Show(CityBuffGroupData group)
    {
        var status = group.NormalStatusDefine;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, status.group_icon);
        m_lbl_name_LanguageText.Set(status.group_nameid);
        m_lbl_desc_LanguageText.Set(status.group_desid);
        // The same row can be filled again while an earlier countdown runs, so that one ends
        // before an inactive group returns early.
        m_lbl_time_LanguageText.StopCountdown();
        ShowRunning(group.IsActive);
        if (!group.IsActive)
            return;

        m_lbl_dec_LanguageText.text = LanguageUtils.getTextFormat(status.introduction.Count > 0 ? status.introduction : status.tipName);
        m_lbl_time_LanguageText.CountDownTo(group.StatusInfo!.EndTime, () => ShowRunning(false), seconds =>
        {
            // With 30 of 120 seconds left the bar stands at 0.25; a time of 0 is divided by 1
            // instead.
            m_pb_rogressBar_GameSlider.Value = (double)seconds / Math.Max(1, status.time);
            return ClientUtils.FormatCountDown(int.CreateSaturating(seconds));
        });
    }

    private void ShowRunning(bool isRunning)
    {
        m_pl_running.SetVisible(isRunning);
        m_lbl_desc_LanguageText.SetVisible(!isRunning);
    }
}
