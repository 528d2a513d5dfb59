/*
 * Keeps one record per known city in a dictionary by owner id, with the player's own city beside
 * the others. A castle seen on the map creates or updates its entry, and a later city message
 * fills in the buildings of a city that already has one. The player's own entry takes its place,
 * colour and age from the player data and its buildings from the player's building records. Wall
 * news may come before that entry can be used, so the last message is kept and applied again once
 * the city is set up.
 */
using Protomsg;

namespace Client;

// The cities that the map knows, the player's own among them.
public sealed partial class CityBuildingProxy
{
    /// <summary>It arrives before the city that it is about.</summary>
    private MsgGS2CLCityWallNotice? m_cacheWallData;

    /// <summary>By the owner's id.</summary>
    public Dictionary<long, CityObjData> OtherCityDic { get; } = [];

    /// <summary>Null until the city's buildings have arrived.</summary>
    public CityObjData? MyCityObjData => m_isFirstGetBuildInfo ? null : GetCityObjData(Player.Rid);

    public CityObjData? GetCityObjData(long rid) => OtherCityDic.GetValueOrDefault(rid);

    public Dictionary<long, CityObjData> GetOtherCityObjData() => OtherCityDic;

    public CastleLandObjData? GetCastleDataByRid(long rid) => GetCityObjData(rid)?.castleLandObjData;

    /// <summary>The city stands under a shield.</summary>
    public bool HasType2Buff(long rid) => GetCastleDataByRid(rid) is { isInShield: true };

    public CityBuildingInfo? GetOtherBuildingInfoByType(long rid, EnumCityBuildingType type) =>
        GetCityObjData(rid)?.GetMaxBuildingObjDataByType(type)?.buildingInfoEntity;

    public void RemoveCity(long rid) => OtherCityDic.Remove(rid);

    public void SetCityWallData(MsgGS2CLCityWallNotice wall)
    {
        // Stored before the early return below, so that InitOwnCity can replay a message that came
        // too soon.
        m_cacheWallData = wall;
        if (MyCityObjData is not { } city)
            return;

        (city.lostHp, city.serviceTime) = (wall.LostDurableCount, wall.RepairIntervalTime);
        (city.BeginBurnTime, city.EndBurnTime) = (wall.StartBurnTime, wall.EndBurnTime);
        Notify(CmdConstant.CityWallDataChange, Player.Rid);
    }

    /// <summary>A city has come into view, changed or moved.</summary>
    public void AddCityObjData(CastleLandObjData castle)
    {
        var city = CityOf(castle.playerRid);
        (city.castleLandObjData, city.objectId) = (castle, castle.objectId);
        (city.BeginBurnTime, city.EndBurnTime) = (castle.startBurnTime, castle.endBurnTime);
        // Needs castleLandObjData, set above: a city without it is skipped by the colouring.
        SetColor(city);
        city.SetAgeType(AgeRules.AgeOf(Data, castle.Level.Value));
        // The player's own city gets its position from Player.CastlePos in InitOwnCity instead.
        if (city.rid != Player.Rid)
            city.SetPos(castle.objectPos);
    }

    /// <summary>
    /// Colours a city as an ally's or a stranger's. The player's own stands for all others: its alliance may have changed.
    /// </summary>
    public void SetColor(CityObjData city)
    {
        if (city.rid != Player.Rid)
        {
            SetColorOfOther(city);
            return;
        }

        foreach (var other in OtherCityDic.Values)
            SetColorOfOther(other);
    }

    /// <summary>Replaces the buildings of another player's city. Those that still stand keep their objects.</summary>
    public void UpdateOtherBuildingInfo(long rid, CityInfo cityInfo)
    {
        // Buildings of a city that has no entry yet are dropped, since nothing here creates one;
        // the notice below goes out all the same.
        if (rid != Player.Rid && GetCityObjData(rid) is { } city)
            ReplaceBuildings(city, GetBuildingInfos(cityInfo, rid).ConvertAll(info => new CityBuildingInfo(info, isPlayer: false)));
        Notify(CmdConstant.OtherBuildingChange, rid);
    }

    /// <summary>Names the templates that the buildings of another player's city should have.</summary>
    public void ChooseModels(CityObjData city)
    {
        foreach (var building in city.buildingList.Values)
        {
            // Without castle data the civilisation is 0. The city's own AgeType is used, not the
            // age that the player's buildings wear.
            building.curmodelId = GetModelIdByType(building.type, city.castleLandObjData?.cityCountry ?? 0, city.AgeType);
            building.isSceneObjectLoading = false;
        }

        // Comes after the loop, because the loop gives roads their plain template too and would
        // overwrite one chosen to fit the neighbours.
        CityRoadProxy.RefreshOtherRoads([.. city.buildingList.Values.Where(building => IsRoad(building.type))]);
    }

    private void ReplaceBuildings(CityObjData city, List<CityBuildingInfo> buildings)
    {
        // Compares index and type together: if index 7 was a farm and is now a barracks, the old
        // object counts as gone and a new one is made.
        var standing = buildings.Select(building => (building.buildingIndex, building.type)).ToHashSet();
        // Copied to a list first, because removing entries would disturb the enumeration of
        // buildingList.
        foreach (var gone in city.buildingList.Values.Where(shown => !standing.Contains((shown.index, shown.type))).ToList())
        {
            city.RemoveBuilding(gone.index);
            CoreUtils.assetService.Destroy(gone.sceneObject.OrNull());
        }

        foreach (var building in buildings)
        {
            // Whatever is found here has the same type as the news, as mismatches were removed
            // above, so its model can stay.
            if (city.GetBuldingObjData(building.buildingIndex) is { } shown)
                shown.Describe(building);
            else
                city.AddBuilding(shown = new BuildingObjData(building));
        }

        ChooseModels(city);
    }

    private CityObjData CityOf(long rid)
    {
        if (!OtherCityDic.TryGetValue(rid, out var city))
            OtherCityDic[rid] = city = new CityObjData { rid = rid };
        return city;
    }

    private void InitOwnCity()
    {
        var city = CityOf(Player.Rid);
        city.SetPos(Player.CastlePos.x, Player.CastlePos.y);
        city.cityColor = CityObjData.ColorOf(ColorEnumType.BuildingBlue);
        city.SetAgeType(GetAgeType());
        foreach (var building in m_cityBuildingInfoDic.Values)
            RefreshData(building);
        // Takes effect only if MyCityObjData is available by now, so the first building news must
        // already have been marked as received.
        if (m_cacheWallData != null)
            SetCityWallData(m_cacheWallData);
    }

    private void SetColorOfOther(CityObjData city)
    {
        if (city.rid == Player.Rid || city.castleLandObjData is not { } castle)
            return;

        // A guild id of 0 means no alliance; without the first test, two players with 0 would
        // count as allies.
        var isAlly = Player.GuildId != 0 && castle.guildId == Player.GuildId;
        city.RefreshColor(CityObjData.ColorOf(isAlly ? ColorEnumType.Blue : ColorEnumType.BuildingRed));
    }
}
