/*
 * Turns the records of monsters into formations on the map, keeps their state current and removes
 * them after their fall. InitMonsterObj draws a formation on its scene object, while Sync takes in
 * a new record and redraws only after a battle. Both get the soldiers from Describe, so the record
 * has to be up to date before drawing. KeepFighting repeats the battle state independently of new
 * records, and FadeAway ends a formation by timers.
 */
using Protomsg;

namespace Client;

/// <summary>The formations of barbarians and other monsters, from their records to their fall.</summary>
public static class MonsterFormations
{
    private const int DefaultHero = 9001;
    private const float FadeDelay = 0.8f, GoneDelay = 2;

    private static readonly Color s_grey = new(0.5f, 0.5f, 0.5f, 1);

    public static void Sync(SyncEntityData entity, LandObjNodeBase node, BarbarianLandObjData monster)
    {
        // Read before the conversion writes the new data into the record; afterwards neither a
        // changed status nor the end of a battle could be told.
        var (status, wasInBattle) = (monster.armyStatus, monster.IsBattle);
        if (entity.EntityType == EntityType.KEntityTypeSummon)
            monster.objectType = RssType.SummonAttackMonster;
        LandObjUtil.ConvertSyncDataToLandObj(entity, node);

        // Who has beaten off an attack has all soldiers again, and falling is all that a formation does by itself.
        if (wasInBattle && !monster.IsBattle)
            DrawAnew(monster);

        monster.UpdateArmyStatus(isDead: false);
        if (monster.armyStatus != status)
            EntitySync.ChangeState(monster.objectId, monster.armyStatus);
        if (monster.isNeedUpdateStrike)
            MarchSync.ShowStrikes(monster);
    }

    public static void InitMonsterObj(SceneObject go, LandObjDataBase data)
    {
        if (data is not BarbarianLandObjData { objectType: RssType.Monster or RssType.SummonAttackMonster } monster)
            return;

        var place = monster.GetMovePos();
        Draw(go, place, place + TroopDataHelp.GetFormationInitTargetPos(monster), Describe(monster));
        // Sync reports only a change of status, so without this a new scene object would have to
        // wait for the next one.
        EntitySync.ChangeState(monster.objectId, monster.armyStatus);
        AutoMoveMgr.Instance.Insert(monster);
    }

    /// <summary>In every frame, as a monster and its target get their scene objects in any order.</summary>
    public static void KeepFighting()
    {
        foreach (var node in Proxy<LandObjNodeProxy>().GetAllLandObjNode().Values)
        {
            // A target that is not known gives null here, and the monster is passed over.
            if (node.NodeData is BarbarianLandObjData { targetId: not 0, state: ENMU_FORMATION_STATE.FIGHT } monster
                && monster.gameobject.Exists() && TroopHelp.GetLandObjData(monster.targetId)?.gameobject.Exists() == true)
                EntitySync.ChangeState(monster.objectId, (long)ArmyStatus.BATTLEING);
        }
    }

    /// <summary>It falls, and lies there for a moment.</summary>
    public static void FadeAway(LandObjDataBase monster, MapFormation formation)
    {
        var shown = formation.Object;
        Timer.Start(FadeDelay, () => Troop.FadeOut_S(formation), owner: shown);
        // Both timers start now, so the removal comes 1.2 after the fade, not 2.
        Timer.Start(GoneDelay, () => Remove(monster), owner: shown);
    }

    /// <summary>
    /// Id 0 becomes 9001 for the main hero only; Describe passes a deputy of 0 on as it is.
    /// </summary>
    internal static int Leader(int heroId) => heroId == 0 ? DefaultHero : heroId;

    internal static void Draw(SceneObject go, Vector2 place, Vector2 facing, string soldiers)
    {
        if (go.Get<MapFormation>() is not { } formation)
            return;

        Troop.InitPositionS(formation, place, facing);
        Troop.InitFormationS(formation, soldiers, s_grey);
    }

    private static void Remove(LandObjDataBase monster)
    {
        if (DebugLogSetting.WorldObjDebug)
            CoreUtils.logService.Record("RemoveMapObject {0} {1}", monster.objectId, monster.gameobject?.GetHashCode());
        Notify(CmdConstant.MapStopShottTextHud, monster.objectId);
        LandObjNodeProxy.DestroySceneObject(monster);
    }

    /// <summary>Where it stands, with the soldiers that it has now.</summary>
    private static void DrawAnew(BarbarianLandObjData monster)
    {
        // Without a scene object nothing is redrawn; InitMonsterObj will describe the soldiers of
        // its own moment.
        if (monster.gameobject.OrNull()?.Get<MapFormation>() is { } formation)
            Troop.InitFormationS(formation, Describe(monster), s_grey);
    }

    private static string Describe(BarbarianLandObjData monster) =>
        Proxy<TroopProxy>().GetMonsterSoldiersDes(Leader(monster.mainHeroId), monster.deputyHeroId, monster.soldiers);
}
