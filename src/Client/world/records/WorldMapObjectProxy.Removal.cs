// Serves the record schema, which the connection does not carry. Only the expedition's armies read it.
namespace Client;

// Removing objects, and what shows them.
public sealed partial class WorldMapObjectProxy
{
    /// <returns>Null for an unknown id, and for the player's own city, which stays.</returns>
    public MapObjectInfoEntity? DelMapObject(long objectId, bool sendEventImmediately = true)
    {
        // The own city is refused under its id and under the negated one. While MyCityId is still
        // 0, that refuses only id 0.
        if (objectId == MyCityId || objectId == -MyCityId || !m_byId.TryGetValue(objectId, out var entity))
            return null;

        m_objects.Remove(entity);
        entity.delTime = ServerNow;
        // The indexes have keys of their own, taken from the entity. An entry left behind would
        // still be found, and would keep out a later record, since Index only adds where the key
        // is free.
        if ((RssType)entity.objectType is RssType.Village or RssType.Cave)
            m_sitesByPoint.Remove(entity.resourcePointId);
        if ((RssType)entity.objectType == RssType.City)
            m_citiesByOwner.Remove(entity.cityRid);

        m_byId.Remove(objectId);
        if (entity.gameobject.Exists())
            TearDown(entity, objectId);
        else if ((RssType)entity.objectType == RssType.Troop && entity.mainHeroId != 0 && entity.armyRid == FindProxy<PlayerProxy>()?.Rid)
            WorldMapLogicMgr.Instance.TroopMgr?.RemoveOwnTroop(objectId);

        // Drain passes false and collects the returned entities in m_removed itself. Announcing
        // here would clear that list while it is being filled.
        if (sendEventImmediately)
            Announce(CmdConstant.MapObjectRemove, m_removed, [entity]);
        return entity;
    }

    /// <summary>The player's own city stays in the index of cities.</summary>
    public void ClearAllMapObject()
    {
        Log.Info("清理全部地图对象");
        // The keys are copied because DelMapObject takes entries out of the dictionary during the
        // loop.
        foreach (var id in m_byId.Keys.ToArray())
            DelMapObject(id);
        // DelMapObject refuses the own city, so it is dropped from these two here, without a
        // notification.
        m_objects.Clear();
        m_byId.Clear();
    }

    private static void TearDown(MapObjectInfoEntity entity, long id)
    {
        var map = WorldMapLogicMgr.Instance;
        if (TroopHelp.IsAttackGuildType(entity.rssType))
            map.MapBuildingFightHandler?.StopBurning(id);
        if (TroopHelp.IsMonsterType(entity.rssType))
        {
            Notify(CmdConstant.MapRemoveMonsterFightHud, id);
            Notify(CmdConstant.MapMonsterRemove, id);
        }

        // What has a Troop component fades and is destroyed later, other objects go at once, and a
        // city without one keeps its scene object.
        if (TroopHelp.IsAttackableAndNotTroop(entity.rssType) && entity.gameobject!.Get<Troop>() is { } formation)
        {
            FadeAway(formation, id);
            entity.gameobject = null;
        }
        else if (entity.rssType != RssType.City)
        {
            CoreUtils.assetService.Destroy(entity.gameobject);
            entity.gameobject = null;
        }

        map.UpdateDataMgr?.UpdateTroopData().DeleteAOITroopLines(id);
    }

    private static void FadeAway(Troop formation, long id)
    {
        const double Seconds = 2;
        formation.FadeOut();
        WorldMapLogicMgr.Instance.BattleUIHandler?.Remove(id);
        WorldMapLogicMgr.Instance.BattleBuffHandler?.ClearBuff(id);
        // The object outlives its record by two seconds, so that the fade can be seen. The
        // callback holds the formation, as the entity's reference is null by then.
        Timer.Start(Seconds, owner: formation, onComplete: () =>
        {
            Notify(CmdConstant.MapStopShottTextHud, id);
            CoreUtils.assetService.Destroy(formation.Object);
        });
    }
}
