/*
 * Writes a city's record into its data and notifies listeners of what differs afterwards. The
 * conversion overwrites the same object in place, so the old values are copied out first and
 * compared once it returns. A change of guild also sets a flag on the batch that EntitySync
 * shares. Battle state is handled last and is compared with the stored armyStatus instead of a
 * copy.
 */
using Protomsg;

namespace Client;

/// <summary>Applies the record of a city, and announces what has changed about it.</summary>
internal sealed class CitySync(SyncBatch batch)
{
    /// <summary>
    /// Filled on first use and then kept, so later changes in what the proxy returns are not seen.
    /// </summary>
    private HashSet<int> Towers => field ??= [.. CityBuildingProxy.GetTowerTroopIDs()];

    public void Sync(SyncEntityData entity, LandObjNodeBase node, CastleLandObjData city)
    {
        var (guildId, place, level, burnEnd) = (city.guildId, city.objectPos, city.Level.Value, city.endBurnTime);
        var (heroes, country) = ((city.mainHeroId, city.deputyHeroId), city.cityCountry);
        LandObjUtil.ConvertSyncDataToLandObj(entity, node);

        var player = Proxy<PlayerProxy>();
        if (city.guildId != guildId)
        {
            batch.HasChangedSides = true;
            Notify(CmdConstant.MapUpdateOtherCityGuild, city);
        }

        if (city.playerRid != player.Rid && city.objectPos != place)
            Notify(CmdConstant.MoveOtherCity, city.playerRid);
        if (city.endBurnTime != burnEnd)
            Notify(CmdConstant.CityWallDataChange, city.playerRid);
        if ((city.mainHeroId, city.deputyHeroId) != heroes)
            Notify(CmdConstant.MapUpdateBuildingHead, city.objectId);
        if (city.Level.Value != level || city.cityCountry != country)
            Notify(CmdConstant.MapUpdateOtherCity, city);

        // A record without an army component neither searches the soldiers nor touches the
        // player's tower HP.
        if (entity.Data.Any(component => component.Type == (uint)EntityPropertyType.KEntityPropertyTypeArmy))
        {
            FindTower(city);
            if (city.playerRid == player.Rid)
                player.UpdateTowerHP(city.guardTowerHp);
        }

        ShowBattle(city);
    }

    private static void ShowBattle(CastleLandObjData city)
    {
        var status = EntitySync.BattleBits(city);
        if (status == city.armyStatus)
            return;

        // Stored before the scene object is checked, so it is the value the next record is
        // compared with even if nothing was shown.
        city.armyStatus = status;
        if (city.gameobject.IsMissing())
            return;

        EntitySync.ChangeState(city.objectId, status);
        Notify(CmdConstant.CityBattleStatusChange, city.PlayerRid);
    }

    /// <summary>An army that names no tower leaves it as it was.</summary>
    private void FindTower(CastleLandObjData city)
    {
        // The first soldier entry whose id is a tower's wins, and its unit count becomes the HP.
        foreach (var (troopId, units) in city.soldiers)
        {
            if (!Towers.Contains(troopId))
                continue;

            (city.guardTowerId, city.guardTowerHp) = (troopId, units);
            return;
        }
    }
}
