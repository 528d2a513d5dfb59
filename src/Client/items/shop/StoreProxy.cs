using Protomsg;

namespace Client;

/// <summary>The offers of the three shops: the ordinary one from the tables, the merchant's and the VIP shop's from the server.</summary>
public sealed partial class StoreProxy : GameProxy
{
    public const string ProxyNAME = nameof(StoreProxy);

    private List<ClassifiedStoreItemByGroupData>? m_normalShopData;
    private List<StoreItemBaseData>? m_vipShopData;

    public override void OnRegister() => CoreUtils.logService.Info(" StoreProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" StoreProxy remove");

    public void CacheShopData(MsgGS2CLShopNotice? notice)
    {
        if (notice == null)
            CoreUtils.logService.Error("MsgGS2CLShopNotice == null");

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

    private static List<ClassifiedStoreItemByGroupData> Shelve(IEnumerable<StoreItemBaseData> offers, bool isNormalShop)
    {
        var shelves = new List<ClassifiedStoreItemByGroupData>();
        foreach (var goods in offers)
            ClassifiedStoreItemByGroupData.AddItemData(shelves, goods, isNormalShop);
        ClassifiedStoreItemByGroupData.SortClassList(shelves);
        return shelves;
    }
}
