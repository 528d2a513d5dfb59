using Engine.UI;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>The offers of the three shops: the ordinary one from the tables, the merchant's and the VIP shop's from the server.</summary>
public sealed class StoreProxy : GameProxy
{
    public const string ProxyNAME = nameof(StoreProxy);

    private const uint Merchant = (uint)ShopType.KShopTypeMystery;

    /// <summary>The city shows the merchant.</summary>
    public bool IsMysteryShopOpen;

    private List<ClassifiedStoreItemByGroupData>? m_normalShopData;
    private List<StoreItemBaseData>? m_vipShopData;

    /// <summary>The merchant's. What is bought waits for a refresh that was ordered before, and may be gone then.</summary>
    private readonly RequestLock m_trade = new();

    private List<ClassifiedStoreItemByGroupData>? m_mysteryShopData;
    private long m_arrivalTime;
    private int m_mysteryRefreshedCount;

    /// <summary>His bubble has been shown during this visit.</summary>
    public bool IsStoreBubbleShowed { get; set; }

    private static ShopTypeDefine? MerchantRow => Data.Find<ShopTypeDefine>((int)Merchant);

    public override void OnRegister() => Log.Info(" StoreProxy register");

    public override void OnRemove() => Log.Info(" StoreProxy remove");

    public void CacheShopData(MsgGS2CLShopNotice? notice)
    {
        if (notice == null)
            Log.Error("MsgGS2CLShopNotice == null");

        switch (notice?.ShopData)
        {
            case { ShopType: (uint)ShopType.KShopTypeVip } shop:
                CacheVipShopData(shop);
                Notify(CmdConstant.VipStoreInfoChange);
                break;
            case { ShopType: (uint)ShopType.KShopTypeMystery } shop:
                CacheMysteryShopData(shop);
                Notify(CmdConstant.OnMysteryStoreRefresh);
                if (shop.IsFirstOpen)
                    Notify(CmdConstant.OnMysteryStoreFirstOpen);
                break;
        }
    }

    public void CacheVipShopData(ShopData shopData) =>
        m_vipShopData = [.. shopData.Items.Select(goods => new StoreItemBaseData(goods)).OrderBy(goods => goods.ID)];

    /// <summary>Null until the server has told them.</summary>
    public List<StoreItemBaseData>? GetVipStoreGoods() => m_vipShopData;

    public List<ClassifiedStoreItemByGroupData> GetNormalShopData() => m_normalShopData ??= Shelve(
        Data.All<ShopBasicDefine>().Where(row => row.shop_type == (int)ShopType.KShopTypeNormal).Select(row => new StoreItemBaseData(row)),
        isNormalShop: true);

    /// <param name="currency">A value of <see cref="EnumCurrencyType"/>.</param>
    public bool HasEnoughCurrency(long total, int currency)
    {
        var player = Proxy<PlayerProxy>();
        return (currency == (int)EnumCurrencyType.payDenar ? player.PayDenar : player.GetResNumByType(currency)) >= total;
    }

    public bool HaveSalableItem(ClassifiedStoreItemByGroupData group) => group.items.Exists(goods => !goods.IsBuy);

    /// <summary>Replaces the goods, unless the data does not say when he came.</summary>
    public void CacheMysteryShopData(ShopData shopData)
    {
        if (shopData.ParamEx.Read<MysticalShopParam>() is not { } visit)
            return;

        RefreshLeaveTime((long)visit.ShowTime);
        m_mysteryRefreshedCount = (int)shopData.RefreshCount;
        m_mysteryShopData = Shelve(shopData.Items.Select(goods => new StoreItemBaseData(goods)), isNormalShop: false);
    }

    /// <param name="showTime">When he came, in server seconds.</param>
    public void RefreshLeaveTime(long showTime) => m_arrivalTime = showTime;

    public List<ClassifiedStoreItemByGroupData>? GetMysteryStoreGoodses() => m_mysteryShopData;

    public bool HasMysteryStoreInfo() => m_mysteryShopData != null;

    /// <summary>The seconds until he leaves.</summary>
    public long GetLeaveTime_MysteryStore() => Math.Max(0, m_arrivalTime + (MerchantRow?.exist_time ?? 0) - ServerNow);

    public bool IsMysteryStoreStillOpen() => GetLeaveTime_MysteryStore() > 0;

    public bool CheckIsOpen_MysteryStore() => HasMysteryStoreInfo() && IsMysteryStoreStillOpen();

    public int GetCurRefreshCount_MysteryStore() => m_mysteryRefreshedCount;

    public int GetMaxRefreshCount_MysteryStore() => MerchantRow?.num ?? 0;

    public bool HasFreeRefreshCount_MysteryStore() => m_mysteryRefreshedCount < 1;

    public bool HasCostDiamondRefreshCount_MysteryStore() => m_mysteryRefreshedCount < GetMaxRefreshCount_MysteryStore();

    public bool HasRefreshCount_MysteryStore() => HasFreeRefreshCount_MysteryStore() || HasCostDiamondRefreshCount_MysteryStore();

    public int GetCurRefreshCost_MysteryStore() => MerchantRow is { } row ? ShopRules.RefreshPrice(row, m_mysteryRefreshedCount) : 0;

    public int ParseCostByDefine(string text) => ShopRules.ParsePrice(text);

    /// <summary>Each restocking is dearer than the one before, so the price is taken in its turn, and compared with that of now.</summary>
    public void Restock()
    {
        var seen = GetCurRefreshCost_MysteryStore();
        m_trade.InTurn(() => RefreshItemList_MysteryStore(seen), order: nameof(Restock));
    }

    /// <summary>True if the request is sent, or waits for the player to agree to the gems.</summary>
    /// <param name="seen">The price that he has tapped.</param>
    public bool RefreshItemList_MysteryStore(long seen = long.MaxValue)
    {
        if (!IsHereToTrade())
            return false;

        if (HasFreeRefreshCount_MysteryStore())
        {
            SendRefreshRequest_MysteryStore();
            return true;
        }

        if (!HasCostDiamondRefreshCount_MysteryStore() || Proxy<CurrencyProxy>().ShortOfDenar(GetCurRefreshCost_MysteryStore()))
            return false;

        GemSpending.Ask(() => GetCurRefreshCost_MysteryStore(), SendRefreshRequest_MysteryStore, seen);
        return true;
    }

    public void SendRefreshRequest_MysteryStore() => m_trade.Send(new MsgCL2GSShopRefreshRequest { Type = Merchant });

    /// <summary>True if the request is sent, or waits for the player to agree to the gems.</summary>
    /// <param name="callback">Runs when the server has sold the pack.</param>
    public bool BuyItem_MysteryStore(StoreItemBaseData goods, Action? callback)
    {
        if (!IsHereToTrade())
            return false;

        if (!HasItemByItemId_MysteryStore(goods.ID))
        {
            Log.Error($"The merchant does not sell offer {goods.ID}.");
            return false;
        }

        if (!HasEnoughCost_MysteryStore(goods.CurrencyType, goods.CostNum))
            return false;

        if ((EnumCurrencyType)goods.CurrencyType is EnumCurrencyType.denar or EnumCurrencyType.payDenar)
            GemSpending.Ask(() => goods.CostNum, () => SendByRequest_MysteryStore(goods, callback));
        else
            SendByRequest_MysteryStore(goods, callback);
        return true;
    }

    public void SendByRequest_MysteryStore(StoreItemBaseData goods, Action? onSold = null) => m_trade.InTurn(
        () => m_trade.Send<MsgGS2CLShopBuyItemReply>(
            new MsgCL2GSShopBuyItemRequest { Type = Merchant, Id = (uint)goods.ID, GroupId = (uint)goods.GroupType, Count = 1 },
            reply =>
            {
                if (reply.ErrorCode == 0)
                    onSold?.Invoke();
            }),
        isWanted: () => IsOffered(goods), order: (goods.ID, goods.CostNum));

    /// <param name="id">Of the offer.</param>
    public bool HasItemByItemId_MysteryStore(int id) =>
        m_mysteryShopData?.Exists(shelf => shelf.items.Exists(goods => goods.ID == id)) ?? false;

    /// <summary>If not, opens the shortage window of the currency.</summary>
    public bool HasEnoughCost_MysteryStore(int currency, long cost)
    {
        if (HasEnoughCurrency(cost, currency))
            return true;

        if ((EnumCurrencyType)currency is EnumCurrencyType.denar or EnumCurrencyType.payDenar)
            UI.s_GemShort.Show();
        else
            Proxy<CurrencyProxy>().LackOfResourcesByType((EnumCurrencyType)currency, cost);
        return false;
    }

    public bool BubbleNeedToShow() =>
        m_mysteryShopData != null && (m_mysteryShopData.Exists(HaveSalableItem) || HasRefreshCount_MysteryStore());

    /// <summary>Announces that he has come, once a visit, or that he is gone.</summary>
    public void OnMysteryStoreRefresh()
    {
        if (CheckIsOpen_MysteryStore())
        {
            if (!IsStoreBubbleShowed)
                Notify(CmdConstant.OnMysteryStoreOpen);
            return;
        }

        Notify(CmdConstant.HideMysteryStoreBubble);
        IsStoreBubbleShowed = false;
        Notify(CmdConstant.OnMysteryStoreClose);
    }

    /// <summary>False, after opening the window that says so, if he is gone.</summary>
    public bool OpenMysteryStore()
    {
        if (!CheckIsOpen_MysteryStore())
        {
            UI.s_mysteryStoreGone.Show();
            return false;
        }

        UI.s_mysteryStore.Show();
        Notify(CmdConstant.HideMysteryStoreBubble);
        return true;
    }

    public void PlayItemFlyAnim_MysteryStore(int itemId, RectTransform rect, int count) =>
        FindMediator<GlobalEffectMediator>()?.FlyItemEffect(itemId, count, rect);

    private static List<ClassifiedStoreItemByGroupData> Shelve(IEnumerable<StoreItemBaseData> offers, bool isNormalShop)
    {
        var shelves = new List<ClassifiedStoreItemByGroupData>();
        foreach (var goods in offers)
            ClassifiedStoreItemByGroupData.AddItemData(shelves, goods, isNormalShop);
        ClassifiedStoreItemByGroupData.SortClassList(shelves);
        return shelves;
    }

    /// <summary>Still for the price that the player has seen.</summary>
    private bool IsOffered(StoreItemBaseData goods) => m_mysteryShopData?.Exists(shelf => shelf.items.Exists(
        other => (other.ID, other.CostNum, other.IsBuy) == (goods.ID, goods.CostNum, false))) ?? false;

    private bool IsHereToTrade()
    {
        var isHere = CheckIsOpen_MysteryStore();
        if (!isHere)
            Log.Error("The merchant is not in the city.");
        return isHere;
    }
}
