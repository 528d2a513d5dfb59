namespace Client;

/// <summary>Keeps the bubbles that offer items: the VIP store's over the market, once a day, and the smithy's.</summary>
public sealed class ItemCollectGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ItemCollectGlobalMediator);

    private const float Height = 25;

    private readonly BuildingBubble<UI_Pop_IconOnVipView> m_market = new(UI_Pop_IconOnVipView.VIEW_NAME, Height, bubble =>
    {
        ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, RS.VipStoreBubbleIcon);
        bubble.m_btn_click_GameButton.OnClick(() => UI.s_VipStore.Show());
    });

    // Later(heroes): the smithy's bubble (UI_Pop_IconOnEquip_SubView) and GetItemByBuildIndex.
    protected override void Listen() => On(
        [
            CmdConstant.CityBuildingDone, CmdConstant.CityBuildingLevelUP, CmdConstant.VipStoreShowBubbleChange, CmdConstant.VipLevelUP,
            CmdConstant.SystemDayTimeChange,
        ],
        RefreshMarket);

    private void RefreshMarket() =>
        m_market.ShowOver(Proxy<PlayerProxy>().IsShowVipStorePop() ? BuildingAnchor.ModelOf(EnumCityBuildingType.Market) : null);
}
