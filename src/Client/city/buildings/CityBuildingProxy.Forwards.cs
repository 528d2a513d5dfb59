/*
 * Gives the rest of the client a single entry point to the city, passing most calls on to the
 * class that holds the state or the rule. Records answers for the player's own buildings,
 * RoadCells for the cells under roads and Cities for every city on the map, while static classes
 * cover looks, work, menus, requests and limits. Questions about records work from the server's
 * data; those about building objects go through MyCityObjData and come back empty or null while it
 * is null. Many lists and dictionaries are built anew for each call, so changing them does not
 * change the city, but OtherCityDic is the live one.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

// What the classes of the city offer to everybody else, and the short questions that the records answer.
public sealed partial class CityBuildingProxy
{
    public const int MaxTownCenterLevel = AgeRules.MaxTownCenterLevel;

    /// <summary>
    /// Upper bound of the level scan in GetCityBuildingAllAttributeData, which would stop at level
    /// 100 even if further levels had attributes.
    /// </summary>
    private const int MostLevels = 100;

    // Records
    public IReadOnlyDictionary<long, CityBuildingInfo> CityBuildingInfoDic => Records.All;
    /// <summary>
    /// Null for an unknown index, which callers must expect for a building that has just been
    /// removed.
    /// </summary>
    public CityBuildingInfo? GetBuildingInfoByindex(long index) => Records.All.GetValueOrDefault(index);
    /// <inheritdoc cref="BuildingRecords.Highest"/>
    public CityBuildingInfo? GetBuildingInfoByType(EnumCityBuildingType type) => Records.Highest(type);
    public CityBuildingInfo? GetMinBuildingInfoByType(EnumCityBuildingType type) => Records.Lowest(type);
    /// <summary>
    /// A type that the player lacks counts as level 0, so it can be compared with a required level
    /// without a null check.
    /// </summary>
    public int GetMaxLevelofType(EnumCityBuildingType type) => Records.Highest(type)?.level ?? 0;
    /// <inheritdoc cref="BuildingRecords.Of"/>
    public List<CityBuildingInfo> GetAllBuildingInfoByType(EnumCityBuildingType type) => [.. Records.Of(type)];
    /// <summary>
    /// The group comes from the type's configuration row; a type without a row falls into group 0.
    /// </summary>
    public List<CityBuildingInfo> GetBuildingInfosByGroupType(EnumBuildingGroupType group) =>
        [.. Records.All.Values.Where(building => GetBuildingGroupType(building.type) == group)];
    public List<CityBuildingInfo> GetTrainBuilds() => [.. Records.All.Values.Where(building => IsTranBuild(building.type))];
    /// <summary>With the one that has been asked for, and without one that is only being placed.</summary>
    public int GetBuildCount(EnumCityBuildingType type) => Records.Of(type).Count(building => building.IsConfirmed || building.level > 0);
    public long BuildPower() => Records.Power;
    public void BuildPosChange(long index) => Notify(CmdConstant.CityBuildingPosChange, index);

    // Scene objects
    /// <summary>The index of the building that is being placed.</summary>
    public long GetTempId() => TempIndex;
    /// <summary>The model of each building that has one.</summary>
    public IReadOnlyDictionary<long, SceneObject> BuildObjDic => CityBuildingInfoDic.Values
        .Where(building => building.Shown.LastingObject != null).ToDictionary(building => building.buildingIndex, building => building.sceneObject!);
    /// <summary>
    /// The same as BuildObjDic, and like it filled afresh on each access, so keep the result in a
    /// local when looping.
    /// </summary>
    public IReadOnlyDictionary<long, SceneObject> MBuildObjDic => BuildObjDic;
    /// <inheritdoc cref="BuildingObjData.LastingObject"/>
    public SceneObject? GetBuildObjByID(long index) => GetBuildingInfoByindex(index)?.Shown.LastingObject;
    /// <summary>The name of a building's model, by which a tap finds it.</summary>
    public string GetBuildingName(EnumCityBuildingType type, long index) => $"{type}_{index}";
    /// <summary>
    /// Goes through all models that stand in the city, comparing names in the form that
    /// GetBuildingName makes, such as Barracks_12 for a barracks with index 12.
    /// </summary>
    public SceneObject? GetBuildingByName(string name) => BuildObjDic.Values.FirstOrDefault(model => model.Name == name);
    /// <summary>
    /// Only hides the model and leaves the record alone, so that it can be shown again if the
    /// removal fails. Nothing happens if the building has no lasting model.
    /// </summary>
    public void HideBuildBeforeRemoved(long index) => GetBuildObjByID(index)?.SetActive(false);
    /// <summary>
    /// Raises an event and leaves it to the listeners to bring the model back.
    /// </summary>
    public void ShowBuildAfterRemovedFail(long index) => Notify(CmdConstant.ShowBuildAfterRemoveBuildFail, index);
    /// <summary>
    /// While the city is missing this is a new empty dictionary on each access; anything added to
    /// it is lost.
    /// </summary>
    public OrderedDictionary<long, BuildingObjData> BuldingObjDataDic => MyCityObjData?.buildingList ?? [];
    public Dictionary<EnumCityBuildingType, OrderedDictionary<long, BuildingObjData>> BuildingListByType =>
        MyCityObjData?.buildingListByType ?? [];
    public BuildingObjData? GetBuldingObjDataByIndex(long index) => MyCityObjData?.GetBuldingObjData(index);
    /// <summary>
    /// A copy, so buildings may be added to or removed from the city while a caller walks through
    /// it.
    /// </summary>
    public List<BuildingObjData> GetAllBuldingObjData() => [.. BuldingObjDataDic.Values];
    /// <summary>
    /// The first in the order of the dictionary, not the highest; use GetBuildingInfoByType where
    /// the level matters.
    /// </summary>
    public BuildingObjData? GetBuldingObjDataByType(EnumCityBuildingType type) =>
        BuildingListByType.GetValueOrDefault(type)?.Values.FirstOrDefault();

    // News of the player's own buildings
    public void UpdateCityBuildInfo(MsgGS2CLCityInfoReply reply) => News.Take(reply);
    /// <inheritdoc cref="BuildingNews.Take(IEnumerable{BuildingInfo?}?)"/>
    public void UpdateCityBuildInfo(IEnumerable<BuildingInfo?>? infos) => News.Take(infos);
    /// <inheritdoc cref="BuildingNews.TakeRoads"/>
    public void UpdateRoadInfo(IReadOnlyList<CityCoord>? news, IReadOnlyList<CityCoord>? olds = null) => News.TakeRoads(news, olds);

    // Road cells
    public int GenPosKey(int x, int y) => RoadIndexes.Key(x, y);
    /// <summary>
    /// Takes client cells, counted from the middle of the city, whereas
    /// GetRoadBuildingIDByServerPos converts server positions first.
    /// </summary>
    public void AddRoadInMap(int x, int y, long index) => RoadCells.Take(x, y, index);
    public void RemoveRoadInMap(int x, int y, long index) => RoadCells.Free(x, y, index);
    /// <summary>0 if no road lies there.</summary>
    public long GetRoadBuildingIDByServerPos(int x, int y) =>
        RoadCells.At(PosHelper.ServerBuildingPosToClientPos(x), PosHelper.ServerBuildingPosToClientPos(y));
    public long GetRoadBuildingIndexForOther(long rid) => RoadCells.NextOf(rid);
    /// <inheritdoc cref="RoadIndexes.BuildingsOf"/>
    public List<BuildingInfo> GetBuildingInfos(CityInfo city, long rid) => RoadCells.BuildingsOf(city, rid, GetCityObjData(rid));

    // All cities that the map knows
    public Dictionary<long, CityObjData> OtherCityDic => Cities.ByOwner;
    public Dictionary<long, CityObjData> GetOtherCityObjData() => Cities.ByOwner;
    public CityObjData? GetCityObjData(long rid) => Cities.Of(rid);
    public CastleLandObjData? GetCastleDataByRid(long rid) => Cities.Of(rid)?.castleLandObjData;
    /// <summary>The city stands under a shield.</summary>
    public bool HasType2Buff(long rid) => GetCastleDataByRid(rid) is { isInShield: true };
    /// <summary>
    /// Null if the city is unknown or has no such building, so the two cases cannot be told apart
    /// here.
    /// </summary>
    public CityBuildingInfo? GetOtherBuildingInfoByType(long rid, EnumCityBuildingType type) =>
        Cities.Of(rid)?.GetMaxBuildingObjDataByType(type)?.buildingInfoEntity;
    /// <summary>
    /// Drops the entry only; models of the city's buildings are not destroyed by this call.
    /// </summary>
    public void RemoveCity(long rid) => Cities.ByOwner.Remove(rid);
    public void SetCityWallData(MsgGS2CLCityWallNotice wall) => Cities.TakeWall(wall);
    public void AddCityObjData(CastleLandObjData castle) => Cities.Take(castle);
    /// <inheritdoc cref="KnownCities.SetColor"/>
    public void SetColor(CityObjData city) => Cities.SetColor(city);
    public void UpdateOtherBuildingInfo(long rid, CityInfo cityInfo) => Cities.TakeBuildings(rid, cityInfo);
    /// <inheritdoc cref="CityFires.Spread"/>
    public void SetFireState(IEnumerable<BuildingObjData> buildings, bool isCityView) => CityFires.Spread(buildings, isCityView);

    // Ages and ground
    /// <inheritdoc cref="CityAges.Of"/>
    public EnumAgeType GetAgeType(long level = 0) => CityAges.Of(level);
    public bool NewAgeByLevel(long level) => AgeRules.StartsAnAge(Data, level);
    /// <summary>
    /// Compares the ages of this level and the next: if level 5 is in one age and level 6 in
    /// another, it is true for 5 and false for 6.
    /// </summary>
    public bool LastlevelOfAge(long level) => CityAges.EndsWith(level);
    /// <summary>
    /// Never fails quietly: an age without a row is logged as an error and gets the Stone Age row.
    /// </summary>
    public CityAgeSizeDefine GetCityAgeSizeDefineByAge(EnumAgeType age) => CityAges.RowOf(age);
    public CityAgeSizeDefine GetCityAgeSizeDefine() => CityAges.RowOf(CityAges.Now);
    public int GetCityAgeSizeByAge(EnumAgeType age) => CityAges.RowOf(age).size;
    /// <inheritdoc cref="CityAges.Of"/>
    public int GetCityAgeSize(long level = 0) => GetCityAgeSizeByAge(CityAges.Of(level));
    public bool CitySizeIsOddNumber() => int.IsOddInteger(GetCityAgeSize());
    /// <summary>
    /// The landform table has one row per cell of a square, so the side is the root of the row
    /// count, cut to a whole number: 1600 rows give 40.
    /// </summary>
    public int GetCityAgeMaxSize() => CityAges.MaxSize;
    /// <summary>The cells as the file has them, of the current age without one; null if it has no such line.</summary>
    public IReadOnlyList<int>? GetCityMapSizeByAge(EnumAgeType? age = null) => Grid.Cells(age ?? CityAges.Now);
    /// <summary>
    /// The side as the grid file has it, while GetCityAgeSize reads the age table. GetCityOutSize
    /// adds one cell of wall at either end, so 40 becomes 42.
    /// </summary>
    public int GetCitySize() => Grid.Side(CityAges.Now);
    /// <summary>With the wall.</summary>
    public int GetCityOutSize() => GetCitySize() + 2;
    public int[] MakeCityMap(EnumAgeType? age = null) => Grid.Map(age ?? CityAges.Now);
    public int[] MakeCityMapEmpty(EnumAgeType? age = null) => Grid.EmptyMap(age ?? CityAges.Now);

    // Looks
    public string GetModelIdByType(EnumCityBuildingType type, long civilization, EnumAgeType age) =>
        BuildingTemplates.Of(type, civilization, age);
    /// <summary>
    /// Uses ShownAge, which stays one age behind until the change of age has been shown, so that
    /// new models do not appear early.
    /// </summary>
    public string GetModelIdByType(EnumCityBuildingType type) => BuildingTemplates.Own(type);
    /// <inheritdoc cref="BuildingTemplates.Own(EnumCityBuildingType, ValueTuple{int, int})"/>
    public string GetModelIdByType(EnumCityBuildingType type, (int x, int y) cell) => BuildingTemplates.Own(type, cell);
    /// <summary>
    /// Follows ShownAge as the building's model does, so that scaffold and building match during a
    /// change of age. Empty if none is configured.
    /// </summary>
    public string GetStagingByType(EnumCityBuildingType type) => BuildingTemplates.Scaffold(type);
    /// <summary>
    /// Uses the true current age rather than ShownAge, so a window may already show the new look
    /// while the city still wears the old one.
    /// </summary>
    public string GetImgIdByType(EnumCityBuildingType type) => BuildingTemplates.Picture(type);
    public string GetImgIdByType(EnumCityBuildingType type, EnumAgeType age) => BuildingTemplates.Picture(type, age);
    /// <summary>
    /// Decided by the row's ID alone, from 211011 to 216015 with both ends included; new merchant
    /// rows must stay in that range to be recognised.
    /// </summary>
    public bool ModelDefineIsMysteryShop(CityModelDataDefine row) => BuildingTemplates.IsMerchants(row);

    // Work and menus
    public BuildWorkInfo? GetBuildingQueue(long index) => Player.GetBuildQueueByBuildingIndex(index);
    /// <inheritdoc cref="BuildingWork.HasBuilderFor"/>
    public bool IsbuildQueueleisur(long time) => BuildingWork.HasBuilderFor(time);
    /// <inheritdoc cref="BuildingWork.TrainStatus"/>
    public int GetTrainStatus(long index) => BuildingWork.TrainStatus(index);
    /// <inheritdoc cref="BuildingWork.IsBusy"/>
    public bool IsStudding(long index) => BuildingWork.IsBusy(index);
    public List<int> GetCurmenuButtons(long index, CityBuildingDefine type) => BuildingMenus.ButtonsOf(index, type);
    public bool IsShow(long index, int menuId) => BuildingMenus.IsShown(index, menuId);
    public bool CanUpGradeBuild(BuildingObjData building) => BuildingMenus.OffersUpgrade(building);
    /// <summary>The lowest building whose menu offers an upgrade; a record with the index 0 if there is none.</summary>
    public CityBuildingInfo GetBuildingInfominlevel() => BuildingMenus.LowestToUpgrade() ?? new CityBuildingInfo(0, 0, isPlayer: true);
    /// <inheritdoc cref="BuildingMenus.HasBoard"/>
    public bool ShowUpgradeBoard(long index) => BuildingMenus.HasBoard(index);

    // Requests
    public void SendCreateBuild(CityBuildingDefine type, (int x, int y) pos) => BuildingRequests.Create(type, pos);
    public void BuildMove(long index, int x, int y) => BuildingRequests.Move(index, x, y);
    public void SendRemoveBuildMsg(long index) => BuildingRequests.Remove(index);
    public void PutOutFire() => BuildingRequests.PutOutFire();
    public void RepairWall() => BuildingRequests.RepairWall();
    /// <inheritdoc cref="BuildingRequests.SpeedUpForFree"/>
    public void VipFreeAddSpeed(long id, VipFreeAccelerateType type) => BuildingRequests.SpeedUpForFree(id, type);
    /// <inheritdoc cref="BuildingRequests.OfferSpeedUp"/>
    public void AddBuildingUpdateSpeed(CityBuildingInfo building) => BuildingRequests.OfferSpeedUp(building);

    // How many can be built
    public int GetBuildCountLimit(EnumCityBuildingType type) => BuildingLimits.Now(type);
    /// <summary>
    /// The most that the table ever allows, whereas GetBuildCountLimit gives the limit that holds
    /// now.
    /// </summary>
    public int GetBuildCountMax(EnumCityBuildingType type) => BuildingRules.MaxCount(Data, type);
    /// <inheritdoc cref="BuildingLimits.NextLevel"/>
    public int GetBuildCountNext(EnumCityBuildingType type) => BuildingLimits.NextLevel(type);
    public bool IsCountLimitMax(EnumCityBuildingType type) => BuildingLimits.IsReached(type);
    public BuildAvailability GetBuildCityType(EnumCityBuildingType type) => BuildingLimits.AvailabilityOf(type);
    /// <inheritdoc cref="BuildingLimits.Suggested"/>
    public bool TryBuildableType(out EnumCityBuildingType type) => (type = BuildingLimits.Suggested()) != 0;
    /// <summary>
    /// Stops at the first type found, so it is cheaper than counting them all.
    /// </summary>
    public bool HasBuildableBuild(EnumBuildingGroupType group) => BuildingLimits.Buildable(group).Any();
    public (int Economic, int Military) CountBuildableBuild() => BuildingLimits.Counts();

    // Types and levels
    /// <summary>Drawn flat on the ground, below everything else. Not the same as <see cref="IsRoad"/>.</summary>
    public static bool IsPaving(EnumCityBuildingType type) => type is Road or NewRoad or NewRoadMax;
    /// <summary>
    /// Decides which buildings occupy road cells and get templates that join their neighbours;
    /// IsPaving is only about drawing order.
    /// </summary>
    public static bool IsRoad(EnumCityBuildingType type) => BuildingRules.IsRoad(type);
    public static bool IsTree(EnumCityBuildingType type) => BuildingRules.IsTree(type);
    /// <summary>
    /// The troop buildings that GetTrainBuilds collects. A new kind has to be added here to be
    /// listed there.
    /// </summary>
    public static bool IsTranBuild(EnumCityBuildingType type) => type is Barracks or Stable or ArcheryRange;
    public static bool CanUpGradeBuildType(EnumCityBuildingType type) => BuildingRules.CanUpgrade(type);
    /// <summary>Which building wins where the ground of two overlaps.</summary>
    public static int GetprioritydByType(EnumCityBuildingType type) => type switch { TownCenter => 101, CityWall => 98, _ => 97 };
    public CityBuildingDefine? GetBuildConfig(EnumCityBuildingType type) => Data.Find<CityBuildingDefine>((int)type);
    /// <summary>
    /// Another name for GetBuildConfig, with the same null for a type without a row.
    /// </summary>
    public CityBuildingDefine? GetBuildingTypeConfigByType(EnumCityBuildingType type) => GetBuildConfig(type);
    /// <summary>
    /// Group 0 stands for a missing row as well as for a row whose group is 0.
    /// </summary>
    public EnumBuildingGroupType GetBuildingGroupType(EnumCityBuildingType type) =>
        (EnumBuildingGroupType)(GetBuildConfig(type)?.group ?? 0);
    public CityBuildingLevelDefine? BuildingLevelDataBylevel(EnumCityBuildingType type, int level) =>
        BuildingRules.Level(Data, type, level);
    /// <summary>
    /// Reads the level row from the building object in the player's city, not from the record
    /// passed in. It is null until the city exists, and for buildings of other cities unless an
    /// index happens to match.
    /// </summary>
    public CityBuildingLevelDefine? BuildingLevelDataByinfo(CityBuildingInfo building) =>
        GetBuldingObjDataByIndex(building.buildingIndex)?.buildingLevelDataDefine;
    public int GetDefineMaxLevelofType(EnumCityBuildingType type) => BuildingRules.MaxLevel(Data, type);
    public RequireResourcesData GetBuildingLevelData(CityBuildingLevelDefine? level) => new(level);
    /// <summary>
    /// Hands over GetMaxLevelofType as the lookup, so the highest building of a type counts: with
    /// barracks of levels 3 and 5, the level compared is 5. A missing building counts as 0.
    /// </summary>
    public bool CheckReqBuildingExist(RequireResourcesData? need) => BuildingRules.AreMet(need?.ReqBuilds, GetMaxLevelofType);
    /// <summary>The seconds with the player's bonus.</summary>
    public long GetBuildingNeedTime(long time) => BuildingRules.Seconds(
        time, Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrTimeIncRateBuilding).origvalue);
    /// <summary>
    /// One id per row in table order, with repeats kept where several levels share a troop.
    /// </summary>
    public static List<int> GetTowerTroopIDs() => [.. Data.All<CityArrowtowerLvDefine>().Select(row => row.troop_id)];
    /// <summary>
    /// The guard tower's highest level is the key into the table; 0 if that level has no row, as
    /// may be so without a tower.
    /// </summary>
    public int GetCurTowerTroopID() => Data.Find<CityArrowtowerLvDefine>(GetMaxLevelofType(GuardTower))?.troop_id ?? 0;
    /// <summary>A level's attributes in thousandths; null if it has none.</summary>
    public static Dictionary<int, int>? GetCityBuildingAttributeData(EnumCityBuildingType type, int level) =>
        BuildingRules.Level(Data, type, level) is { citybuilding_buff.Count: > 0 } row
            ? BuildingRules.Bonuses(row).DistinctBy(bonus => bonus.Attribute).ToDictionary()
            : null;
    /// <summary>As a fraction.</summary>
    public static float GetCityBuildingAttributeData(EnumCityBuildingType type, int level, PlayerExtendAttribute attribute) =>
        (GetCityBuildingAttributeData(type, level)?.GetValueOrDefault((int)attribute) ?? 0) / 1000f;
    /// <summary>
    /// Turns thousandths into fractions, so 250 becomes 0.25. Null is passed on for a level without
    /// attributes, and GetCityBuildingAllAttributeData relies on that to know where to stop.
    /// </summary>
    public static Dictionary<int, float>? GetCityBuildingAttributeDataFloat(EnumCityBuildingType type, int level) =>
        GetCityBuildingAttributeData(type, level)?.ToDictionary(bonus => bonus.Key, bonus => bonus.Value / 1000f);
    /// <summary>From level 1 up to the first that has none.</summary>
    public static List<Dictionary<int, float>> GetCityBuildingAllAttributeData(EnumCityBuildingType type) =>
        [.. Enumerable.Range(1, MostLevels).Select(level => GetCityBuildingAttributeDataFloat(type, level)!).TakeWhile(all => all != null)];
}
