using System.Diagnostics.CodeAnalysis;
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

// What is bought, can be claimed or is on sale in each mall.
public sealed partial class RechargeProxy
{
    /// <summary>As yyyymmdd.</summary>
    private int m_dailyPackageReceivedDay;

    /// <summary>Null when a notice has made it stale.</summary>
    private List<LimitTimePackageInfo>? m_limitTimePackageInfos;

    /// <summary>No more packs are waiting to pop up.</summary>
    public bool IsPopLimitTimePackageEnd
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

    public bool IsFirstRechargeDone() => !Has(KRechargeMallTypeFirst);

    /// <summary>The mall exists, and this pack of it has never been bought.</summary>
    public bool IsFirstAdd(int type, int id) => Has((RechargeMallType)type) && GetRechargeMallDataById(type, id) is null or { BuyTimes: 0 };

    public RechargeMallData? GetSupplyInfoById(int id) => Entry(KRechargeMallTypeCitySupply, id);

    public bool TryGetCurRiseRoadCfg([NotNullWhen(true)] out RechargeFirstDefine? stage) =>
        (stage = Rows<RechargeFirstDefine>(KRechargeMallTypeRise).FirstOrDefault()) != null;

    public bool IsCanCollectCurRiseRoadReward() =>
        TryGetCurRiseRoadCfg(out var stage) && (long?)Entry(KRechargeMallTypeRise, stage.id)?.Point >= stage.need_denar;

    public long GetCurRiseRoadPoint() => (long?)Entries(KRechargeMallTypeRise).FirstOrDefault()?.Point ?? 0;

    public void OnChangeDay()
    {
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.UpdateDailySpecialInfo);
    }

    public bool IsFreeGiftGot() => ServerTimeModule.Instance.IsUTCToday(m_dailyPackageReceivedDay);

    public void DailyPackageIsReceived()
    {
        var today = ServerTimeModule.Instance.ConvertToUTCTime();
        m_dailyPackageReceivedDay = (today.Year * 10_000) + (today.Month * 100) + today.Day;
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.UpdateRechargeReddot);
    }

    public bool isDailyGiftBought(int id) =>
        Entry(KRechargeMallTypeDaily, id) is { } pack && ServerTimeModule.Instance.IsUTCToday((int)pack.BuyDate);

    /// <summary>Fills the caller's list.</summary>
    public void GetCurDailyPackageConfigs(List<RechargeDailySpecialDefine> configs)
    {
        configs.Clear();
        configs.AddRange(Rows<RechargeDailySpecialDefine>(KRechargeMallTypeDaily));
    }

    /// <summary>The reward that goes with the first of the pack's heroes who is not awakened yet; -1 if all are.</summary>
    public int GetDayCheapGiftRewardId(RechargeDailySpecialDefine pack)
    {
        foreach (var (hero, reward) in pack.hero_limit.Zip(pack.item_package))
        {
            if (Proxy<HeroProxy>().GetHeroByID(hero)?.IsAwakening() != true)
                return reward;
        }

        return -1;
    }

    public bool IsDayCheapFinish() => Data.All<RechargeDailySpecialDefine>().All(pack => GetDayCheapGiftRewardId(pack) <= 0);

    public EnumGrowthFundItemStatus CheckGrowthFundItemStatus(RechargeFundDefine step) => Entry(KRechargeMallTypeGrowthFund, step.id) switch
    {
        var entry when entry == null || Proxy<PlayerProxy>().Level < step.needLv => EnumGrowthFundItemStatus.CantClaim,
        { BuyTimes: 0 } => EnumGrowthFundItemStatus.CanClaimNotBuy,
        { IsReceived: true } => EnumGrowthFundItemStatus.Claimed,
        _ => EnumGrowthFundItemStatus.CanClaim,
    };

    /// <summary>Also true while there is no fund to buy.</summary>
    public bool IsGrowthFundBought() => Entries(KRechargeMallTypeGrowthFund).FirstOrDefault() is not { BuyTimes: 0 };

    public bool IsGrowingFundAllClaimed() => Entries(KRechargeMallTypeGrowthFund).All(step => step.IsReceived);

    public List<RechargeFundDefine>? GetAllGrowthFundConfigs() =>
        Has(KRechargeMallTypeGrowthFund) ? [.. Rows<RechargeFundDefine>(KRechargeMallTypeGrowthFund)] : null;

    /// <summary>The packs of a group are bought in the order of their ids.</summary>
    public bool isSuperGiftbought(int group, int id) =>
        Entry(KRechargeMallTypeValuable, group) is { } current && (current.BuyTimes != 0 || id < current.GoodsId);

    public List<RechargeSaleDefine>? GetSuperGiftList() =>
        Has(KRechargeMallTypeValuable) ? [.. Rows<RechargeSaleDefine>(KRechargeMallTypeValuable)] : null;

    /// <summary>How many packs from this one on are the same product.</summary>
    public int SuperGiftRemainCount(int id)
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

    /// <summary>The pack can be on sale several times at once.</summary>
    public bool CheckLimitTimePackageIsMulti(int id) => Data.Find<RechargeLimitTimeBagDefine>(id) is { limitTime: not 1 };

    /// <summary>The packs that were on sale when first asked for after the last notice; the one that ends first comes first.</summary>
    public List<LimitTimePackageInfo> GetLimitTimePackageInfos() => m_limitTimePackageInfos ??=
    [
        .. Entries(KRechargeMallTypeLimitedTime).SelectMany(SalesOf).Where(sale => sale.EndTime > ServerNow).OrderBy(sale => sale.EndTime),
    ];

    private IEnumerable<LimitTimePackageInfo> SalesOf(RechargeMallData pack)
    {
        var id = (int)pack.GoodsId;
        var ends = CheckLimitTimePackageIsMulti(id) ? pack.TimeList.Reverse().Select(sale => (long)sale.EndTime) : [(long)pack.EndTime];
        return ends.Select(end => new LimitTimePackageInfo(id, end));
    }
}
