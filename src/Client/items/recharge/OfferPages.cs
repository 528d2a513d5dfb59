/*
 * Decides from the malls' entries and the state of the offers which pages exist, which are open
 * and how many red dots they earn. The dots are computed at each read, so whoever shows them must
 * read again after UpdateRechargeReddot. Watch and RemindOfFund change what the dots depend on,
 * and send that notice only when they did change something.
 */
using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>Which pages the offers window has, and their red dots.</summary>
internal sealed class OfferPages(Malls malls, MallOffers offers)
{
    /// <summary>
    /// Kept in this object alone: Watch clears it when the player sees the page, and a new object
    /// starts with the dot again.
    /// </summary>
    private bool m_callsToFirstPurchase = true;

    private static bool IsFundReminderDue => DailyReminders.IsDue(TipRemindProxy.GrowingFuncRemind);

    public int Dots => FundDots + RoadDots + SupplyDots + DailyDots + FirstPurchaseDots;

    public int FirstPurchaseDots => m_callsToFirstPurchase && !offers.IsFirstPurchaseDone ? 1 : 0;

    public int RoadDots => offers.CanClaimStage ? 1 : 0;

    /// <summary>
    /// Counts cards, so it can exceed 1, unlike the other dots: three running cards of which one is
    /// received give 2.
    /// </summary>
    public int SupplyDots =>
        malls.Entries(KRechargeMallTypeCitySupply).Count(card => (long)card.EndTime > ServerNow && !card.IsReceived);

    public int DailyDots => malls.Has(KRechargeMallTypeDaily) && !offers.IsFreeGiftClaimed ? 1 : 0;

    /// <summary>Before the fund is bought, a reminder once a day; after that, a step that can be claimed.</summary>
    public int FundDots => (offers.IsFundBought ? malls.Entries(KRechargeMallTypeGrowthFund).Any(IsDue) : IsFundReminderDue) ? 1 : 0;

    public bool Exists(RechargeListDefine page) => malls.Has((RechargeMallType)page.type);

    /// <summary>
    /// Finer than Exists, which asks only for an entry in the mall. All lists pages by Exists, so a
    /// listed page may still be closed by this test.
    /// </summary>
    public bool IsOpen(RechargeListDefine page) => (EnumRechargeListPageType)page.type switch
    {
        EnumRechargeListPageType.ChargeFirst => !offers.IsFirstPurchaseDone,
        EnumRechargeListPageType.ChargeRiseRoad => offers.IsFirstPurchaseDone && offers.RoadStage != null,
        EnumRechargeListPageType.ChargeDayCheap => !offers.AreDailyPacksDone,
        EnumRechargeListPageType.ChargeGrowing => !offers.IsFundAllClaimed,
        _ => true,
    };

    public List<RechargeListDefine> All() => [.. Data.All<RechargeListDefine>().Where(Exists).OrderBy(page => page.sort)];

    /// <summary>The first page of a group of jumps that exists now; 0 if none does.</summary>
    public EnumRechargeListPageType TargetOf(int jumpType) =>
        Data.All<JumpTypeDefine>()
            .Where(row => row.group == jumpType)
            .Select(row => PageOf((EnumRechargeListPageViewType)row.typeData1))
            .FirstOrDefault(page => page != 0 && malls.Has((RechargeMallType)page));

    /// <summary>The player looks at a page.</summary>
    public void Watch(int page)
    {
        // Each branch applies only while its dot is due, so looking at the page again sends no
        // further notice.
        if (page == (int)EnumRechargeListPageType.ChargeGrowing && IsFundReminderDue)
            DailyReminders.SkipToday(TipRemindProxy.GrowingFuncRemind);
        else if (page == (int)EnumRechargeListPageType.ChargeFirst && FirstPurchaseDots > 0)
            m_callsToFirstPurchase = false;
        else
            return;

        Notify(CmdConstant.UpdateRechargeReddot);
    }

    /// <summary>Reaching the level of one of the fund's steps brings its reminder back.</summary>
    public void RemindOfFund()
    {
        // The level must equal a step's, not just exceed it. With steps at 10 and 20, reaching 10
        // renews the reminder and reaching 11 does not. Without any steps All is true, and nothing
        // happens.
        if (IsFundReminderDue
            || malls.Rows<RechargeFundDefine>(KRechargeMallTypeGrowthFund).All(step => step.needLv != Proxy<PlayerProxy>().Level))
            return;

        DailyReminders.Renew(TipRemindProxy.GrowingFuncRemind);
        Notify(CmdConstant.UpdateRechargeReddot);
    }

    /// <summary>
    /// A step without a row in the table compares null with the level, which is false, so it earns
    /// no dot.
    /// </summary>
    private static bool IsDue(RechargeMallData step) =>
        !step.IsReceived && Data.Find<RechargeFundDefine>((int)step.GoodsId)?.needLv <= Proxy<PlayerProxy>().Level;

    /// <summary>
    /// The two enums run in different orders, so a fixed offset would not do: 7004 is the gem shop,
    /// 107, but counting from 101 would give 105, the city supply. An unknown number gives 0, which
    /// TargetOf passes over.
    /// </summary>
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
