/*
 * Hands the server's shop notices to StoreProxy and turns the store's notifications about the
 * merchant into the look of his inn and a bubble above it. SwitchMysteryStoreState changes the
 * building, while ShowMysteryStoreBubble and Call look after the bubble. The store keeps the flags
 * for both, so a repeated notification does not repeat the change or the call.
 */
using Protomsg;

namespace Client;

/// <summary>Feeds the shops. While the merchant is in the city, his inn shows him and a bubble calls to him.</summary>
public sealed class GlobalStoreMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalStoreMediator);

    private const float BubbleHeight = 75;
    private const float TipSeconds = 2;

    private readonly BuildingBubble<UI_Pop_IconOnMysteryStoreView> m_bubble = new(
        UI_Pop_IconOnMysteryStoreView.VIEW_NAME, BubbleHeight, bubble =>
            bubble.m_btn_click_GameButton.OnClick(() => Store.OpenMysteryStore()));

    /// <summary>The bubble is wanted. It goes with the inn's model, which the merchant's coming replaces.</summary>
    private bool m_isCalling;

    private static StoreProxy Store => Proxy<StoreProxy>();

    private static SceneObject? Inn => BuildingAnchor.ModelOf(EnumCityBuildingType.CourierStation);

    protected override void Listen()
    {
        On(CmdConstant.OnMysteryStoreFirstOpen, () => Tip.CreateTip(new Tip.OtherAssetData(RS.Tip_MysteryStore, null, TipSeconds)).Show());
        On(CmdConstant.OnMysteryStoreOpen, () => SwitchMysteryStoreState(true));
        On([CmdConstant.OnMysteryStoreOpen, CmdConstant.SystemDayTimeChange], ShowMysteryStoreBubble);
        On(CmdConstant.OnMysteryStoreClose, () => SwitchMysteryStoreState(false));
        On(CmdConstant.HideMysteryStoreBubble, () => Call(false));
        On(CmdConstant.CityBuildingDone, () =>
        {
            // The merchant's state is looked at first. Then the bubble, if it is still wanted, is
            // placed again over the model that the inn has now.
            Store.OnMysteryStoreRefresh();
            Call(m_isCalling);
        });
        On<MsgGS2CLShopNotice>(notice => Store.CacheShopData(notice));
    }

    private static void SwitchMysteryStoreState(bool isOpen)
    {
        // The opening can be announced again until the bubble has been shown, so the building is
        // updated only on a real change.
        if (Store.IsMysteryShopOpen == isOpen)
            return;

        Store.IsMysteryShopOpen = isOpen;
        FindMediator<CityGlobalMediator>()?.UpdateMysteryStoreBuilding();
    }

    private void ShowMysteryStoreBubble()
    {
        // Leaving here does not set IsStoreBubbleShowed, so if the inn has no model yet, a later
        // opening or change of the time of day tries again.
        if (Inn == null || Store.IsStoreBubbleShowed || !Store.CheckIsOpen_MysteryStore() || !Store.BubbleNeedToShow())
            return;

        Store.IsStoreBubbleShowed = true;
        Call(true);
    }

    private void Call(bool isCalling)
    {
        // Kept even if there is no inn to show it over, so that CityBuildingDone can make up for
        // it.
        m_isCalling = isCalling;
        m_bubble.ShowOver(isCalling ? Inn : null);
    }
}
