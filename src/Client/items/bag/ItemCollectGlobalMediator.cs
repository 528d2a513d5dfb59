/*
 * Decides when two bubbles over city buildings are drawn: one over the market that opens the VIP
 * store, and one over the smithy whose content SmithyBubble works out. Listen ties game
 * notifications to a redraw of one or the other, and the city building events redraw both. Item
 * changes reach the smithy through a timer, so that a burst of them costs one redraw.
 */
namespace Client;

/// <summary>Keeps the bubbles that offer items: the VIP store's over the market, once a day, and the smithy's.</summary>
public sealed class ItemCollectGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ItemCollectGlobalMediator);

    private const float Height = 25;
    private const double BatchSeconds = 0.5;

    private readonly BuildingBubble<UI_Pop_IconOnVipView> m_market = new(UI_Pop_IconOnVipView.VIEW_NAME, Height, bubble =>
    {
        ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, RS.VipStoreBubbleIcon);
        bubble.m_btn_click_GameButton.OnClick(() => UI.s_VipStore.Show());
    });

    private readonly SmithyBubble m_smithy = new(Height);
    private Timer? m_refreshItemInfoTimer;

    /// <summary>A tap on the smithy itself counts as one on its bubble.</summary>
    public void GetItemByBuildIndex(long buildingIndex)
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByindex(buildingIndex)?.type == EnumCityBuildingType.Smithy)
            m_smithy.ClickGet();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // A pending timer would otherwise still redraw the smithy's bubble after the mediator is
        // gone.
        m_refreshItemInfoTimer?.Cancel();
    }

    protected override void Listen()
    {
        string[] city = [CmdConstant.CityBuildingDone, CmdConstant.CityBuildingLevelUP];
        On([.. city, CmdConstant.VipStoreShowBubbleChange, CmdConstant.VipLevelUP, CmdConstant.SystemDayTimeChange], RefreshMarket);
        On([.. city, CmdConstant.EquipMaterialProductionInfoChange, CmdConstant.EquipForgeRedDotChange], m_smithy.Refresh);
        On(CmdConstant.ItemInfoChange, () =>
        {
            // A timer that is still running is left alone, so changes at 0, 0.1 and 0.4 seconds
            // share one refresh at 0.5, and a steady stream of changes cannot put it off.
            if (m_refreshItemInfoTimer is not { IsDone: false })
                m_refreshItemInfoTimer = Timer.Start(BatchSeconds, m_smithy.Refresh);
        });
    }

    private void RefreshMarket() =>
        m_market.ShowOver(Proxy<PlayerProxy>().IsShowVipStorePop() ? BuildingAnchor.ModelOf(EnumCityBuildingType.Market) : null);
}
