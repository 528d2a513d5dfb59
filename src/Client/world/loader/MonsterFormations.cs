/*
 * Puts monsters' formations on the map and sends their state on, from a live entity or from a
 * record. Both overloads of InitMonsterObj turn heroes and soldiers into a description, and Draw
 * sets the formation's position before its soldiers. The record overload also fills fields of the
 * record and names the object; a fort leaves it early, with neither formation nor state. DrawAnew
 * sets the soldiers again and leaves the position alone. KeepFighting stands apart and sends the
 * battle state again for monsters whose target is shown too.
 */
namespace Client;

/// <summary>Sets up the formations of barbarians and other monsters.</summary>
public static class MonsterFormations
{
    /// <summary>
    /// Takes the place of a main hero id of 0 in the description of the soldiers.
    /// </summary>
    private const int DefaultHero = 9001;

    /// <summary>Values of <see cref="WorldBarbarianDefine.type"/>.</summary>
    private const int FortType = 2, GuardianType = 3, SummonedType = 4;

    private static readonly Color s_grey = new(0.5f, 0.5f, 0.5f, 1);

    public static void InitMonsterObj(SceneObject go, LandObjDataBase data)
    {
        // Another entity, or a monster of another type, is left as it was loaded.
        if (data is not BarbarianLandObjData { objectType: RssType.Monster or RssType.SummonAttackMonster } monster)
            return;

        // The third argument of Draw is a point to face, not a direction, so the offset is added
        // to the place.
        var place = monster.GetMovePos();
        Draw(go, place, place + TroopDataHelp.GetFormationInitTargetPos(monster), Describe(monster));
        EntitySync.ChangeState(monster.objectId, monster.armyStatus);
        AutoMoveMgr.Instance.Insert(monster);
    }

    /// <summary>Where it stands, with the soldiers that it has now.</summary>
    public static void DrawAnew(BarbarianLandObjData monster)
    {
        // Without a scene object, or without a formation on it, there is nothing to redraw.
        if (monster.gameobject.OrNull()?.Get<MapFormation>() is { } formation)
            Troop.InitFormationS(formation, Describe(monster), s_grey);
    }

    /// <summary>From a record of the record schema. Gives the name for the object.</summary>
    public static string InitMonsterObj(SceneObject go, MapObjectInfoEntity record)
    {
        if (record.monsterDefine is not { } row)
            return "";

        // Set before the types part, so that forts get it as well.
        record.HPMax = record.armyCountMax;
        if (row.type == FortType)
        {
            // A fort has no soldiers to draw: it is placed under the general root at its own
            // position, and the method ends here.
            go.SetParent(Global<WorldMgrMediator>().GetRoot());
            (go.LocalScale, go.Position) = (Vector3.One, PosHelper.UnitV2ToClientUnitV3(record.clientPos));
            return LandObjUtil.GetPrefabLogicName(RssType.BarbarianCitadel, record.objectId);
        }

        // A type that is neither 3 nor 4 counts as a plain monster, since 2 has left above.
        var kind = row.type switch { GuardianType => RssType.Guardian, SummonedType => RssType.SummonAttackMonster, _ => RssType.Monster };
        if (kind != RssType.Monster)
        {
            // Without a troops row the hero is looked up with id 0.
            record.monsterTroopsDefine = Data.Find<WorldMonsterTroopsDefine>(row.monster_id);
            record.heroDefine = Data.Find<HeroDefine>(record.monsterTroopsDefine?.heroID1 ?? 0);
        }

        // Only a guardian keeps the name of its record; the others take the model id of their row.
        record.name = kind == RssType.Guardian ? record.name : row.modelId;
        record.atkId = record.targetObjectIndex;
        // A path needs two points; a missing list or a single point gives an empty path.
        record.path = record.objectPath is { Count: > 1 } ? record.GetV2MovePath() : [];
        go.SetParent(Global<WorldMgrMediator>().GetTroopsRoot());
        // The deputy of a plain monster is dropped from the description even if the record has
        // one.
        var deputy = kind == RssType.Monster ? 0 : (int)record.deputyHeroId;
        // The point to face lies one unit from the place, along the X axis turned by the target
        // angle.
        Draw(go, record.clientPos, record.clientPos + Vector2.Normalize(TroopHelp.Rotated(Vector2.UnitX, record.targetAngle)),
            Proxy<TroopProxy>().GetMonsterSoldiersDes(Leader((int)record.mainHeroId), deputy, record.soldiers));
        EntitySync.ChangeState(record.objectId, record.status);
        return LandObjUtil.GetPrefabLogicName(kind, record.objectId);
    }

    /// <summary>In every frame, as a monster and its target get their scene objects in any order.</summary>
    public static void KeepFighting()
    {
        foreach (var node in Proxy<LandObjNodeProxy>().GetAllLandObjNode().Values)
        {
            // Both scene objects must exist, so a monster that is shown before its target is
            // passed over until the target has loaded.
            if (node.NodeData is BarbarianLandObjData { targetId: not 0, state: ENMU_FORMATION_STATE.FIGHT } monster
                && monster.gameobject.Exists() && TroopHelp.GetLandObjData(monster.targetId)?.gameobject.Exists() == true)
                EntitySync.ChangeState(monster.objectId, (long)ArmyStatus.BATTLEING);
        }
    }

    private static string Describe(BarbarianLandObjData monster) =>
        Proxy<TroopProxy>().GetMonsterSoldiersDes(Leader(monster.mainHeroId), monster.deputyHeroId, monster.soldiers);

    private static int Leader(int heroId) => heroId == 0 ? DefaultHero : heroId;

    private static void Draw(SceneObject go, Vector2 place, Vector2 facing, string soldiers)
    {
        // Nothing is drawn on an object without a formation, but the callers go on to send the
        // state.
        if (go.Get<MapFormation>() is not { } formation)
            return;

        Troop.InitPositionS(formation, place, facing);
        Troop.InitFormationS(formation, soldiers, s_grey);
    }
}
