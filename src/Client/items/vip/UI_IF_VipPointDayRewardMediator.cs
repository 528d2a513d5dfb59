/*
 * Fills in the login days and the points of two days when opened. Closing starts the flight of the
 * points, and removal then asks for the guide of the free box.
 */
namespace Client;

/// <summary>Tells the points of today and tomorrow. As it closes, today's fly to the badge.</summary>
public sealed class UI_IF_VipPointDayRewardMediator(SceneObject go) : WindowMediator<UI_IF_VipPointDayRewardView>(go)
{
    private const int FlyingIcons = 12;

    public override void WinClose()
    {
        // The icons need a target, so nothing flies unless the VIP window is there.
        if (FindMediator<UI_Win_VipMediator>()?.view.m_pl_vipIcon.Object.OrNull() is { } badge)
        {
            FindMediator<GlobalEffectMediator>()?.PlayVipPointFlyEffect(
                view.m_icon_PolygonImage.Object.Position, badge.Position, null, uiPos: false, worldPos: true, FlyingIcons);
        }
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // No check while the client is being torn down or while the level-up window is open.
        if (!CoreUtils.IsClearCore && !UI.s_VipUpGrade.IsOpen)
            Notify(CmdConstant.FuncGuideCheck, UI_Win_VipMediator.FreeBoxGuide);
    }

    protected override void BindUIData()
    {
        var player = Proxy<PlayerProxy>();
        long days = player.VipInfo.LoginDays;
        view.m_lbl_loginDay_LanguageText.text = $"{days}";
        // A day without an entry shows -1.
        view.m_lbl_todayVal_LanguageText.text = $"{player.GetVipDayPointInfo(days)?.point ?? -1}";
        view.m_lbl_tomorrowVal_LanguageText.text = $"{player.GetVipDayPointInfo(days + 1)?.point ?? -1}";
    }
}
