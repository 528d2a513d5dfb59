// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <inheritdoc cref="IUpdateMapDataHandler"/>
public sealed class UpdateMapDataHandler : IUpdateMapDataHandler
{
    /// <summary>The march that the player has sent last; its next target is marked.</summary>
    private long m_lastTouTroopId;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    /// <summary>
    /// Read without a null check, so UpdateDataMgr must be set before the first record comes in.
    /// </summary>
    private static IUpdateDataMgr Updates => Map.UpdateDataMgr!;

    private static ITroopUpdateData Troops => Updates.UpdateTroopData();

    public void Init()
    {
    }

    public void Clear()
    {
        m_lastTouTroopId = 0;
        // The bars are static and would outlive this handler's data if they weren't closed here.
        RuneCollectHudView.Clear();
    }

    /// <summary>
    /// Arms the marking of a target for one march; a later call replaces the former march, and
    /// UpdateOrder disarms it.
    /// </summary>
    public void UpdateLastTroopId(long troopId) => m_lastTouTroopId = troopId;

    public void UpdateTarget(ArmyLandObjData army) => MarchMoves.Aim(army);

    /// <summary>A whole record, which names its kind.</summary>
    public void InitMapData(MapObjectInfo info)
    {
        // Only the id is passed on. The stubs are drawn from the marches of the stored record, so
        // the store must have taken in this record before.
        if (info is { HasObjectId: true, objectType: > 0, armyMarchInfos.Count: > 0 })
            Troops.SetAOITroopLines(info.objectId);
    }

    /// <summary>A record of changes: each field that it has is shown.</summary>
    public void UpdateMapData(MapObjectInfo info)
    {
        // A record of changes doesn't name its kind, so the kind is looked up in the store. An id
        // that isn't stored there is ignored.
        if (info is not { HasObjectId: true, objectType: <= 0, objectId: var id }
            || Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id) is not { rssType: var kind })
            return;

        UpdateOrder(kind, id, info);
        UpdateStrength(kind, id, info);
        UpdateSigns(id, info);
        // This march is now in the store, so the stub that stood for it while out of view is taken
        // away.
        Troops.UpdateAOITroopLines(id);
        Map.TroopMgr?.UpdateFormationColor();
    }

    private static void UpdateStrength(RssType kind, long id, MapObjectInfo info)
    {
        // The Has flags tell a value that was sent from one that is missing: an army count of 0 is
        // applied if it was sent, while an absent one leaves the strength alone.
        if (info.HasArmyCount)
            Updates.UpdateHp(kind, info);
        if (info.battleBuff is { Count: > 0 } buffs)
            Updates.UpdateBuff(kind, id, buffs);
        if (info.HasArmyCountMax)
            Updates.UpdateBuildingFightData()?.UpdateHpMax(id, info.armyCountMax);
        if (info.HasCollectRuneTime)
            Troops.UpdateCollectRuneTime(id, info.collectRuneTime);
        if (info.soldiers != null)
            Troops.UpdateTroopSoldiers(id, info.soldiers);
    }

    /// <summary>
    /// The signs are independent of each other, and several can change with one record. Null or
    /// empty march infos leave the stub lines as they are.
    /// </summary>
    private static void UpdateSigns(long id, MapObjectInfo info)
    {
        if (info.HasMainHeroId)
            Updates.UpdateBuildingFightData()?.UpdateHead(id);
        if (info.HasGuildId)
            Map.TroopLinesHandler?.GetITroopLine().UpdateLineColor(id);
        if (info.HasGuildAbbName)
            Troops.UpdateGuildAddName(id);
        if (info.HasGuildBuildStatus)
            Map.MapBuildingFightHandler?.PlayBurning(id);
        if (info.HasArmyName)
            Notify(CmdConstant.MapUpdateArmyName, id);
        if (info.HasAttackCount)
            Troops.UpdateAttackCount(id, (int)info.attackCount);
        if (info.armyMarchInfos is { Count: > 0 })
            Troops.SetAOITroopLines(id);
    }

    /// <summary>
    /// Goes from target to path to status, so that the change of behaviour and the status
    /// notification come when the new target and path have been handed on.
    /// </summary>
    private void UpdateOrder(RssType kind, long id, MapObjectInfo info)
    {
        if (info.HasTargetObjectIndex)
        {
            Map.TroopMgr?.UpdateTarget(id, info.targetObjectIndex);
            Updates.UpdateAttackTargetId(kind, id, info.targetObjectIndex);
            // Marks only the first target that arrives after the march was sent, and only if it
            // has a formation. The id is reset to 0, so the next change of target is not marked.
            if (id == m_lastTouTroopId && Map.TroopMgr?.IsContainTroop(id) == true)
            {
                m_lastTouTroopId = 0;
                Map.MapSelectEffectHandler?.Play(id, info.targetObjectIndex);
            }
        }

        // All three are needed, because a path is stored together with its times. If one is
        // missing, the former path stays.
        if (info is { objectPath: not null, HasArrivalTime: true, HasStartTime: true })
            Updates.UpdateMovePath(kind, info);
        // An empty path tells the object to stop; null means that the path didn't change and
        // matches neither condition.
        if (info.objectPath is [])
            Updates.ClearMovePath(kind, id);
        // Ends here without a status, so nothing below runs for a change of target or path alone.
        if (!info.HasStatus)
            return;

        Map.BehaviorHandler?.ChageState(id, info.status);
        // Only buildings have this HUD, which is told whether the battle bit is set in the new
        // status.
        if (MapBuildingFightHandler.IsBuilding(kind))
            Map.MapBuildingFightHandler?.UpdateWorldHud(id, TroopHelp.IsHaveState(info.status, ArmyStatus.BATTLEING));
        Notify(CmdConstant.MapObjectStatusChange, id);
    }
}
