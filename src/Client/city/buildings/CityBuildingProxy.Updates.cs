/*
 * Brings the player's records in line with the server. A whole-city reply becomes a list of
 * removals followed by the standing buildings, and then takes the same path as a partial update:
 * each entry goes to Remove or Apply, and the touched records are announced together at the end.
 * While m_isFirstGetBuildInfo is set, Apply skips RefreshData and the notices for single
 * buildings; InitOwnCity runs once the first batch of records is in.
 */
using Protomsg;
using static Protomsg.BuildingStatus;

namespace Client;

// Applying what the server says about the player's own buildings.
public sealed partial class CityBuildingProxy
{
    private bool m_isFirstGetBuildInfo = true;

    /// <summary>The whole city: what the reply does not name is gone.</summary>
    public void UpdateCityBuildInfo(MsgGS2CLCityInfoReply reply)
    {
        if (reply.Map == null)
            return;

        var standing = GetBuildingInfos(reply.Map, Player.Rid);
        // DistinctBy keeps ToDictionary from throwing on a repeated id.
        var types = standing.DistinctBy(info => info.Id).ToDictionary(info => (long)info.Id, info => (EnumCityBuildingType)info.Type);
        // An id that is missing yields type 0 and so differs from the record, as does an id that
        // now has another type. Unconfirmed buildings are spared, as the server may not know them
        // yet.
        var gone = m_cityBuildingInfoDic.Values
            .Where(building => building.IsConfirmed && types.GetValueOrDefault(building.buildingIndex) != building.type)
            .Select(building => new BuildingInfo { Id = (uint)building.buildingIndex });
        // Removals come first, so an id that changed its type is dropped before it is entered
        // anew. The list is also filled here, before Remove alters the dictionary that the query
        // reads.
        UpdateCityBuildInfo([.. gone, .. standing]);
        Player.SetBuildingQueueInfo(reply.Queue);
        Notify(CmdConstant.LoginProgress, this);
    }

    /// <summary>An entry without a status removes its building.</summary>
    public void UpdateCityBuildInfo(IEnumerable<BuildingInfo?>? infos)
    {
        var changed = new List<CityBuildingInfo>();
        foreach (var info in infos ?? [])
        {
            if (info is { Status: not KBuildingStatusWaitActive }
                && (info.Status == KBuildingStatusNone ? Remove(info) : Apply(info)) is { } touched)
                changed.Add(touched);
        }

        // Returning here leaves the first-load and reconnect flags set for the next update that
        // does touch something.
        if (changed.Count == 0)
            return;

        var wasReconnect = IsReconnect;
        IsReconnect = false;
        if (m_isFirstGetBuildInfo)
        {
            m_isFirstGetBuildInfo = false;
            InitOwnCity();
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
        // RemoveTempBuilding looks for unconfirmed records at level 1, so level 0 also stops these
        // from being taken for ones still awaited.
        foreach (var building in m_cityBuildingInfoDic.Values.Where(building => !building.IsConfirmed))
            building.level = 0;
    }

    private CityBuildingInfo? Remove(BuildingInfo info)
    {
        if (GetBuildingInfoByindex(info.Id) is not { } building)
            return null;

        // Sent before the removal, while listeners can still look up the record and its model.
        Notify(CmdConstant.RemoveBuild, building);
        RemoveBuild(building);
        building.buildingStatus = KBuildingStatusNone;
        return building;
    }

    private CityBuildingInfo? Apply(BuildingInfo info)
    {
        if ((GetBuildingInfoByindex(info.Id) ?? RecordOfNew(info)) is not { } building)
            return null;

        // Both are read before the update overwrites the record. They tell a new building from a
        // level gained.
        var (levelBefore, isNew) = (building.level, !building.IsConfirmed);
        building.UpdateBuildingInfo(info);
        if (!m_isFirstGetBuildInfo)
        {
            // The pattern covers both statuses, so isNew is required for either.
            var hasStarted = isNew && info.Status is KBuildingStatusUpgrading or KBuildingStatusNormal;
            if (hasStarted)
                RemoveTempBuilding(building.buildingIndex);
            // Must follow RemoveTempBuilding, which files the placed model under the new index;
            // RefreshData finds it there and attaches it.
            RefreshData(building);
            if (hasStarted)
                Notify(CmdConstant.CityBuildingStart, building.buildingIndex);
            else if (building.level > levelBefore && info.Status == KBuildingStatusNormal)
                Notify(CmdConstant.CityBuildingLevelUP, building.buildingIndex);
        }

        if (IsRoad(building.type))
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

        // If the server chose another cell, this fails and a fresh record is made;
        // RemoveTempBuilding then hands the model over.
        if (GetBuildingInfoByindex(TempIndex) is { } placed && placed.type == type
            && placed.pos == PosHelper.ServerBuildingPosToClientPos(info.Position))
        {
            ChangeBuildIndex(placed, info.Id);
            return placed;
        }

        var building = new CityBuildingInfo(info.Id, type, isPlayer: true);
        AddRecord(building);
        return building;
    }

    private void OnTownHallApplied(int level, int levelBefore)
    {
        Player.SetPlayerLevel(level);
        if (m_isFirstGetBuildInfo)
            return;

        Notify(CmdConstant.UpdateMainRoleLevel);
        // A hall going from 0 to 1 has just been built and announces no new age.
        if (levelBefore != 0 && levelBefore < level && (NewAgeByLevel(level) || GetAgeType(levelBefore) != GetAgeType(level)))
            Notify(CmdConstant.CityAgeChange);
    }
}
