/*
 * Pulls counts from the feature proxies and writes them to the main screen's buttons. CheckAll
 * refreshes the set in one pass, while the separate methods let one button be redone when its
 * feature changes. The war button is the exception: its count is pushed in by the caller, so
 * CheckAll leaves it alone. The one piece of state is the last captain count, against which
 * OnHeroNews measures growth.
 */
using System.Globalization;

namespace Client;

/// <summary>The counts on the main screen's buttons, each read from the feature that owns it.</summary>
public sealed class MainRedDots(MainInterfaceView view)
{
    /// <summary>
    /// Holds the full count even while the button shows 0, so that OnHeroNews compares real
    /// numbers.
    /// </summary>
    private int m_heroRedCount;

    private static HeroProxy Heroes => Proxy<HeroProxy>();

    public static int GetCaptainRedPoint() =>
        Proxy<BagProxy>().GetRegionRedPointCount() + Heroes.GetCanSummonerHeroCount() + Heroes.GetCanUpHeroCount();

    public void CheckAll()
    {
        CheckStudyRedPoint();
        CheckBuildRedPoint();
        CheckCaptainRedPoint();
        CheckBagRedPoint(isDelayed: false);
        CheckMapMarkerRedPoint();
        OnGuildNotify();
    }

    public void CheckStudyRedPoint() =>
        view.m_UI_Model_Guild.SetRedCount(Proxy<AllianceProxy>().AllRedPoint() + Proxy<RallyTroopsProxy>().GetRallyRedPoint());

    public void CheckBuildRedPoint()
    {
        var (economic, military) = Proxy<CityBuildingProxy>().CountBuildableBuild();
        view.m_UI_Common_Redpoint_build.ShowRedPoint(economic + military);
    }

    public void CheckCaptainRedPoint()
    {
        m_heroRedCount = GetCaptainRedPoint();
        view.m_UI_Model_Captain.SetRedCount(Heroes.isShowRedForMain() ? m_heroRedCount : 0);
    }

    /// <summary>A count that the player has seen comes back when it grows.</summary>
    public void OnHeroNews()
    {
        // The comparison must come before CheckCaptainRedPoint, which overwrites the stored count.
        // Going from 3 to 4 resets the shown state; going from 3 to 2 just stores 2, so a later 3
        // counts as growth again.
        if (m_heroRedCount < GetCaptainRedPoint())
            Heroes.ResetHeroRedShowState();
        CheckCaptainRedPoint();
    }

    public void CheckBagRedPoint(bool isDelayed)
    {
        if (isDelayed)
            view.m_UI_Model_Item.DelayUpdateBagReddot();
        else
            view.m_UI_Model_Item.UpdateBagReddot();
    }

    public void OnBattleMainRedPointChanged(int count)
    {
        view.m_UI_Model_War.SetRedCount(count);
        // Written after SetRedCount, so the label ends up with the plain number.
        view.m_UI_Model_War.m_lbl_count_LanguageText.text = count.ToString(CultureInfo.InvariantCulture);
    }

    public void CheckMapMarkerRedPoint() =>
        view.m_UI_Common_Redpoint_collect.ShowSmallRedPoint(Proxy<MapMarkerProxy>().CalNewGuildMapMarkerInfoNum());

    /// <summary>The button that helps all allies is there while any of them asks.</summary>
    public void OnGuildNotify()
    {
        var asking = Proxy<AllianceProxy>().Helps.GetHelpsWithoutPlayer().Count;
        view.m_UI_Model_help.SetVisible(asking > 0 && PersonalSettings.IsOn(EnumClientSettingType.ShowQuickHelp));
        view.m_UI_Model_help.SetRedCount(asking);
    }

    public void OnCloseGuildHelp() => view.m_UI_Model_help.SetVisible(false);
}
