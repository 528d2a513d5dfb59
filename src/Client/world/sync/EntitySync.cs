/*
 * Brings one entity's node up to date with a server record. It finds or creates the node, checks
 * that its class suits the entity, and picks a routine by the class of the node's data. Most
 * routines copy a few old values, convert the record in place, then compare and notify. Work that
 * should happen once per notice is only collected in the shared SyncBatch, which LandObjMediator
 * opens before the entities and announces after them.
 */
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>Applies one entity's record to its node, and does what follows from the change for its kind.</summary>
internal sealed class EntitySync(SyncBatch batch)
{
    private readonly CitySync m_cities = new(batch);

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public static void ChangeState(long id, long status) => Map.BehaviorHandler?.ChageState(id, status);

    public static long BattleBits(ArmedLandObjData data) => data.IsBattle ? (long)ArmyStatus.BATTLEING : 0;

    /// <summary>Only an addition makes a node. A listener that throws costs this entity's follow-up, never the batch.</summary>
    public void Sync(LandObjNodeProxy nodes, SyncEntityData entity, bool isAdd)
    {
        // A type without a map kind is dropped here, before it can leave anything in the batch.
        var kind = MapKind.Of(entity.EntityType);
        if (kind == RssType.None)
            return;

        var id = (long)entity.EntityId;
        // An update for an unknown id leaves node null, as does a creation that yields nothing,
        // and both end at the check of fits.
        if (!nodes.TryGetLandObjNodeById(id, out var node) && isAdd
            && (node = nodes.CreateLandObjNodeByType((ELandObjNodeType)kind)) != null)
        {
            node.NodeData.objectId = id;
            nodes.AddNode(id, node);
        }

        // The classes must match exactly, a derived one does not count. This keeps a record from
        // being written into a node of another kind that already holds the id.
        var fits = node?.GetType() == MapKind.Of(kind).Node;
        // The four listed types are collected only when their node fits. An update for an unknown
        // march adds no id here, while one for an unknown city does.
        if (fits || entity.EntityType is not (KEntityTypeMarch or KEntityTypeGuildMarch or KEntityTypeBarbarians or KEntityTypeSummon))
            batch.Huds.Add(id);
        if (!fits)
            return;

        try
        {
            Apply(entity, node!, isAdd);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        // Reached even after a caught exception, so a failed follow-up does not keep the entity's
        // lines from being refreshed.
        if (node!.NodeData.isNeedUpdataAoi)
            batch.Lines.Add(id);
    }

    private static void SyncResourcePoint(SyncEntityData entity, LandObjNodeBase node, RssCollectLandObjData point)
    {
        var gatherer = point.collectArmyObjectId;
        LandObjUtil.ConvertSyncDataToLandObj(entity, node);
        if (point.collectArmyObjectId == gatherer)
            return;

        // A gatherer going from 0 to 7, or from 7 to 9, updates the head over the point; going
        // from 7 to 0 resets its state instead.
        if (point.collectArmyObjectId != 0)
            Notify(CmdConstant.MapUpdateBuildingHead, point.objectId);
        else
            ChangeState(point.objectId, 0);
    }

    private static void SyncStronghold(SyncEntityData entity, LandObjNodeBase node, ArmedLandObjData place)
    {
        var wasInBattle = place.IsBattle;
        LandObjUtil.ConvertSyncDataToLandObj(entity, node);
        if (place.IsBattle != wasInBattle)
            ChangeState(place.objectId, BattleBits(place));
    }

    private void Apply(SyncEntityData entity, LandObjNodeBase node, bool isAdd)
    {
        switch (node.NodeData)
        {
            case ArmyLandObjData march:
                MarchSync.Sync(entity, node, march, isAdd);
                break;
            case CastleLandObjData city:
                m_cities.Sync(entity, node, city);
                // Read after the sync, when a newly made city has received its owner. It is added
                // whether or not anything changed.
                batch.CityOwners.Add(city.playerRid);
                break;
            case BarbarianLandObjData monster:
                MonsterFormations.Sync(entity, node, monster);
                break;
            case RssCollectLandObjData point:
                SyncResourcePoint(entity, node, point);
                break;
            // A guild collect entity with building data fails this guard and is tried against the
            // cases below, so it gets none of the building follow-up.
            case GuildBuildingLandObjData building when entity.EntityType != KEntityTypeGuildCollect:
                SyncGuildBuilding(entity, node, building);
                break;
            case HolyLandObjData holyLand:
                SyncHolyLand(entity, node, holyLand);
                break;
            case BarbarianFortLandObjData fort:
                SyncStronghold(entity, node, fort);
                break;
            case VisitedLandObjData site:
                LandObjUtil.ConvertSyncDataToLandObj(entity, node);
                var visits = Proxy<RssProxy>();
                // The visited state is looked up by object id in the bitmaps that RssProxy holds,
                // not taken from the record.
                site.villageState = site is CaveLandObjData ? visits.IsCaveVisit(site.objectId) : visits.IsVillageVisit(site.objectId);
                break;
            default:
                LandObjUtil.ConvertSyncDataToLandObj(entity, node);
                break;
        }
    }

    private void SyncGuildBuilding(SyncEntityData entity, LandObjNodeBase node, GuildBuildingLandObjData building)
    {
        var (wasInBattle, status, heroes) = (building.IsBattle, building.buildingStatus, (building.mainHeroId, building.deputyHeroId));
        LandObjUtil.ConvertSyncDataToLandObj(entity, node);
        CollectTerritory(building);

        var id = building.objectId;
        if ((building.mainHeroId, building.deputyHeroId) != heroes)
            Notify(CmdConstant.MapUpdateBuildingHead, id);
        if (building.IsBattle != wasInBattle)
        {
            // Only a building of the player's own guild has its garrison's troops told of the
            // battle.
            if (building.guildId == Proxy<PlayerProxy>().GuildId)
                Proxy<TroopProxy>().ChangeGarrisonBattle(id, building.IsBattle);
            ChangeState(id, BattleBits(building));
        }

        // Fires on leaving the build status, whatever the next status is, and not on entering it.
        if (status == MapBuildingStatus.KMapBuildingStatusBuild && building.buildingStatus != status)
            Notify(CmdConstant.AllianceBuildingEnd, id);
    }

    private void SyncHolyLand(SyncEntityData entity, LandObjNodeBase node, HolyLandObjData holyLand)
    {
        // Must be read before SyncStronghold, which converts the record and overwrites guildId.
        var holder = holyLand.guildId;
        SyncStronghold(entity, node, holyLand);
        CollectTerritory(holyLand);
        // A holder going from 0 to 5 or from 5 to 8 is reported, but 5 to 0 is not, nor is a holy
        // land without a scene object.
        if (holyLand.guildId != holder && holyLand.guildId > 0 && holyLand.gameobject.Exists())
            Proxy<AllianceProxy>().HolyLands.OccupyHolyLand(holyLand.objectId);
    }

    private void CollectTerritory(TerritoryLandObjData place)
    {
        if (place.TerritoryUpdate)
            batch.Territories.Add(place.objectId);
        // Clearing the flag uses it up, so a later record that does not raise it again leaves the
        // territory out of its batch.
        place.TerritoryUpdate = false;
    }
}
