/*
 * Keeps one HUD bubble over the smithy and fills it from the production queue and the bag. Refresh
 * decides whether it exists and over which model, Fill decides what it shows, and ClickGet claims
 * what is finished. They share m_hud, which only Refresh replaces. View reads it and is null once
 * the bubble is disposed or has no object, and then Fill and ClickGet do nothing.
 */
using Protomsg;

namespace Client;

/// <summary>The bubble over the smithy: finished materials to collect, else the first of the things that could be done there.</summary>
internal sealed class SmithyBubble(float height)
{
    private HUDUI? m_hud;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static BagProxy Bag => Proxy<BagProxy>();

    private static CityBuildingInfo? Smithy => Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Smithy);

    private UI_Pop_IconOnEquip_SubView? View =>
        m_hud is { bDispose: false } ? m_hud.uiObj.OrNull()?.ViewAs<UI_Pop_IconOnEquip_SubView>() : null;

    /// <summary>There is none while the smithy is under work.</summary>
    public void Refresh()
    {
        // Without a smithy the status is null, which does not equal the normal one, so no bubble
        // is wanted.
        var isWanted = Smithy?.buildingStatus == BuildingStatus.KBuildingStatusNormal && Player.GetCurProduceItems() != null;
        var model = isWanted ? BuildingAnchor.ModelOf(EnumCityBuildingType.Smithy) : null;
        if (m_hud?.StaysOver(model) == true)
        {
            Fill();
            return;
        }

        m_hud?.Close();
        // Filling waits for the init callback, because View is null until the bubble has its
        // object.
        m_hud = model == null ? null : HUDUI.Register(UI_Pop_IconOnEquip_SubView.VIEW_NAME, null, HUDLayer.city_top, model)
            .SetCameraLodDist(0, HUDUI.CityDxf).SetScaleAutoAnchor(true).SetPosOffset(new Vector2(0, height))
            .SetInitCallback(_ => Fill()).Show();
    }

    /// <summary>Claims the finished materials, each of which flies to the bag once.</summary>
    public void ClickGet()
    {
        // The tap may come from the building and not the bubble, so there may be no bubble, no
        // queue or nothing finished; no claim is sent then.
        if (View is not { } view || Player.GetCurProduceItems()?.completeItems is not { Count: > 0 } finished)
            return;

        Player.AwardProduceMaterial();
        foreach (var item in finished)
            FindMediator<GlobalEffectMediator>()?.FlyItemEffect((int)item.itemId, 0, view.m_pl_Size, Fill);
    }

    private void Fill()
    {
        if (View is not { } view || Player.GetCurProduceItems() is not { } queue)
            return;

        view.SetCollectMaterialInfo(queue, ClickGet);
        if (Player.HasCompleteProduceItems())
            return;

        // The first match wins: if a piece can be forged and production is possible too, only
        // forging is shown. If none applies, the view stays as SetCollectMaterialInfo left it.
        if (Bag.HasEquipCanBeForged())
            view.SetCanForgeInfo();
        else if (Player.CanProduceItem())
            view.SetCanProduceInfo();
        else if (Bag.GetCanMixDrawingMaterialNum() > 0)
            view.SetCanMixDrawingMaterial();
    }
}
