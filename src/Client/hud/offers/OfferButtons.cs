/*
 * Decides which offers the main screen shows, and wires the contest and gem buttons to their
 * windows. The refresh methods read the proxies anew at each call and keep no copy of the offers.
 * Packs have an order of their own: CheckLimitPackage puts them off while the mall is closed and
 * notes it, and CatchUpOnPackages tries again later.
 */
namespace Client;

/// <summary>The buttons of the mall, of the packs on offer and of the contest's last days, and the plus beside the gems.</summary>
public sealed class OfferButtons
{
    private const int StageBeforeKills = 4;

    private readonly MainInterfaceView m_view;
    private readonly UI_Item_MainIFEventArchonView m_contest;
    /// <summary>
    /// True only after a check that found the mall closed, so catching up before the first check
    /// does nothing.
    /// </summary>
    private bool m_limitPackageNeedRefresh;

    public OfferButtons(MainInterfaceView view)
    {
        m_view = view;
        m_contest = view.m_UI_Item_MainIFEventArchon.Object.ViewAs<UI_Item_MainIFEventArchonView>();
        m_contest.m_btn_eventIcon_GameButton.OnClick(() => UI.s_strongerWipeout.Show());
        view.m_UI_Item_PlayerResources.m_UI_Model_gem.m_UI_Model_Resources_GameButton.OnClick(ShowGemOffers);
    }

    /// <summary>Whether the mall can be entered at all.</summary>
    public static bool IsMallOffered => IsMallOpen && !RechargeProxy.HideRecharge;

    /// <summary>
    /// The packs wait for this alone; HideRecharge counts only in IsMallOffered.
    /// </summary>
    private static bool IsMallOpen => SystemOpen.IsSystemOpen(EnumSystemOpen.charge_pop, autoPopTip: false);

    public static void ShowGemOffers() => UI.s_Charge.Show((int)EnumRechargeListPageType.ChargeGemShop);

    /// <summary>A window's bar, which has no plus there, would leave the rim of this one in view.</summary>
    public void Update()
    {
        var bar = m_view.m_UI_Item_PlayerResources;
        bar.m_UI_Model_gem.m_img_add_PolygonImage.Enabled = !Global<GlobalEffectMediator>().IsCovered(bar);
    }

    public void RefreshRechargeIF()
    {
        var isOffered = IsMallOffered;
        var gems = m_view.m_UI_Item_PlayerResources.m_UI_Model_gem;
        // The gems themselves are left in view; only the click and the plus go.
        gems.m_UI_Model_Resources_GameButton.Enabled = isOffered;
        gems.m_img_add_PolygonImage.SetVisible(isOffered);
        m_view.m_UI_Item_MainIFEventCharge.SetVisible(isOffered);
        if (isOffered)
            m_view.m_UI_Item_MainIFEventCharge.Refresh();
    }

    public void CheckLimitPackage()
    {
        m_limitPackageNeedRefresh = !IsMallOpen;
        if (m_limitPackageNeedRefresh)
            return;

        var packs = Proxy<RechargeProxy>().GetLimitTimePackageInfos();
        // Shows the first packs of the list, one more than the configured number at most: with 3
        // configured and 6 packs, 4 buttons.
        m_view.m_UI_Item_MainIFEventBtn.Repeat(Math.Min(packs.Count, Data.Config.RechargeLimitBagNum + 1), (button, index) =>
        {
            button.InitData(packs[index]);
            button.SetTimer(packs[index].EndTime);
        });
    }

    /// <summary>Shows the packs that came while the mall was still closed.</summary>
    public void CatchUpOnPackages()
    {
        if (m_limitPackageNeedRefresh)
            CheckLimitPackage();
    }

    public void RefreshStrongerPlayerActivity()
    {
        if (!Proxy<RechargeProxy>().IsPopLimitTimePackageEnd)
            return;

        var activities = Proxy<ActivityProxy>();
        var isShown = activities.IsShowStrongerPlayerKillStage(out var activityId);
        m_contest.gameObject.SetActive(isShown);
        // Stopped before the stage is looked at, so that an earlier countdown does not run on when
        // the button is hidden or the stage has no countdown.
        m_contest.m_lbl_time_LanguageText.StopCountdown();
        if (!isShown)
            return;

        var (isEve, endTime) = (activities.curStage_StrongPlayer == StageBeforeKills, activities.EndOfStage(activityId));
        AnnounceContestOnce(endTime);
        m_contest.m_img_timebg_PolygonImage.SetVisible(isEve);
        if (isEve)
            m_contest.m_lbl_time_LanguageText.CountDownTo(endTime);
    }

    private static void AnnounceContestOnce(long endTime)
    {
        var key = $"{Proxy<PlayerProxy>().StoredName}StrongerPlayerActivity_EndTime";
        // The end time last announced is kept per player, and an end less than a day after it
        // counts as the same contest. After 1,700,000,000, an end 3,600 later is passed over and
        // one 604,800 later is announced. The margin also covers rounding, as a float of that size
        // is exact only to 128. When the guide holds news back nothing is stored, so a later
        // refresh tries again.
        if (Preferences.GetFloat(key) + TimeSpan.SecondsPerDay > endTime || GuideLimits.HoldsBackNews)
            return;

        Preferences.SetFloat(key, endTime);
        UI.s_strongerWipeout.Show();
    }
}
