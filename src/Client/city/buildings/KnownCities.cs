using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>The cities that the map knows, the player's own among them.</summary>
internal sealed class KnownCities(CityBuildingProxy buildings)
{
    /// <summary>It arrives before the city that it is about.</summary>
    private MsgGS2CLCityWallNotice? m_wall;

    /// <summary>By the owner's id.</summary>
    public Dictionary<long, CityObjData> ByOwner { get; } = [];

    public CityObjData? Of(long rid) => ByOwner.GetValueOrDefault(rid);

    /// <summary>Enters the player's own city, once its buildings are known.</summary>
    public void EnterOwn()
    {
        var city = Entered(Player.Rid);
        city.SetPos(Player.CastlePos.x, Player.CastlePos.y);
        city.cityColor = CityObjData.ColorOf(ColorEnumType.BuildingBlue);
        city.SetAgeType(CityAges.Now);
        foreach (var building in buildings.CityBuildingInfoDic.Values)
            buildings.RefreshData(building);
        if (m_wall != null)
            TakeWall(m_wall);
    }

    public void TakeWall(MsgGS2CLCityWallNotice wall)
    {
        m_wall = wall;
        if (buildings.MyCityObjData is not { } city)
            return;

        (city.lostHp, city.serviceTime) = (wall.LostDurableCount, wall.RepairIntervalTime);
        (city.BeginBurnTime, city.EndBurnTime) = (wall.StartBurnTime, wall.EndBurnTime);
        Notify(CmdConstant.CityWallDataChange, Player.Rid);
    }

    /// <summary>A city has come into view, changed or moved.</summary>
    public void Take(CastleLandObjData castle)
    {
        var city = Entered(castle.playerRid);
        (city.castleLandObjData, city.objectId) = (castle, castle.objectId);
        (city.BeginBurnTime, city.EndBurnTime) = (castle.startBurnTime, castle.endBurnTime);
        SetColor(city);
        city.SetAgeType(AgeRules.AgeOf(Data, castle.Level.Value));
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

        foreach (var other in ByOwner.Values)
            SetColorOfOther(other);
    }

    /// <summary>Replaces the buildings of another player's city. Those that still stand keep their objects.</summary>
    public void TakeBuildings(long rid, CityInfo info)
    {
        if (rid != Player.Rid && Of(rid) is { } city)
            Replace(city, buildings.GetBuildingInfos(info, rid));
        Notify(CmdConstant.OtherBuildingChange, rid);
    }

    /// <summary>Names the templates that the buildings of another player's city should have.</summary>
    public static void ChooseModels(CityObjData city)
    {
        foreach (var building in city.buildingList.Values)
        {
            building.curmodelId = BuildingTemplates.Of(building.type, city.castleLandObjData?.cityCountry ?? 0, city.AgeType);
            building.isSceneObjectLoading = false;
        }

        CityRoadProxy.RefreshOtherRoads([.. city.buildingList.Values.Where(building => BuildingRules.IsRoad(building.type))]);
    }

    private static void Replace(CityObjData city, List<BuildingInfo> buildings)
    {
        var standing = buildings.Select(building => ((long)building.Id, (EnumCityBuildingType)building.Type)).ToHashSet();
        foreach (var gone in city.buildingList.Values.Where(shown => !standing.Contains((shown.index, shown.type))).ToList())
        {
            city.RemoveBuilding(gone.index);
            CoreUtils.assetService.Destroy(gone.sceneObject);
        }

        foreach (var building in buildings)
        {
            if (city.GetBuldingObjData(building.Id) is { } shown)
                shown.buildingInfoEntity.UpdateBuildingInfo(building);
            else
                city.AddBuilding(new CityBuildingInfo(building, isPlayer: false).Shown);
        }

        ChooseModels(city);
    }

    private CityObjData Entered(long rid)
    {
        if (!ByOwner.TryGetValue(rid, out var city))
            ByOwner[rid] = city = new CityObjData { rid = rid };
        return city;
    }

    private void SetColorOfOther(CityObjData city)
    {
        if (city.rid == Player.Rid || city.castleLandObjData is not { } castle)
            return;

        var isAlly = Player.GuildId != 0 && castle.guildId == Player.GuildId;
        city.RefreshColor(CityObjData.ColorOf(isAlly ? ColorEnumType.Blue : ColorEnumType.BuildingRed));
    }
}
