using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>The malls: the server's record of every pack that is bought with money, or claimed after buying.</summary>
public sealed partial class RechargeProxy : GameProxy
{
    public const string ProxyNAME = nameof(RechargeProxy);

    /// <summary>A developer's switch that hides everything that leads to a purchase.</summary>
    public static bool HideRecharge;

    /// <summary>A mall is here only while it has an entry.</summary>
    private readonly Dictionary<RechargeMallType, OrderedDictionary<int, RechargeMallData>> m_rechargeMallData = [];

    public override void OnRegister() => CoreUtils.logService.Info(" RechargeProxy register");

    public override void OnRemove()
    {
        CoreUtils.logService.Info(" RechargeProxy remove");
        HideRecharge = false;
        ClearData();
    }

    /// <summary>Super gifts have one entry for each group, whatever its current pack.</summary>
    public int GetRechargeDataKey(RechargeMallData data) =>
        (int)(data.MallType == KRechargeMallTypeValuable ? data.GoodsGroup : data.GoodsId);

    /// <param name="type">A value of <see cref="RechargeMallType"/>.</param>
    public OrderedDictionary<int, RechargeMallData>? GetRechargeDataByMallType(int type) =>
        m_rechargeMallData.GetValueOrDefault((RechargeMallType)type);

    public RechargeMallData? GetFirstRechargeMallDataByMallType(int type) => Entries((RechargeMallType)type).FirstOrDefault();

    public RechargeMallData? GetRechargeMallDataById(int type, int id) => Entry((RechargeMallType)type, id);

    public void SetRechargeData(MsgGS2CLRechargeMallListNotice notice)
    {
        m_dailyPackageReceivedDay = (int)notice.DailyReceivedDate;
        m_rechargeMallData.Clear();
        foreach (var data in notice.DataList?.Datas ?? [])
            AddRechargeData(data);
        m_limitTimePackageInfos = null;
        Notify(CmdConstant.OnServerCallbackChangedRecharge);
        Notify(CmdConstant.UpdateDailySpecialInfo);
        Notify(CmdConstant.UpdateFreeDailyBoxInfo);
        Notify(CmdConstant.LimitTimePackageChange);
    }

    /// <summary>A known entry with a new time of purchase has been bought; its page then hears the key.</summary>
    public void SetRechargeData(MsgGS2CLRechargeSuccessNotice notice)
    {
        if (notice.Data is not { } data)
            return;

        int? bought = null;
        if (Entry(data.MallType, GetRechargeDataKey(data)) is { } known && known.BuyTime != data.BuyTime)
        {
            bought = GetRechargeDataKey(data);
            OnBuyItemSuccess(known);
        }

        AddRechargeData(data);
        if (data.MallType == KRechargeMallTypeLimitedTime)
            m_limitTimePackageInfos = null;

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

    private bool Has(RechargeMallType mall) => m_rechargeMallData.ContainsKey(mall);

    private RechargeMallData? Entry(RechargeMallType mall, int key) => m_rechargeMallData.GetValueOrDefault(mall)?.GetValueOrDefault(key);

    private IEnumerable<RechargeMallData> Entries(RechargeMallType mall) =>
        m_rechargeMallData.GetValueOrDefault(mall)?.Values ?? Enumerable.Empty<RechargeMallData>();

    /// <summary>The table's row of each entry that has one.</summary>
    private IEnumerable<T> Rows<T>(RechargeMallType mall) where T : class =>
        Entries(mall).Select(entry => Data.Find<T>((int)entry.GoodsId)).OfType<T>();

    /// <summary>An update is merged, so a field that it leaves empty keeps its value; only the whole list resets one.</summary>
    private void AddRechargeData(RechargeMallData data)
    {
        var key = GetRechargeDataKey(data);
        if (Entry(data.MallType, key) is not { } known)
        {
            if (!data.IsDelete)
                Store(data);
            return;
        }

        if (!data.IsDelete)
        {
            known.TimeList.Clear();
            known.MergeFrom(data);
            return;
        }

        if (data.MallType is KRechargeMallTypeFirst or KRechargeMallTypeRise)
            OpenNextStage(known);
        var mall = m_rechargeMallData[data.MallType];
        mall.Remove(key);
        if (mall.Count == 0)
            m_rechargeMallData.Remove(data.MallType);
    }

    /// <summary>The first purchase leads to the road of stages, and each stage to the next.</summary>
    private void OpenNextStage(RechargeMallData done)
    {
        if (Data.Find<RechargeFirstDefine>((int)done.GoodsId) is not { next_id: not 0 and var next }
            || Entry(KRechargeMallTypeRise, next) != null)
            return;

        (done.Point, done.GoodsId, done.MallType) = (0, (uint)next, KRechargeMallTypeRise);
        Store(done);
    }

    private void Store(RechargeMallData data)
    {
        m_rechargeMallData.TryAdd(data.MallType, []);
        m_rechargeMallData[data.MallType][GetRechargeDataKey(data)] = data;
    }
}
