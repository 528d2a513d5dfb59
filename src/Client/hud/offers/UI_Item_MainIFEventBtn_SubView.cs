/*
 * Shows one pack with its icon, frame and remaining time. InitData binds the pack, then SetTimer
 * starts the countdown, whose end reports the pack to the proxy and hides the button.
 */
namespace Client;

/// <summary>The button of a pack that is on offer for a time.</summary>
public partial class UI_Item_MainIFEventBtn_SubView
{
    private const int DaysText = 800109;

    private LimitTimePackageInfo? m_info;

    public static string FormatTime(long seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        // The hh format drops whole days, so they are written separately: 93,784 seconds gives 01
        // and 02:03:04, while 3,600 gives just 01:00:00.
        return time.Days == 0 ? $@"{time:hh\:mm\:ss}" : Text(DaysText, $"{time.Days:00}", $@"{time:hh\:mm\:ss}");
    }

    public void InitData(LimitTimePackageInfo pack)
    {
        if (Data.Find<RechargeLimitTimeBagDefine>(pack.PackageId) is not { } row)
        {
            Log.Error($"限时礼包配置获取错误！ ID：{pack.PackageId}");
            gameObject.SetActive(false);
            return;
        }

        // Set only once the row is found; until then a hidden button keeps its former pack.
        m_info = pack;
        ClientUtils.LoadSprite(m_btn_eventIcon_PolygonImage, row.icon);
        m_img_frame_PolygonImage.SetVisible(row.iconBorder != "");
        ClientUtils.LoadSprite(m_img_frame_PolygonImage, row.iconBorder);
    }

    public void SetTimer(long endTime) => m_lbl_time_LanguageText.CountDownTo(endTime, OnEnded, FormatTime);

    public void UpdateReddot(bool show, int count)
    {
        m_img_redpoint_PolygonImage.SetVisible(show);
        // A dot shown with a count of 0 still reads 1.
        m_lbl_redpoint_LanguageText.text = $"{Math.Max(1, count)}";
    }

    protected override void BindEvent() => m_UI_Item_MainIFEventBtn_GameButton.OnClick(() =>
    {
        UI.s_GiftLimit.Show(m_info);
        Notify(CmdConstant.LimitTimePackageState, true);
    });

    /// <summary>A button that has been put away no longer speaks for its pack.</summary>
    private void OnEnded()
    {
        // The caller starts the timer even when InitData has hidden the button for want of a row,
        // and this test keeps that timer silent.
        if (!gameObject.Active || m_info == null)
            return;

        Proxy<RechargeProxy>().SendNoticeWhenLimitPackageEnd(m_info.PackageId);
        gameObject.SetActive(false);
    }
}
