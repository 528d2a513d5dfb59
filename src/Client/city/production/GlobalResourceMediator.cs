/*
 * Keeps tappable bubbles over the producers, the tavern and the scout camp in step with stored
 * amounts, free chests and idle scouts. The commands wired in Listen drive it: RefreshHarvests
 * shows or hides a bubble per producer, and RefreshTipOf works out the two tips afresh. A tap on a
 * harvest bubble leads to OnHarvestRss, which plays the effects from the bubbles before the store
 * collects. While the bubble in m_guided is up, ordinary harvest refreshes stop and a harvest goes
 * to that one building instead.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The bubbles that invite a tap: harvests over the producers, a free chest at the tavern and an idle scout at his camp.</summary>
public sealed class GlobalResourceMediator : GameMediator
{
    /// <summary>
    /// AllResources has a bit for each of the first four entries of ProductionRules.Producers; a
    /// fifth would need another bit here.
    /// </summary>
    private const int FreeChestText = 145016, ExploreText = 181146, AllResources = 0b1111;
    private const float HarvestHeight = 25, TipHeight = 100, NumberRise = 90;

    /// <summary>While a house is under work, the alliance's bubble that asks for help stands on its roof.</summary>
    private const float TipHeightOverWork = 165;

    /// <summary>The guide's harvest flies as the largest swarm, however little the new farm has made.</summary>
    private const long GuidedAmount = 99_999;

    /// <summary>
    /// Keyed by building index. A harvest closes only the HUD and leaves the entry; RefreshHarvest
    /// drops it once the building is no longer ripe.
    /// </summary>
    private readonly Dictionary<long, BuildingBubble<UI_Pop_IconOnBuildingView>> m_harvestHuds = [];
    private readonly BuildingBubble<UI_Pop_TextOnTavernView> m_tavernTipHud = TipOf(FreeChestText, UI.s_tavernSummon);
    private readonly BuildingBubble<UI_Pop_TextOnTavernView> m_scoutTipHud = TipOf(ExploreText, UI.s_scoutWin);
    private readonly CoveredBuildings m_covered;
    /// <summary>
    /// Not reset after the guided harvest, so test the bubble's Hud, as
    /// m_guideForceShowResCollectHud does, and not this field for null.
    /// </summary>
    private (CityBuildingInfo Building, BuildingBubble<UI_Pop_IconOnBuildingView> Bubble)? m_guided;

    /// <summary>
    /// Created here because a field initializer cannot refer to the instance method RefreshTipOf.
    /// </summary>
    public GlobalResourceMediator() => m_covered = new CoveredBuildings(RefreshTipOf, RefreshTipOf);

    /// <summary>The bubble that the guide has forced onto a building; null once it has gone.</summary>
    public HUDUI? m_guideForceShowResCollectHud => m_guided?.Bubble.Hud;

    private static BuildingResourcesProxy Stores => Proxy<BuildingResourcesProxy>();

    /// <summary>The shown amounts by building; those of the farms for a type that makes nothing.</summary>
    public Dictionary<long, float> GetRssDicByType(EnumCityBuildingType type) => Stores.GetRssByCurrencyType(CurrencyOf(type));

    /// <summary>Whether a tap on a producer harvests, in place of selecting it.</summary>
    public bool OffersHarvest(CityBuildingInfo building) => IsRipe(building) || m_guideForceShowResCollectHud != null;

    /// <summary>Collects from all buildings of a type. The second half of a double tap sends no request, so nothing flies.</summary>
    public void OnHarvestRss(EnumCityBuildingType type)
    {
        // The guide's bubble takes over whatever type was tapped: the argument gives only the
        // currency, while the building comes from m_guided.
        if (m_guideForceShowResCollectHud != null)
        {
            HarvestGuided(CurrencyOf(type));
            return;
        }

        if (!Stores.CanCollect(CurrencyOf(type), 0))
            return;

        foreach (var building in City.GetAllBuildingInfoByType(type))
        {
            // A building without a loaded, active bubble gets no number and no swarm, yet the
            // calls after the loop still name its whole type.
            if (m_harvestHuds.GetValueOrDefault(building.buildingIndex)?.Hud is not { IsActive: true, uiObj: not null } bubble)
                continue;

            // Amounts and bubbles are used up here before Stores.Harvest runs, so the number shows
            // what the building held at the tap.
            var amount = Stores.GetCurrencyNum(building);
            OnHarvestHud(bubble.targetObj, amount, type);
            FlyFrom(bubble, CurrencyOf(type), amount);
        }

        Stores.Harvest(type);
        Stores.CollectResource(type);
    }

    /// <summary>Lets the amount rise over a building.</summary>
    public void OnHarvestHud(SceneObject? building, long amount, EnumCityBuildingType type) =>
        HUDUI.Register(UI_Hud_HarvestNumView.VIEW_NAME, typeof(UI_Hud_HarvestNumView), HUDLayer.city_top, building).SetInitCallback(hud =>
        {
            var number = ((UI_Hud_HarvestNumView)hud.gameView!).m_lbl_languageText_LanguageText;
            (number.text, number.Color) = (ClientUtils.FormatComma(amount), CityObjData.ColorOf(ColorOf(type)));
            // No field keeps this HUD, so the end of the tween has to close it.
            Tween.LocalMoveY(number.Object, NumberRise, 1).OnComplete(() => hud.Close());
        }).Show();

    protected override void Listen()
    {
        On(CmdConstant.UpdateBuildingResourcesHud, RefreshHarvests);

        // The amounts of a building under work are not announced, so its bubble has to go with the news of the work.
        On(CmdConstant.CityBuildinginfoChange, () => RefreshHarvests(AllResources));
        // Work that starts or ends changes the height of both tips, which RefreshTipOf takes from
        // IsUpgrading.
        On([CmdConstant.CityBuildingStart, CmdConstant.buildQueueChange], () => Array.ForEach([Tavern, ScoutCamp], RefreshTipOf));
        On(CmdConstant.GuideForceShowResCollect, ShowGuided);
        On(CmdConstant.CityBuildingDone, () => Stores.UpdateRss());
        // A finished camp may have left level 0, below which RefreshTipOf offers nothing; the
        // scout queue and the fog feed CanExplore.
        On([CmdConstant.CityBuildingDone, CmdConstant.ScoutQueueUpdate, CmdConstant.denseFogOpenFlag], () => RefreshTipOf(ScoutCamp));
        On(CmdConstant.UpdateBuildingTavernHud, () => RefreshTipOf(Tavern));
        On(CmdConstant.BuidingMenuOpen, m_covered.MenuOpened);
        On(CmdConstant.OnCloseBuildingHudMenu, m_covered.MenuClosed);
        On(CmdConstant.ShowVipFreeBuild, m_covered.VipShown);
        On(CmdConstant.CloseVipFreeBuild, m_covered.VipClosed);
    }

    private static BuildingBubble<UI_Pop_TextOnTavernView> TipOf(int textId, UIInfo window) =>
        new(UI_Pop_TextOnTavernView.VIEW_NAME, TipHeight, tip =>
        {
            tip.m_lbl_languageText_LanguageText.Set(textId);
            tip.m_btn_click_GameButton.OnClick(() => window.Show());
        });

    /// <summary>
    /// A type without a producer falls back to the first one, so callers get a usable currency and
    /// not null.
    /// </summary>
    private static CurrencyType CurrencyOf(EnumCityBuildingType type) =>
        (CurrencyType)(ProductionRules.ProducerOf(type) ?? ProductionRules.Producers[0]).Currency;

    private static ColorEnumType ColorOf(EnumCityBuildingType type) => type switch
    {
        Sawmill => ColorEnumType.ResourceCollectWood,
        Quarry => ColorEnumType.ResourceCollectStone,
        SilverMine => ColorEnumType.ResourceCollectGold,
        _ => ColorEnumType.ResourceCollectFood,
    };

    private static bool HasFreeChest()
    {
        var heroes = Proxy<HeroProxy>();
        // Gold needs only its time to have passed, silver also a free count that is left. The
        // comparison is strict: with a free time of 1000, the chest is not offered at 1000 but at
        // 1001.
        return heroes.GetNextGoldBoxFreeTime() < ServerNow
            || (heroes.GetSilverBoxFreeCount() > 0 && heroes.GetNextSilverBoxFreeTime() < ServerNow);
    }

    private static bool CanExplore() => Proxy<ScoutProxy>().HasFreeScout() && !FogOfWar.IsAllFogOpen();

    private static void FlyFrom(HUDUI bubble, CurrencyType currency, long amount)
    {
        // The swarm starts from the bubble's position, so this must come before Close. A bubble
        // whose object is gone is only closed.
        if (bubble.uiObj.Exists())
            Global<GlobalEffectMediator>().FlyUICurrency((int)currency, amount, bubble.uiObj.Position);
        bubble.Close();
    }

    private static BuildingBubble<UI_Pop_IconOnBuildingView> HarvestBubble(
        EnumCityBuildingType type, Action tapped, Action<UI_Pop_IconOnBuildingView>? loaded = null) =>
        new(UI_Pop_IconOnBuildingView.VIEW_NAME, HarvestHeight, bubble =>
        {
            ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, Proxy<CurrencyProxy>().GeticonIdByType((int)CurrencyOf(type)));
            bubble.m_btn_click_GameButton.OnClick(tapped);
            loaded?.Invoke(bubble);
        });

    /// <param name="resources">A bit for each, in the order of <see cref="ProductionRules.Producers"/>.</param>
    private void RefreshHarvests(int resources)
    {
        if (m_guideForceShowResCollectHud != null)
            return;

        foreach (var (bit, producer) in ProductionRules.Producers.Index())
        {
            // Bit 0 is the first producer: a mask of 0b0101 refreshes the buildings of the first
            // and third and leaves the others alone.
            if ((resources & (1 << bit)) != 0)
                City.GetAllBuildingInfoByType(producer.Type).ForEach(RefreshHarvest);
        }
    }

    /// <summary>
    /// A building without an amount counts as -1, and a level without rules gives null, with which
    /// the comparison is false. With a resources_min of 50, an amount of 50 is ripe and 49 is not.
    /// </summary>
    private bool IsRipe(CityBuildingInfo building) => !City.IsUpgrading(building.buildingIndex)
        && GetRssDicByType(building.type).GetValueOrDefault(building.buildingIndex, -1)
        >= ProductionRules.Level(Data, building.type, building.level)?.resources_min;

    private void RefreshHarvest(CityBuildingInfo building)
    {
        var (index, type) = (building.buildingIndex, building.type);
        if (!IsRipe(building))
        {
            m_harvestHuds.Remove(index, out var stale);
            stale?.Hide();
            return;
        }

        if (!m_harvestHuds.TryGetValue(index, out var bubble))
            m_harvestHuds[index] = bubble = HarvestBubble(type, () => OnBubbleTapped(type), view => ShowFullness(view, building));
        bubble.ShowOver(City.GetBuildObjByID(index));
        // A view that is already loaded will not run the load callback again, so its background is
        // brought up to date here.
        if (bubble.Hud?.gameView is UI_Pop_IconOnBuildingView shown)
            ShowFullness(shown, building);
    }

    private void ShowFullness(UI_Pop_IconOnBuildingView bubble, CityBuildingInfo building)
    {
        var index = building.buildingIndex;
        // A missing amount counts as 0 and a missing record compares as false, so neither looks
        // full. With a MaxCollection of 100, full begins at exactly 100.
        var isFull = GetRssDicByType(building.type).GetValueOrDefault(index) >= Stores.GetResourcesInfos(index)?.MaxCollection;
        bubble.m_img_bg0_PolygonImage.SetVisible(!isFull);
        bubble.m_img_bg1_PolygonImage.SetVisible(isFull);
    }

    private void OnBubbleTapped(EnumCityBuildingType type)
    {
        // The amounts are updated first because OnHarvestRss reads them for the rising numbers.
        Stores.UpdateRss();
        OnHarvestRss(type);
    }

    private void ShowGuided(CityBuildingInfo? building)
    {
        if (building == null || City.GetBuildObjByID(building.buildingIndex) is not { } model)
        {
            Log.Error(building == null ? "GuideForceShowResCollect的参数错误" : "不存在该建筑");
            return;
        }

        m_guided?.Bubble.Hide();
        // Hides the ordinary bubble so that two do not stand on one building; its entry stays for
        // later refreshes.
        m_harvestHuds.GetValueOrDefault(building.buildingIndex)?.Hide();
        m_guided = (building, HarvestBubble(building.type, () => OnHarvestRss(building.type)));
        m_guided.Value.Bubble.ShowOver(model);
    }

    private void HarvestGuided(CurrencyType currency)
    {
        // When nothing can be collected the bubble stays up, and so does the guide's hold on
        // harvesting.
        if (m_guided is not ({ } building, { Hud: { } bubble }) || !Stores.CanCollect(currency, building.buildingIndex))
            return;

        Stores.CollectResource(currency, building.buildingIndex);
        FlyFrom(bubble, CurrencyOf(building.type), GuidedAmount);
        // Zeroes the amount at once, so that the next IsRipe does not judge by what was just
        // collected. This relies on the dictionary being the store's own.
        GetRssDicByType(building.type)[building.buildingIndex] = 0;
    }

    private void RefreshTipOf(EnumCityBuildingType type)
    {
        if (type is not (Tavern or ScoutCamp))
            return;

        var isOffered = !m_covered.Contains(type) && (type == Tavern ? HasFreeChest() : CanExplore());
        var house = isOffered ? City.GetBuildingInfoByType(type) : null;
        // A house at level 0 gets no tip. With nothing to offer, house and model are both null,
        // and the null passed to ShowOver stands for no tip.
        var model = house is { level: > 0 } ? City.GetBuildObjByID(house.buildingIndex) : null;
        var tip = type == Tavern ? m_tavernTipHud : m_scoutTipHud;
        tip.ShowOver(model);
        // Set on each refresh, since work can begin or end while the tip stands: 165 during work,
        // 100 otherwise.
        if (house != null)
            tip.Hud?.SetPosOffset(new Vector2(0, City.IsUpgrading(house.buildingIndex) ? TipHeightOverWork : TipHeight));
    }
}
