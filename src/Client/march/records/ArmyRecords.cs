// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The mirrored armies, by their index.</summary>
internal sealed class ArmyRecords
{
    /// <summary>
    /// Keeps the order in which armies were first added, which is the order GetArmys lists them in.
    /// A later record for the same index does not move its army.
    /// </summary>
    public OrderedDictionary<long, ArmyInfoEntity> Armies { get; } = [];

    /// <summary>
    /// Used as a set: a hero is in it or not, and the value is true throughout. It lags behind
    /// Armies until ListHeroes runs, and mWarHeroDic hands out this same instance, so a holder sees
    /// it emptied and refilled.
    /// </summary>
    public Dictionary<int, bool> Heroes { get; } = [];

    /// <summary>A record whose hero is 0 removes its army.</summary>
    public void Update(Dictionary<long, ArmyInfo> armies)
    {
        foreach (var (index, record) in armies)
        {
            // The flag tells a hero sent as 0 from a hero not sent at all. Without it, a partial
            // record that leaves the hero out could remove its army.
            if (record is { HasMainHeroId: true, mainHeroId: 0 })
            {
                Armies.Remove(index);
                continue;
            }

            // TryAdd leaves an entity that is already there, so the record is applied to the same
            // object that earlier callers of GetArmyByIndex hold.
            Armies.TryAdd(index, new ArmyInfoEntity());
            ArmyInfoEntity.updateEntity(Armies[index], record, false);
        }
    }

    public void ListHeroes()
    {
        // Emptied first, so that the heroes of removed armies drop out.
        Heroes.Clear();
        // An army without a main hero is passed over together with its deputy: main 0 and deputy
        // 12 add nothing, main 5 and deputy 0 add just 5.
        foreach (var army in Armies.Values.Where(army => army.mainHeroId >= 1))
        {
            Heroes[(int)army.mainHeroId] = true;
            if (army.deputyHeroId > 0)
                Heroes[(int)army.deputyHeroId] = true;
        }
    }
}

/// <summary>What the marches' proxy offers of the mirrored armies.</summary>
public static class ArmyRecordsExtensions
{
    extension(TroopProxy marches)
    {
        /// <summary>The heroes of the mirrored armies.</summary>
        public Dictionary<int, bool> mWarHeroDic => marches.Records.Heroes;

        public void UpdateArmyInfo(Dictionary<long, ArmyInfo> armies)
        {
            // The records must change first, because UpdateTroopQueue lists the heroes from them
            // and then tells the listeners.
            marches.Records.Update(armies);
            marches.UpdateTroopQueue();
        }

        public void UpdateTroopQueue()
        {
            // Listed before the notice goes out, so that a listener reading mWarHeroDic finds the
            // heroes of the current armies.
            marches.UpdateWarHero();
            Notify(CmdConstant.OnTroopDataChanged);
        }

        public void UpdateWarHero() => marches.Records.ListHeroes();

        public ArmyInfoEntity? GetArmyByIndex(long index) => marches.Records.Armies.GetValueOrDefault(index);

        // The list is a new one, but its entities are the mirrored ones, so a change to an entity
        // reaches the store.
        public List<ArmyInfoEntity> GetArmys() => [.. marches.Records.Armies.Values];

        public long GetTroopsPower() => marches.Records.Armies.Values.Sum(
            army => SoldierInfos.Power(army.soldiers) + ArmyFigures.HeroPower(army.mainHeroId, army.deputyHeroId));

        /// <summary>False for a mirrored army that is routed. Otherwise its hero answers.</summary>
        public bool CheckTroopMapMarch(int armyIndex, TroopAttackType type, long targetId)
        {
            // An index without a mirrored army is let through, and no voice is played for it.
            if (marches.GetArmyByIndex(armyIndex) is not { } army)
                return true;

            if (TroopHelp.IsHaveState(army.status, ArmyStatus.FAILED_MARCH))
            {
                Log.Warning("溃败状态无法操作");
                return false;
            }

            MarchOrders.PlayMoveVoice((int)army.mainHeroId);
            return true;
        }

        public void Create(MapObjectInfo info)
        {
            var formations = WorldMapLogicMgr.Instance.TroopMgr;
            // Without a troop manager the comparison with true fails, and the call below is
            // skipped by its own null check.
            if (formations?.IsContainTroop(info.objectId) == true)
                Log.Warning($"map已经存在当前id的部队了，服务器还通知创建{info.objectId}");
            else
                formations?.CreateTroopData(info);
        }

        public void SendCreateTroopServer(
            int heroId, int viceId, List<FormationUnit> units, TroopAttackType type, long targetId, (int x, int y) pos, bool isSituStation)
        {
            var request = new Role_CreateArmy.request
            {
                mainHeroId = heroId,
                deputyHeroId = viceId,
                soldiers = [],
                targetType = (long)type,
                targetArg = new MarchTargetArg { pos = new PosInfo { x = pos.x, y = pos.y } },
            };
            // Kinds with a count of 0 are left out of the request. Should two units share a
            // unitserverId, the later one replaces the earlier.
            foreach (var unit in units.Where(unit => unit.unitCount != 0))
            {
                request.soldiers[unit.unitserverId] =
                    new SoldierInfo { id = unit.unitserverId, type = unit.unitType, level = unit.unitLevel, num = unit.unitCount };
            }

            // An id of 0 means a march to a bare position, so the object index stays unset.
            if (targetId != 0)
                request.targetArg.targetObjectIndex = targetId;
            if (type is TroopAttackType.Collect or TroopAttackType.Attack)
                request.isSituStation = marches.SituStation;
            MarchOrders.PlayMoveVoice(heroId);

            // Positions come in hundredths of a map unit, and their y is the scene's z: (12345,
            // 600) marks (123.45, 0, 6). The request leaves from the callback, so nothing is sent
            // until the marker calls back.
            TroopLineMgr.MarkTarget(new Vector3(pos.x / 100f, 0, pos.y / 100f), () =>
            {
                AppFacade.GetInstance().SendSproto(request);
                MarchOrders.Track(targetId);
            });
        }
    }
}
