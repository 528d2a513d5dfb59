using System.Diagnostics.CodeAnalysis;
using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>What can be had for money: takes the server's news, and hands on to the classes for packs, pages and purchases.</summary>
public sealed class RechargeProxy : GameProxy
{
    public const string ProxyNAME = nameof(RechargeProxy);

    /// <summary>A developer's switch that hides everything that leads to a purchase.</summary>
    public static bool HideRecharge;

    private readonly Malls m_malls = new();
    private readonly StorePurchases m_purchases = new();
    private readonly MallOffers m_offers;
    private readonly OfferPages m_pages;

    public RechargeProxy()
    {
        m_offers = new MallOffers(m_malls);
        m_pages = new OfferPages(m_malls, m_offers);
    }

    /// <summary>For what is free or paid already. A claim goes on when its page has gone.</summary>
    public RequestLock Claims { get; } = new();

    public override void OnRegister() => Log.Info(" RechargeProxy register");

    public override void OnRemove()
    {
        Log.Info(" RechargeProxy remove");
        HideRecharge = false;
        ClearData();
    }

    public void SetRechargeData(MsgGS2CLRechargeMallListNotice notice)
    {
        m_offers.SetFreeGiftDay((int)notice.DailyReceivedDate);
        m_malls.Clear();
        foreach (var data in notice.DataList?.Datas ?? [])
            m_malls.Take(data);
        m_offers.ForgetLimitedPacks();
        Notify(CmdConstant.OnServerCallbackChangedRecharge);
        Notify(CmdConstant.UpdateDailySpecialInfo, null);
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.LimitTimePackageChange, null);
    }

    /// <summary>A known entry with a new time of purchase has been bought; its page then hears the key.</summary>
    public void SetRechargeData(MsgGS2CLRechargeSuccessNotice notice)
    {
        if (notice.Data is not { } data)
            return;

        int? bought = null;
        if (m_malls.Entry(data.MallType, Malls.KeyOf(data)) is { } known && known.BuyTime != data.BuyTime)
        {
            bought = Malls.KeyOf(data);
            m_purchases.OnReported(known);
        }

        m_malls.Take(data);
        if (data.MallType == KRechargeMallTypeLimitedTime)
            m_offers.ForgetLimitedPacks();

        var change = data.MallType switch
        {
            KRechargeMallTypeLimitedTime => CmdConstant.LimitTimePackageChange,
            KRechargeMallTypeValuable => CmdConstant.UpdateSuperGiftInfo,
            KRechargeMallTypeDaily => CmdConstant.UpdateDailySpecialInfo,
            KRechargeMallTypeCitySupply => CmdConstant.UpdateSupplyInfo,
            KRechargeMallTypeGem when bought != null => CmdConstant.UpdateGemShopInfo,
            _ => null,
        };
        if (change != null)
            Notify(change, bought);
        Notify(CmdConstant.OnServerCallbackChangedRecharge);
    }

    /// <summary>Claims a day's supply from the server.</summary>
    public void GetSupply(int id) => Send(new MsgCL2GSRechargeReceiveSupplyRequest { Id = (uint)id });

    /// <summary>Claims a step of the growth fund from the server.</summary>
    public void GetGrowthFund(int id) => Send(new MsgCL2GSRechargeReceiveFundRequest { Id = (uint)id });

    /// <summary>Claims the day's free box from the server.</summary>
    public void GetDailyFreeBox() => Send(new MsgCL2GSRechargeReceiveDailyRequest());

    public void ReceiveRiseRoad() => Send(new MsgCL2GSRechargeReceiveRiseRequest());

    public void SendNoticeWhenLimitPackageEnd(int id) => Send(new MsgCL2GSRechargeTimeLimitExpiredRequest { Id = (uint)id });

    // The server's record: Malls. A type is a value of RechargeMallType.
    /// <inheritdoc cref="Malls.KeyOf"/>
    public int GetRechargeDataKey(RechargeMallData data) => Malls.KeyOf(data);
    public OrderedDictionary<int, RechargeMallData>? GetRechargeDataByMallType(int type) => m_malls.Of((RechargeMallType)type);
    public RechargeMallData? GetFirstRechargeMallDataByMallType(int type) => m_malls.Entries((RechargeMallType)type).FirstOrDefault();
    public RechargeMallData? GetRechargeMallDataById(int type, int id) => m_malls.Entry((RechargeMallType)type, id);
    /// <summary>The mall exists, and this pack of it has never been bought.</summary>
    public bool IsFirstAdd(int type, int id) =>
        m_malls.Has((RechargeMallType)type) && GetRechargeMallDataById(type, id) is null or { BuyTimes: 0 };
    public RechargeMallData? GetSupplyInfoById(int id) => m_malls.Entry(KRechargeMallTypeCitySupply, id);

    // Packs: MallOffers
    public bool IsFirstRechargeDone() => m_offers.IsFirstPurchaseDone;
    public bool TryGetCurRiseRoadCfg([NotNullWhen(true)] out RechargeFirstDefine? stage) => (stage = m_offers.RoadStage) != null;
    public bool IsCanCollectCurRiseRoadReward() => m_offers.CanClaimStage;
    public long GetCurRiseRoadPoint() => (long?)m_malls.Entries(KRechargeMallTypeRise).FirstOrDefault()?.Point ?? 0;
    public bool IsFreeGiftGot() => m_offers.IsFreeGiftClaimed;
    public void DailyPackageIsReceived() => m_offers.ClaimFreeGift();
    public bool isDailyGiftBought(int id) =>
        m_malls.Entry(KRechargeMallTypeDaily, id) is { } pack && ServerTimeModule.Instance.IsUTCToday((int)pack.BuyDate);
    /// <inheritdoc cref="MallOffers.DailyRewardOf"/>
    public int GetDayCheapGiftRewardId(RechargeDailySpecialDefine pack) => MallOffers.DailyRewardOf(pack);
    public bool IsDayCheapFinish() => m_offers.AreDailyPacksDone;
    public EnumGrowthFundItemStatus CheckGrowthFundItemStatus(RechargeFundDefine step) => m_offers.StatusOf(step);
    /// <inheritdoc cref="MallOffers.IsFundBought"/>
    public bool IsGrowthFundBought() => m_offers.IsFundBought;
    public bool IsGrowingFundAllClaimed() => m_offers.IsFundAllClaimed;
    public List<RechargeFundDefine>? GetAllGrowthFundConfigs() =>
        m_malls.Has(KRechargeMallTypeGrowthFund) ? [.. m_malls.Rows<RechargeFundDefine>(KRechargeMallTypeGrowthFund)] : null;
    /// <summary>The packs of a group are bought in the order of their ids.</summary>
    public bool isSuperGiftbought(int group, int id) =>
        m_malls.Entry(KRechargeMallTypeValuable, group) is { } current && (current.BuyTimes != 0 || id < current.GoodsId);
    public List<RechargeSaleDefine>? GetSuperGiftList() =>
        m_malls.Has(KRechargeMallTypeValuable) ? [.. m_malls.Rows<RechargeSaleDefine>(KRechargeMallTypeValuable)] : null;
    /// <inheritdoc cref="MallOffers.SuperGiftsLeft"/>
    public int SuperGiftRemainCount(int id) => MallOffers.SuperGiftsLeft(id);
    /// <inheritdoc cref="MallOffers.IsSoldSeveralTimes"/>
    public bool CheckLimitTimePackageIsMulti(int id) => MallOffers.IsSoldSeveralTimes(id);
    /// <inheritdoc cref="MallOffers.LimitedPacks"/>
    public List<LimitTimePackageInfo> GetLimitTimePackageInfos() => m_offers.LimitedPacks;
    /// <inheritdoc cref="MallOffers.HasShownLimitedPacks"/>
    public bool IsPopLimitTimePackageEnd { get => m_offers.HasShownLimitedPacks; set => m_offers.HasShownLimitedPacks = value; }
    /// <summary>Fills the caller's list.</summary>
    public void GetCurDailyPackageConfigs(List<RechargeDailySpecialDefine> configs)
    {
        configs.Clear();
        configs.AddRange(m_malls.Rows<RechargeDailySpecialDefine>(KRechargeMallTypeDaily));
    }

    public void OnChangeDay()
    {
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.UpdateDailySpecialInfo, null);
    }

    // Pages of the window and their red dots: OfferPages
    public bool IsInDurationTime(RechargeListDefine? page) => page != null && m_pages.Exists(page);
    public bool IsShowInToggleList(RechargeListDefine page) => m_pages.Exists(page);
    public bool IsFinishPrepositon(RechargeListDefine page) =>
        page.preposition == 0 || (page.type == (int)EnumRechargeListPageType.ChargeRiseRoad && IsFirstRechargeDone());
    public bool IsRechargePageEnable(RechargeListDefine page) => m_pages.IsOpen(page);
    public List<RechargeListDefine> GetRechargeListItemCfgIds() => m_pages.All();
    /// <inheritdoc cref="OfferPages.TargetOf"/>
    public bool TryGetJumpToPageType(int jumpType, out EnumRechargeListPageType pageType) => (pageType = m_pages.TargetOf(jumpType)) != 0;
    public int GetTotalReddot() => m_pages.Dots;
    public int GetFirstChargeRedDotCount() => m_pages.FirstPurchaseDots;
    public int GetRiseRoadReddotCount() => m_pages.RoadDots;
    public int GetCitySupplyReddotCount() => m_pages.SupplyDots;
    public int GetDayCheapReddotCount() => m_pages.DailyDots;
    /// <inheritdoc cref="OfferPages.FundDots"/>
    public int GetGrowingReddotCount() => m_pages.FundDots;
    /// <inheritdoc cref="OfferPages.Watch"/>
    public void WatchChargePage(int page) => m_pages.Watch(page);
    /// <inheritdoc cref="OfferPages.RemindOfFund"/>
    public void ResetGrowingRedDotCount() => m_pages.RemindOfFund();

    // The platform's store: StorePurchases
    /// <inheritdoc cref="StorePurchases.PriceOf"/>
    public string GetPriceString(int priceId) => StorePurchases.PriceOf(priceId);
    /// <inheritdoc cref="StorePurchases.TryGetPrice"/>
    public bool TryGetGemShopSDKPrice(ref string text) => StorePurchases.TryGetPrice(ref text);
    /// <inheritdoc cref="StorePurchases.Buy(int)"/>
    public void Buy(int priceId) => m_purchases.Buy(priceId);
    /// <inheritdoc cref="StorePurchases.Buy(string, string)"/>
    public void CallSdkBuyByPcid(string pcid, string price) => m_purchases.Buy(pcid, price);
    /// <inheritdoc cref="StorePurchases.OnReported"/>
    public void OnBuyItemSuccess(RechargeMallData entry) => m_purchases.OnReported(entry);
    public void ClearData() => m_purchases.Clear();
}
