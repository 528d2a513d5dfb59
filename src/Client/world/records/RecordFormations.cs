// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Sets up the formations of monsters of the record store.</summary>
public static class RecordFormations
{
    /// <summary>Values of <see cref="WorldBarbarianDefine.type"/>.</summary>
    private const int FortType = 2, GuardianType = 3, SummonedType = 4;

    /// <returns>The name for the object.</returns>
    public static string InitMonsterObj(SceneObject go, MapObjectInfoEntity record)
    {
        // Without a define row neither the scene object nor the record is touched.
        if (record.monsterDefine is not { } row)
            return "";

        record.HPMax = record.armyCountMax;
        // A fort is only placed under the world's root. It returns before the formation, path and
        // state are set up.
        if (row.type == FortType)
        {
            go.SetParent(Global<WorldMgrMediator>().GetRoot());
            (go.LocalScale, go.Position) = (Vector3.One, PosHelper.UnitV2ToClientUnitV3(record.clientPos));
            return LandObjUtil.GetPrefabLogicName(RssType.BarbarianCitadel, record.objectId);
        }

        // Types other than 3 and 4 count as plain monsters.
        var kind = row.type switch { GuardianType => RssType.Guardian, SummonedType => RssType.SummonAttackMonster, _ => RssType.Monster };
        if (kind != RssType.Monster)
        {
            record.monsterTroopsDefine = Data.Find<WorldMonsterTroopsDefine>(row.monster_id);
            record.heroDefine = Data.Find<HeroDefine>(record.monsterTroopsDefine?.heroID1 ?? 0);
        }

        // Only a guardian keeps the name it has; a summoned monster takes modelId too.
        record.name = kind == RssType.Guardian ? record.name : row.modelId;
        record.atkId = record.targetObjectIndex;
        // Fewer than two points make no way to walk, so the path is emptied.
        record.path = record.objectPath is { Count: > 1 } ? record.GetV2MovePath() : [];
        go.SetParent(Global<WorldMgrMediator>().GetTroopsRoot());
        var deputy = kind == RssType.Monster ? 0 : (int)record.deputyHeroId;
        // The second point lies one client unit from the first in the direction of targetAngle,
        // which gives the formation its facing.
        MonsterFormations.Draw(go, record.clientPos, record.clientPos + Vector2.Normalize(TroopHelp.Rotated(Vector2.UnitX, record.targetAngle)),
            Proxy<TroopProxy>().GetMonsterSoldiersDes(MonsterFormations.Leader((int)record.mainHeroId), deputy, record.soldiers));
        EntitySync.ChangeState(record.objectId, record.status);
        return LandObjUtil.GetPrefabLogicName(kind, record.objectId);
    }
}
