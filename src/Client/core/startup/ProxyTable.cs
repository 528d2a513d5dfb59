namespace Client;

/// <summary>The classes of one login's proxies, in the orders of their life. A class that does not exist is passed over.</summary>
internal static class ProxyTable
{
    public static readonly string[] Registered =
    [
        "WorldMapObjectProxy", "DataProxy", "PlayerProxy", "CurrencyProxy", "WorkerProxy", "CityBuildingProxy", "NoticeBoardProxy",
        "HeroProxy", "TroopProxy", "RallyTroopsProxy", "ResearchProxy", "RssProxy", "SearchProxy", "BagProxy", "TrainProxy",
        "SoldierProxy", "MonsterProxy", "TaskProxy", "EmailProxy", "HospitalProxy", "BuildingResourcesProxy", "ScoutProxy",
        "TransportProxy", "EffectinfoProxy", "GuideProxy", "RewardGroupProxy", "PlayerAttributeProxy", "AllianceProxy", "TerritoryProxy",
        "StoreProxy", "ChatProxy", "ActivityProxy", "RechargeProxy", "CityBuffProxy", "MinimapProxy", "MoveCityProxy",
        "AllianceResarchProxy", "ScrollMessageProxy", "WarWarningProxy", "FuncGuideProxy", "ExpeditionProxy", "TinyHudProxy",
        "MapMarkerProxy", "CityRoadProxy", "LandObjNodeProxy", "TDBattleProxy",
    ];

    /// <summary>The order in which the previous login's proxies are removed. The war warnings are only replaced.</summary>
    public static readonly string[] Removed =
    [
        "WorldMapObjectProxy", "DataProxy", "PlayerProxy", "CurrencyProxy", "CityBuildingProxy", "HeroProxy", "TroopProxy",
        "RallyTroopsProxy", "ResearchProxy", "RssProxy", "SearchProxy", "BagProxy", "TrainProxy", "NoticeBoardProxy", "SoldierProxy",
        "MonsterProxy", "TaskProxy", "EmailProxy", "TinyHudProxy", "HospitalProxy", "BuildingResourcesProxy", "ScoutProxy",
        "TransportProxy", "EffectinfoProxy", "GuideProxy", "RewardGroupProxy", "PlayerAttributeProxy", "AllianceProxy", "TerritoryProxy",
        "StoreProxy", "ChatProxy", "ActivityProxy", "RechargeProxy", "WorkerProxy", "CityBuffProxy", "MinimapProxy", "MoveCityProxy",
        "AllianceResarchProxy", "ScrollMessageProxy", "FuncGuideProxy", "ExpeditionProxy", "MapMarkerProxy", "CityRoadProxy",
        "LandObjNodeProxy", "TDBattleProxy",
    ];

    /// <summary>The proxies whose <see cref="GameProxy.Init"/> runs once all are registered, in this order.</summary>
    public static readonly string[] Initialised =
    [
        "HospitalProxy", "GuideProxy", "TaskProxy", "TroopProxy", "TrainProxy", "NoticeBoardProxy", "WorldMapObjectProxy", "PlayerProxy",
        "ScoutProxy", "TransportProxy", "StoreProxy", "ActivityProxy", "RechargeProxy", "RssProxy", "MonsterProxy", "RewardGroupProxy",
        "RallyTroopsProxy", "FuncGuideProxy", "EmailProxy", "TinyHudProxy", "MapMarkerProxy", "ChatProxy", "CityBuffProxy",
        "PlayerAttributeProxy", "CityRoadProxy", "TerritoryProxy", "CityBuildingProxy", "AllianceProxy", "BagProxy",
    ];
}
