using Protomsg;
using static Client.CityShortcuts;
using static Protomsg.BuildingStatus;

namespace Client;

/// <summary>Applies what the server says about the player's own buildings and roads.</summary>
internal sealed class BuildingNews(CityBuildingProxy city)
{
    /// <summary>A building for each of its moves that the server has not answered. Until then it stays where the player has put it.</summary>
    private readonly List<long> m_moving = [];

    /// <summary>The city's buildings have arrived.</summary>
    public bool IsCityKnown { get; private set; }

    /// <summary>The next list of buildings is a first one again.</summary>
    public void Forget() => IsCityKnown = false;

    public void MoveAsked(long index) => m_moving.Add(index);

    /// <summary>After a refusal the server's whole city follows, and says where each building is.</summary>
    public void MoveAnswered(long index, bool isRefused)
    {
        m_moving.Remove(index);
        if (isRefused)
            m_moving.Clear();
    }

    /// <summary>The whole city: what the reply does not name is gone.</summary>
    public void Take(MsgGS2CLCityInfoReply reply)
    {
        if (reply.Map == null)
            return;

        if (city.IsReconnect)
            m_moving.Clear();
        var standing = city.GetBuildingInfos(reply.Map, Player.Rid);
        var types = standing.DistinctBy(info => info.Id).ToDictionary(info => (long)info.Id, info => (EnumCityBuildingType)info.Type);
        var gone = city.CityBuildingInfoDic.Values
            .Where(building => building.IsConfirmed && types.GetValueOrDefault(building.buildingIndex) != building.type)
            .Select(building => new BuildingInfo { Id = (uint)building.buildingIndex });
        Take([.. gone, .. standing]);
        Player.SetBuildingQueueInfo(reply.Queue);
        Notify(CmdConstant.LoginProgress, city);
    }

    /// <summary>An entry without a status removes its building.</summary>
    public void Take(IEnumerable<BuildingInfo?>? infos)
    {
        var changed = new List<CityBuildingInfo>();
        foreach (var info in infos ?? [])
        {
            if (info is { Status: not KBuildingStatusWaitActive }
                && (info.Status == KBuildingStatusNone ? Remove(info) : Apply(info)) is { } touched)
                changed.Add(touched);
        }

        if (changed.Count == 0)
            return;

        var wasReconnect = city.IsReconnect;
        city.IsReconnect = false;
        if (!IsCityKnown)
        {
            IsCityKnown = true;
            city.Cities.EnterOwn();
            Notify(CmdConstant.CityInfoInitFinish);
        }
        else if (wasReconnect)
        {
            // A new building that is still not among the server's was asked for in vain.
            ResumePlacing();
            Notify(CmdConstant.CreateBuildingReply);
            Notify(CmdConstant.CityInfoInitReconnect);
        }

        Notify(CmdConstant.CityBuildinginfoChange, changed);

        Roads.DelayRefreshAllRoadSprite();
        FindProxy<BuildingResourcesProxy>()?.UpdateBuilding();
    }

    /// <summary>After a refusal or a lost link, what was asked for is in the player's hand again.</summary>
    public void ResumePlacing()
    {
        foreach (var building in city.CityBuildingInfoDic.Values.Where(building => !building.IsConfirmed))
            building.level = 0;
    }

    /// <summary>The server has moved roads, or without <paramref name="olds"/> laid those that the player placed.</summary>
    public void TakeRoads(IReadOnlyList<CityCoord>? news, IReadOnlyList<CityCoord>? olds = null)
    {
        // All are looked up before one moves: a line may slide along itself.
        var moved = new List<BuildingInfo>();
        foreach (var (i, to) in (news ?? []).Index())
        {
            var from = olds?.ElementAtOrDefault(i);
            if (city.GetBuildingInfoByindex(city.GetRoadBuildingIDByServerPos((from ?? to).X, (from ?? to).Y)) is not { } road)
            {
                Log.Error($"道路数据错误,找不到位置{to}对应的BuildingID,旧位置:{from?.ToString() ?? ""}");
                continue;
            }

            moved.Add(RoadIndexes.Laid(road.buildingIndex, (uint)road.type, to));
        }

        Take(moved);
    }

    private CityBuildingInfo? Remove(BuildingInfo info)
    {
        if (city.GetBuildingInfoByindex(info.Id) is not { } building)
            return null;

        Notify(CmdConstant.RemoveBuild, building);
        city.RemoveBuild(building);
        building.buildingStatus = KBuildingStatusNone;
        return building;
    }

    private CityBuildingInfo? Apply(BuildingInfo info)
    {
        if ((city.GetBuildingInfoByindex(info.Id) ?? RecordOfNew(info)) is not { } building)
            return null;

        var (levelBefore, isNew) = (building.level, !building.IsConfirmed);
        building.UpdateBuildingInfo(info, keepsPlace: m_moving.Contains(building.buildingIndex));
        if (IsCityKnown)
        {
            var hasStarted = isNew && info.Status is KBuildingStatusUpgrading or KBuildingStatusNormal;
            if (hasStarted)
                city.RemoveTempBuilding(building.buildingIndex);
            city.RefreshData(building);
            if (hasStarted)
                Notify(CmdConstant.CityBuildingStart, building.buildingIndex);
            else if (building.level > levelBefore && info.Status == KBuildingStatusNormal)
                Notify(CmdConstant.CityBuildingLevelUP, building.buildingIndex);
        }

        if (BuildingRules.IsRoad(building.type))
            Roads.RefreshRoadDataByInfo(building);
        if (building.type == EnumCityBuildingType.TownCenter)
            OnTownHallApplied(building.level, levelBefore);
        return building;
    }

    /// <summary>The building that was placed on that cell becomes the server's.</summary>
    private CityBuildingInfo? RecordOfNew(BuildingInfo info)
    {
        var type = (EnumCityBuildingType)info.Type;
        if (type == 0)
            return null;

        if (city.GetBuildingInfoByindex(CityBuildingProxy.TempIndex) is { } placed && placed.type == type
            && placed.pos == PosHelper.ServerBuildingPosToClientPos(info.Position))
        {
            city.ChangeBuildIndex(placed, info.Id);
            return placed;
        }

        var building = new CityBuildingInfo(info.Id, type, isPlayer: true);
        city.Records.Add(building);
        return building;
    }

    private void OnTownHallApplied(int level, int levelBefore)
    {
        Player.SetPlayerLevel(level);
        if (!IsCityKnown)
            return;

        Notify(CmdConstant.UpdateMainRoleLevel);
        if (levelBefore != 0 && levelBefore < level
            && (AgeRules.StartsAnAge(Data, level) || CityAges.Of(levelBefore) != CityAges.Of(level)))
            Notify(CmdConstant.CityAgeChange);
    }
}
