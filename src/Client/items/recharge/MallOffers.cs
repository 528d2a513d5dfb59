using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>Where a step of the growth fund stands.</summary>
public enum EnumGrowthFundItemStatus
{
    CanClaim,
    CanClaimNotBuy,
    CantClaim,
    Claimed,
}

/// <summary>What is bought, can be claimed or is on sale in each mall.</summary>
internal sealed class MallOffers(Malls malls)
{
    /// <summary>When the free gift was claimed last, as yyyymmdd.</summary>
    private int m_freeGiftDay;

    /// <summary>Null when a notice has made it stale.</summary>
    private List<LimitTimePackageInfo>? m_limitedPacks;

    /// <summary>No more packs are waiting to pop up.</summary>
    public bool HasShownLimitedPacks
    {
        get;
        set
        {
            var hasEnded = value && !field;
            field = value;
            if (hasEnded)
                Notify(CmdConstant.OnActivityStrongerPlayerStage5RewardViewRefresh);
        }
    }

    public bool IsFirstPurchaseDone => !malls.Has(KRechargeMallTypeFirst);

    public bool CanClaimStage => RoadStage is { } stage && (long?)malls.Entry(KRechargeMallTypeRise, stage.id)?.Point >= stage.need_denar;

    /// <summary>The current stage of the road that the first purchase opens.</summary>
    public RechargeFirstDefine? RoadStage => malls.Rows<RechargeFirstDefine>(KRechargeMallTypeRise).FirstOrDefault();

    public bool IsFreeGiftClaimed => ServerTimeModule.Instance.IsUTCToday(m_freeGiftDay);

    public bool AreDailyPacksDone => Data.All<RechargeDailySpecialDefine>().All(pack => DailyRewardOf(pack) <= 0);

    /// <summary>Also true while there is no fund to buy.</summary>
    public bool IsFundBought => malls.Entries(KRechargeMallTypeGrowthFund).FirstOrDefault() is not { BuyTimes: 0 };

    public bool IsFundAllClaimed => malls.Entries(KRechargeMallTypeGrowthFund).All(step => step.IsReceived);

    /// <summary>The packs that were on sale when first asked for after the last notice; the one that ends first comes first.</summary>
    public List<LimitTimePackageInfo> LimitedPacks => m_limitedPacks ??=
    [
        .. malls.Entries(KRechargeMallTypeLimitedTime).SelectMany(SalesOf)
            .Where(sale => sale.EndTime > ServerNow).OrderBy(sale => sale.EndTime),
    ];

    /// <summary>The pack can be on sale several times at once.</summary>
    public static bool IsSoldSeveralTimes(int id) => Data.Find<RechargeLimitTimeBagDefine>(id) is { limitTime: not 1 };

    /// <param name="day">As yyyymmdd.</param>
    public void SetFreeGiftDay(int day) => m_freeGiftDay = day;

    public void ForgetLimitedPacks() => m_limitedPacks = null;

    public void ClaimFreeGift()
    {
        var today = ServerTimeModule.Instance.ConvertToUTCTime();
        m_freeGiftDay = (today.Year * 10_000) + (today.Month * 100) + today.Day;
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.UpdateRechargeReddot);
    }

    /// <summary>The reward that goes with the first of the pack's heroes who is not awakened yet; -1 if all are.</summary>
    public static int DailyRewardOf(RechargeDailySpecialDefine pack)
    {
        foreach (var (hero, reward) in pack.hero_limit.Zip(pack.item_package))
        {
            if (Proxy<HeroProxy>().GetHeroByID(hero)?.IsAwakening() != true)
                return reward;
        }

        return -1;
    }

    public EnumGrowthFundItemStatus StatusOf(RechargeFundDefine step) => malls.Entry(KRechargeMallTypeGrowthFund, step.id) switch
    {
        var entry when entry == null || Proxy<PlayerProxy>().Level < step.needLv => EnumGrowthFundItemStatus.CantClaim,
        { BuyTimes: 0 } => EnumGrowthFundItemStatus.CanClaimNotBuy,
        { IsReceived: true } => EnumGrowthFundItemStatus.Claimed,
        _ => EnumGrowthFundItemStatus.CanClaim,
    };

    /// <summary>How many packs from this one on are the same product.</summary>
    public static int SuperGiftsLeft(int id)
    {
        if (Data.Find<RechargeSaleDefine>(id) == null)
            return 0;

        var count = 1;
        while (Product(id + count) is { } next && next == Product(id))
            count++;
        return count;

        static int? Product(int pack) =>
            Data.Find<RechargeSaleDefine>(pack) is { } row ? Data.Find<PriceDefine>(row.price)?.recharge_id : null;
    }

    private static IEnumerable<LimitTimePackageInfo> SalesOf(RechargeMallData pack)
    {
        var id = (int)pack.GoodsId;
        var ends = IsSoldSeveralTimes(id) ? pack.TimeList.Reverse().Select(sale => (long)sale.EndTime) : [(long)pack.EndTime];
        return ends.Select(end => new LimitTimePackageInfo(id, end));
    }
}
