/*
 * Holds three lists that ResetSceneCmd works through one after the other: it removes the old
 * proxies, creates and registers the new ones, and then calls Init on some of them. The orders
 * differ on purpose of their own: HospitalProxy is the twentieth to be registered but the first to
 * be initialised, and CityBuildingProxy is registered sixth but initialised third from last. A new
 * proxy normally needs a line in Registered and in Removed, and one in Initialised only if its
 * Init has to run. NetProxy is in none of them, which is how the connection outlasts a login.
 */
namespace Client;

/// <summary>One login's proxies, in the orders of their life.</summary>
internal static class ProxyTable
{
    /// <summary>
    /// Each type is constructed and registered before the next is constructed, so a constructor
    /// can't count on the new login's proxies further down; what needs those belongs in Init, which
    /// waits for the whole list. Even there, a proxy that comes later in Initialised has not had
    /// its own Init yet. Each type must derive from GameProxy and have a public constructor without
    /// parameters, or the login throws at its line. A type that is only in Initialised is skipped
    /// without a message.
    /// </summary>
    public static readonly Type[] Registered =
    [
        typeof(WorldMapObjectProxy), typeof(DataProxy), typeof(PlayerProxy), typeof(CurrencyProxy), typeof(WorkerProxy),
        typeof(CityBuildingProxy), typeof(NoticeBoardProxy), typeof(HeroProxy), typeof(TroopProxy), typeof(RallyTroopsProxy),
        typeof(ResearchProxy), typeof(RssProxy), typeof(SearchProxy), typeof(BagProxy), typeof(TrainProxy), typeof(SoldierProxy),
        typeof(MonsterProxy), typeof(TaskProxy), typeof(EmailProxy), typeof(HospitalProxy), typeof(BuildingResourcesProxy),
        typeof(ScoutProxy), typeof(TransportProxy), typeof(EffectinfoProxy), typeof(GuideProxy), typeof(RewardGroupProxy),
        typeof(PlayerAttributeProxy), typeof(AllianceProxy), typeof(TerritoryProxy), typeof(StoreProxy), typeof(ChatProxy),
        typeof(ActivityProxy), typeof(RechargeProxy), typeof(CityBuffProxy), typeof(MinimapProxy), typeof(MoveCityProxy),
        typeof(AllianceResarchProxy), typeof(ScrollMessageProxy), typeof(WarWarningProxy), typeof(FuncGuideProxy), typeof(ExpeditionProxy),
        typeof(TinyHudProxy), typeof(MapMarkerProxy), typeof(CityRoadProxy), typeof(LandObjNodeProxy), typeof(TDBattleProxy),
    ];

    /// <summary>The order in which the previous login's proxies are removed. The war warnings are only replaced.</summary>
    public static readonly Type[] Removed =
    [
        typeof(WorldMapObjectProxy), typeof(DataProxy), typeof(PlayerProxy), typeof(CurrencyProxy), typeof(CityBuildingProxy),
        typeof(HeroProxy), typeof(TroopProxy), typeof(RallyTroopsProxy), typeof(ResearchProxy), typeof(RssProxy), typeof(SearchProxy),
        typeof(BagProxy), typeof(TrainProxy), typeof(NoticeBoardProxy), typeof(SoldierProxy), typeof(MonsterProxy), typeof(TaskProxy),
        typeof(EmailProxy), typeof(TinyHudProxy), typeof(HospitalProxy), typeof(BuildingResourcesProxy), typeof(ScoutProxy),
        typeof(TransportProxy), typeof(EffectinfoProxy), typeof(GuideProxy), typeof(RewardGroupProxy), typeof(PlayerAttributeProxy),
        typeof(AllianceProxy), typeof(TerritoryProxy), typeof(StoreProxy), typeof(ChatProxy), typeof(ActivityProxy), typeof(RechargeProxy),
        typeof(WorkerProxy), typeof(CityBuffProxy), typeof(MinimapProxy), typeof(MoveCityProxy), typeof(AllianceResarchProxy),
        typeof(ScrollMessageProxy), typeof(FuncGuideProxy), typeof(ExpeditionProxy), typeof(MapMarkerProxy), typeof(CityRoadProxy),
        typeof(LandObjNodeProxy), typeof(TDBattleProxy),
    ];

    /// <summary>The proxies whose <see cref="GameProxy.Init"/> runs once all are registered, in this order.</summary>
    public static readonly Type[] Initialised =
    [
        typeof(HospitalProxy), typeof(GuideProxy), typeof(TaskProxy), typeof(TroopProxy), typeof(TrainProxy), typeof(NoticeBoardProxy),
        typeof(WorldMapObjectProxy), typeof(PlayerProxy), typeof(ScoutProxy), typeof(TransportProxy), typeof(StoreProxy),
        typeof(ActivityProxy), typeof(RechargeProxy), typeof(RssProxy), typeof(MonsterProxy), typeof(RewardGroupProxy),
        typeof(RallyTroopsProxy), typeof(FuncGuideProxy), typeof(EmailProxy), typeof(TinyHudProxy), typeof(MapMarkerProxy),
        typeof(ChatProxy), typeof(CityBuffProxy), typeof(PlayerAttributeProxy), typeof(CityRoadProxy), typeof(TerritoryProxy),
        typeof(CityBuildingProxy), typeof(AllianceProxy), typeof(BagProxy),
    ];
}
