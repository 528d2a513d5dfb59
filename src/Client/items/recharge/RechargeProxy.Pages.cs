/*
 * Decides which pages the offers window has, which are still open and how many red dots they earn,
 * from mall entries, config tables and the player's level. A page exists when its mall does;
 * whether it is open can also depend on progress. Dots are counted afresh on each call, but two of
 * them can be dismissed by looking: one rests on a flag here, the other on a daily reminder.
 * WatchChargePage quiets these, ResetGrowingRedDotCount revives the fund's, and both notify so
 * that the counts are read again.
 */
using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

// Which pages the offers window has, and their red dots.
public sealed partial class RechargeProxy
{
    /// <summary>
    /// Held in memory only, so a new proxy starts with the dot on.
    /// </summary>
    private bool m_isShowFirstChargeRedDot = true;

    private static bool IsFundReminderDue => DailyReminders.IsDue(TipRemindProxy.GrowingFuncRemind);

    public bool IsInDurationTime(RechargeListDefine? page) => page != null && IsShowInToggleList(page);

    public bool IsShowInToggleList(RechargeListDefine page) => Has((RechargeMallType)page.type);

    /// <summary>
    /// With a preposition other than 0, only the rise road page can pass, and only once the first
    /// recharge is done.
    /// </summary>
    public bool IsFinishPrepositon(RechargeListDefine page) =>
        page.preposition == 0 || (page.type == (int)EnumRechargeListPageType.ChargeRiseRoad && IsFirstRechargeDone());

    public bool IsRechargePageEnable(RechargeListDefine page) => (EnumRechargeListPageType)page.type switch
    {
        EnumRechargeListPageType.ChargeFirst => !IsFirstRechargeDone(),
        EnumRechargeListPageType.ChargeRiseRoad => IsFirstRechargeDone() && TryGetCurRiseRoadCfg(out _),
        EnumRechargeListPageType.ChargeDayCheap => !IsDayCheapFinish(),
        EnumRechargeListPageType.ChargeGrowing => !IsGrowingFundAllClaimed(),
        _ => true,
    };

    public List<RechargeListDefine> GetRechargeListItemCfgIds() =>
        [.. Data.All<RechargeListDefine>().Where(IsShowInToggleList).OrderBy(page => page.sort)];

    /// <summary>The first page of a group of jumps that exists now.</summary>
    public bool TryGetJumpToPageType(int jumpType, out EnumRechargeListPageType pageType)
    {
        // The page's number doubles as its mall type. Rows that PageOf cannot map give 0 and are
        // skipped, so a 0 at the end means that nothing matched.
        pageType = Data.All<JumpTypeDefine>()
            .Where(row => row.group == jumpType)
            .Select(row => PageOf((EnumRechargeListPageViewType)row.typeData1))
            .FirstOrDefault(page => page != 0 && Has((RechargeMallType)page));
        return pageType != 0;
    }

    public int GetTotalReddot() =>
        GetGrowingReddotCount() + GetRiseRoadReddotCount() + GetCitySupplyReddotCount() + GetDayCheapReddotCount()
        + GetFirstChargeRedDotCount();

    public int GetFirstChargeRedDotCount() => m_isShowFirstChargeRedDot && !IsFirstRechargeDone() ? 1 : 0;

    public int GetRiseRoadReddotCount() => IsCanCollectCurRiseRoadReward() ? 1 : 0;

    public int GetCitySupplyReddotCount() =>
        Entries(KRechargeMallTypeCitySupply).Count(card => (long)card.EndTime > ServerNow && !card.IsReceived);

    public int GetDayCheapReddotCount() => Has(KRechargeMallTypeDaily) && !IsFreeGiftGot() ? 1 : 0;

    /// <summary>Before the fund is bought, a reminder once a day; after that, a step that can be claimed.</summary>
    public int GetGrowingReddotCount()
    {
        // With no fund entries IsGrowthFundBought is true, and Any over nothing is false, so a
        // missing fund shows no dot.
        var hasDot = IsGrowthFundBought() ? Entries(KRechargeMallTypeGrowthFund).Any(IsDue) : IsFundReminderDue;
        return hasDot ? 1 : 0;

        // A step without a config row compares null with the level, which is false, so it is not
        // due.
        static bool IsDue(RechargeMallData step) =>
            !step.IsReceived && Data.Find<RechargeFundDefine>((int)step.GoodsId)?.needLv <= Proxy<PlayerProxy>().Level;
    }

    /// <summary>The player looks at a page.</summary>
    public void WatchChargePage(int page)
    {
        if (page == (int)EnumRechargeListPageType.ChargeGrowing && IsFundReminderDue)
            DailyReminders.SkipToday(TipRemindProxy.GrowingFuncRemind);
        else if (page == (int)EnumRechargeListPageType.ChargeFirst && GetFirstChargeRedDotCount() > 0)
            m_isShowFirstChargeRedDot = false;
        else
            return;

        Notify(CmdConstant.UpdateRechargeReddot);
    }

    /// <summary>Reaching the level of one of the fund's steps brings its reminder back.</summary>
    public void ResetGrowingRedDotCount()
    {
        // All is true for an empty list, so nothing happens without a fund. With steps at levels 5
        // and 10, level 10 renews the reminder and level 11 does not.
        if (IsFundReminderDue
            || Rows<RechargeFundDefine>(KRechargeMallTypeGrowthFund).All(step => step.needLv != Proxy<PlayerProxy>().Level))
            return;

        DailyReminders.Renew(TipRemindProxy.GrowingFuncRemind);
        Notify(CmdConstant.UpdateRechargeReddot);
    }

    private static EnumRechargeListPageType PageOf(EnumRechargeListPageViewType target) => target switch
    {
        EnumRechargeListPageViewType.ChargeFirst => EnumRechargeListPageType.ChargeFirst,
        EnumRechargeListPageViewType.ChargeRiseRoad => EnumRechargeListPageType.ChargeRiseRoad,
        EnumRechargeListPageViewType.ChargeSuperGift => EnumRechargeListPageType.ChargeSuperGift,
        EnumRechargeListPageViewType.ChargeDayCheap => EnumRechargeListPageType.ChargeDayCheap,
        EnumRechargeListPageViewType.ChargeGemShop => EnumRechargeListPageType.ChargeGemShop,
        EnumRechargeListPageViewType.ChargeCitySupply => EnumRechargeListPageType.ChargeCitySupply,
        EnumRechargeListPageViewType.ChargeGrowing => EnumRechargeListPageType.ChargeGrowing,
        _ => 0,
    };
}
