namespace Client;

/// <summary>
/// The proxies of one login, in the order of registration. A feature fills its place by giving it a factory:
/// <c>new("BagProxy", name => new BagProxy(name))</c>. A place without a factory is passed over.
/// </summary>
internal static class ProxyTable
{
    /// <summary>The connection outlives a reset, so it is made only when the facade has none.</summary>
    public static readonly Entry Connection = new(NetProxy.ProxyNAME, name => new NetProxy(name));

    public static readonly Entry[] Entries =
    [
        new("WorldMapObjectProxy"),
        new(DataProxy.ProxyNAME, name => new DataProxy(name)),
        new(PlayerProxy.ProxyNAME, name => new PlayerProxy(name)),
        new(CurrencyProxy.ProxyNAME, name => new CurrencyProxy(name)),
        new("WorkerProxy"),
        new(CityStandInMediator.CityProxyName, CityStandInMediator.CreateCityProxy),
        new(NoticeBoardProxy.ProxyNAME, name => new NoticeBoardProxy(name)),
        new("HeroProxy"),
        new("TroopProxy"),
        new("RallyTroopsProxy"),
        new("ResearchProxy"),
        new("RssProxy"),
        new("SearchProxy"),
        new("BagProxy"),
        new("TrainProxy"),
        new("SoldierProxy"),
        new("MonsterProxy"),
        new("TaskProxy"),
        new("EmailProxy"),
        new("HospitalProxy"),
        new("BuildingResourcesProxy"),
        new("ScoutProxy"),
        new("TransportProxy"),
        new("EffectinfoProxy"),
        new("GuideProxy"),
        new("RewardGroupProxy"),
        new("PlayerAttributeProxy"),
        new("AllianceProxy"),
        new("TerritoryProxy"),
        new("StoreProxy"),
        new("ChatProxy"),
        new("ActivityProxy"),
        new("RechargeProxy"),
        new("CityManagerProxy"), // The class is CityBuffProxy.
        new("MinimapProxy"),
        new("MoveCityProxy"),
        new("AllianceResarchProxy"),
        new(ScrollMessageProxy.ProxyNAME, name => new ScrollMessageProxy(name)),
        new("WarWarningProxy"),
        new("FuncGuideProxy"),
        new("ExpeditionProxy"),
        new("TinyHudProxy"),
        new("MapMarkerProxy"),
        new("CityRoadProxy"),
        new("LandObjNodeProxy"),
        new("TDBattleProxy"),
    ];

    /// <summary>The order in which the previous login's proxies are removed. The war warnings are only replaced.</summary>
    public static readonly string[] Removed =
    [
        "WorldMapObjectProxy", "DataProxy", "PlayerProxy", "CurrencyProxy", "CityBuildingProxy", "HeroProxy", "TroopProxy",
        "RallyTroopsProxy", "ResearchProxy", "RssProxy", "SearchProxy", "BagProxy", "TrainProxy", "NoticeBoardProxy", "SoldierProxy",
        "MonsterProxy", "TaskProxy", "EmailProxy", "TinyHudProxy", "HospitalProxy", "BuildingResourcesProxy", "ScoutProxy",
        "TransportProxy", "EffectinfoProxy", "GuideProxy", "RewardGroupProxy", "PlayerAttributeProxy", "AllianceProxy", "TerritoryProxy",
        "StoreProxy", "ChatProxy", "ActivityProxy", "RechargeProxy", "WorkerProxy", "CityManagerProxy", "MinimapProxy", "MoveCityProxy",
        "AllianceResarchProxy", "ScrollMessageProxy", "FuncGuideProxy", "ExpeditionProxy", "MapMarkerProxy", "CityRoadProxy",
        "LandObjNodeProxy", "TDBattleProxy",
    ];

    /// <summary>The proxies whose <see cref="GameProxy.Init"/> runs once all are registered, in this order.</summary>
    public static readonly string[] Initialised =
    [
        "HospitalProxy", "GuideProxy", "TaskProxy", "TroopProxy", "TrainProxy", "NoticeBoardProxy", "WorldMapObjectProxy", "PlayerProxy",
        "ScoutProxy", "TransportProxy", "StoreProxy", "ActivityProxy", "RechargeProxy", "RssProxy", "MonsterProxy", "RewardGroupProxy",
        "RallyTroopsProxy", "FuncGuideProxy", "EmailProxy", "TinyHudProxy", "MapMarkerProxy", "ChatProxy", "CityManagerProxy",
        "PlayerAttributeProxy", "CityRoadProxy", "TerritoryProxy", "CityBuildingProxy", "AllianceProxy", "BagProxy",
    ];

    public sealed record Entry(string Name, Func<string, GameProxy>? Factory = null);
}
