/*
 * Turns the func text of a menu row into an action on one building. Run picks the action and calls
 * it at once; most open a window, while speeding up, harvesting, placing and demolishing check the
 * state of the city first and have methods of their own. An instance is bound to the building and
 * table row it was made with, but queue, stock and costs are read from the proxies at the click.
 * GlobalCityMenuHudMediator makes the instances, and is in turn closed or refreshed by some
 * commands.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Client.CommandBtnFunction;
using static Protomsg.CurrencyType;

namespace Client;

/// <summary>What the buttons of one building's menu do.</summary>
public sealed class BuildingCommands(CityBuildingInfo building, CityBuildingDefine type)
{
    private const int DemolishTitle = 180366, DemolishText = 180367, ConfirmText = 192009, CancelText = 192010, JoinFirstText = 181265;

    /// <summary>No more of its building work is left than a VIP gets for nothing.</summary>
    public bool IsSpeedUpFree => VipFreeBuildingGlobalMediator.VipFreeBuildTime is >= 1 and var free
        && free >= City.GetBuildingQueue(building.buildingIndex)?.EndTime - ServerNow;

    private static bool IsInAlliance => Proxy<AllianceProxy>().HasJoinGuild();

    /// <summary>
    /// The table holds tenths of a percent, and the integer division drops the rest: 305 gives 30.
    /// </summary>
    private static int RefundPercent => Data.Config.destoryBuildingScale / 10;

    public void Run(BuildingMenuDataDefine menu)
    {
        var index = building.buildingIndex;
        // Each arm only yields a delegate, and the chosen one runs after the switch. The last arm
        // catches a func that the table has and this list lacks; without it the switch would
        // throw.
        Action command = menu.func switch
        {
            openBuildingUpdata or openBuildingUpdataAge => () => UI.s_buildingUpdate.Show(index),
            openBuildingInfo => () => UI.s_buildingDesc.Show(index),
            openBuildingSpeedUp => SpeedUp,
            destoryBuilding => Demolish,
            buildingCreate => ConfirmPlacing,
            buildingClose => () => Notify(CmdConstant.CreateTempBuildNO),
            harvestFood => () => Harvest(KCurrencyTypeFood),
            harvestWood => () => Harvest(KCurrencyTypeWood),
            harvestStone => () => Harvest(KCurrencyTypeStone),
            harvestGold => () => Harvest(KCurrencyTypeGold),
            openWorkHouse => OpenBuilders,
            tavernCall => () => UI.s_tavernSummon.Show(),
            drill => () => UI.s_trainArmy.Show(index),
            cure => () => UI.s_hospitalInfo.Show(index),
            study => () => UI.s_ResearchMain.Show(Proxy<ResearchProxy>().m_MapGuideToResearchType),
            openEquipMake => () => UI.s_Equip.Show(),
            openEquipMaterial => () => UI.s_Material.Show(),
            openVipStore => () => UI.s_VipStore.Show(),
            openMysteryStore => () => Proxy<StoreProxy>().OpenMysteryStore(),
            ordinaryShop => () => UI.s_store.Show(),
            openFreight => OpenTrade,
            openMileStone => () => UI.s_monument.Show(),
            openWar => OpenWar,
            openAllianceCenter => () => (IsInAlliance ? UI.s_reinforcements : UI.s_AllianceWelcome).Show(),
            announcement => OpenNotices,
            openUI => () => FunctionJumpManager.OpenUi(menu.param),
            selectRoad => SelectRoad,
            rotateRoad => () => Proxy<CityRoadProxy>().RotateLineRoad(),
            _ => () => Log.Info($"not find type:{menu.func}"),
        };
        command();
    }

    private static void OpenBuilders()
    {
        UI.s_worker.Show();
        // The menu's mediator ignores every window shown while s_worker is open, so the menu would
        // stay unless it is closed here.
        Global<GlobalCityMenuHudMediator>().Close();
    }

    private static void OpenTrade()
    {
        if (SystemOpen.IsSystemClose(EnumSystemOpen.alliance))
            return;

        if (IsInAlliance)
            UI.s_AllianceMain.Show(true);
        else
            UI.s_AllianceWelcome.Show();
    }

    private static void OpenWar()
    {
        if (IsInAlliance)
        {
            UI.s_AlianceWar.Show();
            return;
        }

        Tip.CreateTip(Text(JoinFirstText), Tip.TipStyle.Middle).Show();
        // Lets listeners of a closing menu react, among them CoveredBuildings, which then releases
        // the menu's building type.
        Notify(CmdConstant.OnCloseBuildingHudMenu, null);
    }

    private static void OpenNotices()
    {
        if (TessivSDK.appConfig != null)
            UI.s_noticeBoard.Show();
        else
            Log.Error("appConfig为空");
    }

    private static void SelectRoad()
    {
        // Selecting a whole line changes which road buttons IsShown allows, so the open menu is
        // filled again, but only if the selection succeeded.
        if (Proxy<CityRoadProxy>().SelectLineRoad())
            Global<GlobalCityMenuHudMediator>().Refresh();
    }

    private void SpeedUp()
    {
        // This is null when the building has no work in the queue, as may be the case during
        // research, which is therefore asked about first. A comparison with null is false, so the
        // negated test below catches both missing work and work whose end has passed. If 240 is
        // left and the VIP's free time is 300, the free way is taken; with 301 left, the ordinary
        // one.
        var work = City.GetBuildingQueue(building.buildingIndex);
        if (City.IsStudding(building.buildingIndex))
            WorkplaceSpeedUp.Open(building);
        else if (!(work?.EndTime >= ServerNow))
            Log.Error($"升级/建造结束时间错误 结束时间:{$"{work?.EndTime}"}");
        else if (IsSpeedUpFree)
            City.VipFreeAddSpeed(building.buildingIndex, VipFreeAccelerateType.Building);
        else
            City.AddBuildingUpdateSpeed(building);
    }

    private void Harvest(CurrencyType currency)
    {
        var (stores, index) = (Proxy<BuildingResourcesProxy>(), building.buildingIndex);
        // An empty result means that no stock has arrived at all and is logged as an error. A
        // missing or negative entry for this one building counts as already collected.
        var shown = stores.GetRssByCurrencyType(currency);
        if (shown.Count == 0)
        {
            Log.Error("服务器数据还没下发");
            return;
        }

        // For the second half of a double tap no request would go out, so nothing may fly.
        if (shown.GetValueOrDefault(index, -1) < 0 || !stores.CanCollect(currency, index) || City.GetBuildObjByID(index) is not { } model)
        {
            Log.Info("已经采集过了");
            return;
        }

        // Read once before the stock is shown as empty, so the harvest mark and the flying icons
        // tell the same amount.
        var amount = stores.GetCurrencyNum(building);
        stores.ShowEmpty(building);
        Global<GlobalResourceMediator>().OnHarvestHud(model, amount, building.type);
        stores.CollectResource(currency, index);
        Global<GlobalEffectMediator>().FlyUICurrencyFromWorld((EnumCurrencyType)currency, amount, model.Position);
    }

    private void ConfirmPlacing()
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIBuildOk);
        // Costs and time come from the row of level 1, and without that row the placing goes no
        // further.
        if (City.BuildingLevelDataBylevel(building.type, 1) is not { } level)
            return;

        // The checks run in this order: a builder free for the whole building time, then
        // resources. Where both are lacking, only the builders' window opens. Decorative buildings
        // need no builder and skip the first check.
        var (cost, seconds) = (City.GetBuildingLevelData(level), City.GetBuildingNeedTime(level.time));
        if (City.GetBuildingGroupType(building.type) != EnumBuildingGroupType.Decorative && !City.IsbuildQueueleisur(seconds))
            UI.s_worker.Show(seconds);
        else if (!BuildingCosts.HasResources(cost))
            Proxy<CurrencyProxy>().LackOfResources(cost.food, cost.wood, cost.stone, cost.coin);
        else
            Notify(CmdConstant.CreateTempBuildYes);
    }

    private void Demolish()
    {
        // Roads go without a question, and ShowDemolition is handed over as a callback that
        // receives the place.
        if (CityBuildingProxy.IsRoad(building.type))
        {
            Proxy<CityRoadProxy>().SendDestroyRoad(ShowDemolition);
            return;
        }

        // The right button cancels and has no action; only the left one leads to Remove.
        Alert.CreateAlert(Text(DemolishText, Text(type.l_nameId), RefundPercent), Text(DemolishTitle))
            .SetRightButton(null, Text(CancelText)).SetLeftButton(Remove, Text(ConfirmText)).SetDestructive().Show();
    }

    private void Remove()
    {
        // Without a model the dust and the flying refund are left out, but the request is still
        // sent.
        if (City.GetBuildObjByID(building.buildingIndex) is { } model)
            ShowDemolition(model.Position);
        City.SendRemoveBuildMsg(building.buildingIndex);
        Notify(CmdConstant.RemoveBuild, building);
    }

    /// <summary>Dust, out of which the refund flies.</summary>
    private void ShowDemolition(Vector3 place)
    {
        // Looked up before the effect starts, while the building's type and level are at hand.
        // Only the row of the present level counts, not the sum of the levels below it.
        var paid = BuildingCosts.Currencies(City.GetBuildingLevelData(City.BuildingLevelDataBylevel(building.type, building.level)));
        CityEffects.AddEffect(CityEffects.Dust, place, _ =>
        {
            // The multiplication comes before the division to keep small amounts: 250 at 30
            // percent gives 75. If the effect mediator is not found, nothing flies.
            foreach (var (currency, amount) in paid)
                FindMediator<GlobalEffectMediator>()?.FlyUICurrencyFromWorld(currency, amount * RefundPercent / 100, place);
        });
    }
}
